#pragma once
#include "core/behaviour.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// The lights on a vehicle's roof, and its siren.
class TYCFireStationCarLights : public TYBehaviour {
 public:
  int32_t clickCount = 0;  // 0 is off; above 1 taps don't change it
  Ref<AudioClip> sound;    // the siren

  void StartLights();
  void StopLights();

 private:
  OwnSound siren{*this, sound, {.loop = true}};
};

}
