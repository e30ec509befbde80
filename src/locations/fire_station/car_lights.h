#pragma once
#include "core/behaviour.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// The lights on a vehicle's roof, and its siren: a tap switches both on and off. All pictures on its object and below
// it are lights.
class TYCFireStationCarLights : public TYBehaviour {
 public:
  int32_t clickCount = 0;  // 0 is off; above 1 taps don't change it
  Ref<AudioClip> sound;    // the siren

  void OnPointerDown();  // what a tap does
  void StartLights();
  void StopLights();

  // For machines: with the siren, unless it sounds already; without it, and taps change nothing.
  void GoOnMissionWithAlarm();
  void GoHomeWithoutSirens();

 private:
  void OnStarted();
  void Flash();
  Routine ToggleLights();
  void Show(bool isOn);

  OwnSound siren{*this, sound, {.loop = true}};
};

}
