#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// The lights on a vehicle's roof, and its siren: a tap switches both on and off. All pictures on its object and below
// it are lights.
class TYCFireStationCarLights : public TYInteractive {
 public:
  int32_t clickCount = 0;  // 0 is off; above 1 taps don't change it
  Ref<AudioClip> sound;    // the siren

  void StartLights();
  void StopLights();

  // For machines: with the siren, unless it sounds already; without it, and taps change nothing.
  void GoOnMissionWithAlarm();
  void GoHomeWithoutSirens();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Flash();
  Routine ToggleLights();
  void Show(bool isOn);

  OwnSound siren{*this, sound, {.loop = true}};
};

}
