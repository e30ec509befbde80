#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

// Lamps that work whatever the fuses do.
namespace Tillory::Custom::Grandparents {

// The switch of the garage's light.
class TYCGrandparentGarageLightSwitch : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<SceneObject> onStates, offStates;  // shown while it is on, while it is off
  Ref<AudioClip> onSound, offSound;
  bool isOn = false;

  void SwitchLight(bool state);

 private:
  bool& IsOn() override { return isOn; }
  void Show() override { SwitchLight(isOn); }
  void Switched() override { PlaySound(isOn ? onSound : offSound); }
  bool SwitchesOnRelease() const override { return true; }
};

// A tap pulls its cord. The light changes when that is at its lowest.
class TYCGrandparentsWallLamp : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> lightGO, laceGO;  // the light, and the cord
  Ref<AudioClip> startSound, endSound;          // the cord is pulled, and springs back
  float yOffset = 0.2f;                         // how far it is pulled
  bool isOn = false;

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine StartAnimation();
  Routine EndAnimation();
  Vector2 CordAt(float below) const;

  float restHeight = 0;  // of the cord
  RoutineHandle pulling;
};

// A lava lamp: its blobs rise and sink while it is on. It is off after a restart.
class TYCGrandparentsLavaLamp : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<Transform> lavaLampAnim;  // each child is a blob
  Ref<AudioClip> lavaLampSwitch, lavaLampSoundLoop;

  void PlayAnimation();
  void StopAnimation();  // all other lava lamps stand still, too

 private:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;  // its first picture is the switch, and stands on its head while it is on
  void Switched() override;
  OwnSound* SoundWhileOn() override { return &lavalLampAc; }
  bool SwitchesOnRelease() const override { return true; }

  bool isOn = false;
  double settledAt = 0;
  std::vector<Vector3> animPositions;  // of the blobs at rest
  OwnSound lavalLampAc{*this, lavaLampSoundLoop, {.loop = true}};
};

}
