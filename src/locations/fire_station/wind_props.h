#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Core {
class TYClickableObject;
}

// What makes wind, and what the wind moves.
namespace Tillory::Custom {

// A tap switches it on and off.
class TYCFireStationFan : public Extensions::TapSwitch {
 public:
  float rotatingfan = 1;  // seconds for each turn
  [[needed]] Ref<Transform> Fan;
  bool isOn = false;
  Ref<Extensions::TYEInstantiateParticleSystem> particleInstantiate;  // what it blows
  Ref<AudioClip> sound;

 private:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &ac; }
  Routine Rotation();

  OwnSound ac{*this, sound, {.loop = true}};
};

// The sails of a windmill.
class TYCFireStationWindGen : public TYBehaviour {
 public:
  float rotatingwind = 0;  // only stored
  [[needed]] Ref<Transform> windgen;

 private:
  void OnStarted() { StartRoutine(RotatingWind()); }
  Routine RotatingWind();
};

// A wind sock, which flutters from one tap to the next.
class TYCFireStationWindShock : public TYInteractive {
 public:
  [[needed]] Ref<Sprite> Sprite1, Sprite2;
  float FlickerTime = 0.2f;
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave();
  Routine BeginFlicker();
  void Rest();

  Ref<SpriteRenderer> ren;
  bool isOff = true;
  Ref<Sprite> original;
  Vector3 originalT;
  OwnSound ac{*this, sound, {.loop = true}};
};

}
