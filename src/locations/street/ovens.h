#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "locations/street/tapped_machine.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Street {

// An oven: it bakes the food that was put in last.
class TYCStreetKitchenOven : public TappedMachine {
 public:
  RSceneObject glowLight;
  [[needed]] Ref<TYSocket> socket;
  Ref<BoxCollider> doorColl;  // only stored
  Ref<Extensions::TYEInstantiateParticleSystem> inst;
  [[needed]] Ref<SpriteRenderer> timerSR;
  [[needed]] std::vector<Ref<Sprite>> timerSprites;  // three: at rest, the second half, the first half
  float timeToWash = 0;                              // seconds
  Ref<AudioClip> workingSound, finishedSound;
  bool isFood = false, isOn = false;

 protected:
  Ref<TYSocket> Shelf() const override { return socket; }
  OwnSound* Hum() override { return &acWorking; }
  float WorkSeconds() const override { return timeToWash; }
  void Show(int step) override;
  void Finish() override;

 private:
  OwnSound acWorking{*this, workingSound, {.loop = true}};
};

// A hob: a tap lights it, and it cooks what stands there, also in pans. A teapot steams. Its flame is the first object
// below it.
class TYCStreetOven : public TYInteractive {
 public:
  float cookDelay = 0;
  RComponent rSocket;
  Ref<AudioClip> turnOnStoveSound;
  bool isOff = true;

  Event<> OnOvenCooking;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnReceieved(Sender sender, TYDraggableObject& toy);
  void OnRemoved(Sender sender, TYDraggableObject& toy);
  void DraggableOnReceive(Sender sender, TYDraggableObject& food);
  void ShowFlame();
  Routine YCook(Ref<TYSocket> socket);

  Ref<TYSocket> hob;
};

}
