#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

class TYCFireStationTruckWaterLevel;

// The fire truck's water cannon: a tap on its lever switches it on and off. It is off after each start.
class TYCFireStationWaterCannonLever : public TYInteractive {
 public:
  Ref<TYClickableObject> cannon;  // only stored
  [[needed]] Ref<TYClickableObject> lever;
  Ref<SpriteRenderer> lightOn;
  Ref<Extensions::TYEInstantiateParticleSystem> particleInstantiate;
  Ref<TYCFireStationTruckWaterLevel> waterLever;  // the tank; without one it sprays, but puts nothing out
  Ref<Transform> waterBox;                        // the middle of what it hits
  bool isCalled = false;                          // only stored
  bool isOn = false;
  Vector2 waterSize;
  LayerMask fireLayer;
  Ref<AudioClip> sound;

  void StopWater() { Switch(false); }  // the tank has run dry, or the truck drives off

 private:
  void OnStarted();
  void HandleDown();
  void Switch(bool on);

  RoutineHandle spraying, turning;
  OwnSound ac{*this, sound, {.loop = true}};
};

// The cannon itself, which a finger aims up and down.
class TYCFireStationMoveCannon : public TYInteractive {
 protected:
  void OnPointerDown(Sender, Vector2 position) override { currentMousePosY = position.y; }
  void OnPointerDrag(Sender sender, Vector2 position) override;

 private:
  float currentMousePosY = 0;
};

}
