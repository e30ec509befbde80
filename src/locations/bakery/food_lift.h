#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "locations/bakery/frame_door.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// A wire that breaks now and then: it sparks and hums until a tap mends it. Its first child is the whole one, its
// second the broken one.
class TYCBakeryWire : public TYInteractive {
 public:
  bool isBroken = false;
  float breakDelay = 2;  // seconds after which it may break, and again
  Ref<Extensions::TYEInstantiateParticleSystem> psInst;
  Ref<AudioClip> breakSound, fixSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void RandomlyBreak();
  void BreakWire();
  void Show();

  OwnSound hum{*this, breakSound, {.loop = true}};
};

// One of the two hatches of a lift for food: its button shoots what lies behind its door up to the other one, or down.
class TYCBakeryBlueMachine : public TYBehaviour {
 public:
  Ref<AudioClip> openDoor, closeDoor;
  Ref<AudioClip> elevatorSound;                        // as the food leaves
  Ref<AudioClip> clickAnimationSound;                  // as the lift starts
  std::vector<Ref<SpriteRenderer>> topLights;          // come on one by one before it leaves
  std::vector<Ref<SpriteRenderer>> botLighs;           // blink where it has arrived
  Ref<Extensions::TYEObjectAnimation> anim;            // plays as it leaves; with one it goes down, without one up
  Ref<TYCBakeryWire> wire;                             // the lift doesn't start while it is broken
  RComponent rBlueMachine;                             // the other one
  bool isOpen = false;                                 // or on the way there
  [[needed]] Ref<TYSocket> sock;                       // behind the door
  [[needed]] Ref<TYClickableObject> door;              // its children are its pictures, from shut to open
  Ref<Extensions::TYEClickObjectAnimation> wiresDoor;  // the lid over the wire

 private:
  void OnStarted();
  void Click_OnPointerDown();
  void Door_OnPointerDown();
  void Sock_OnRemovedObject();
  void OnBeforeSave();

  Ref<TYCBakeryBlueMachine> Other() const { return rBlueMachine.GetTarget<TYCBakeryBlueMachine>(); }
  void MoveDoor(bool opens);
  Routine Lift();
  void HandOver();
  Routine BotLightAnimation();
  void SetLightsOff();

  Ref<TYClickableObject> click;  // its button
  FrameDoor doorway{*this};
  Vector2 shelf;  // where its socket rests
  RoutineHandle lift, botLightRoutine;
};

}
