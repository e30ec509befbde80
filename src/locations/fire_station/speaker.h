#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// The station's loudspeaker. The alarm buttons switch it, too.
class TYCFireStationSpeakerSound : public TYBehaviour {
 public:
  RComponent alarmButton1, alarmButton2, alarmButton3, alarmButton4;
  RComponent RAnim;
  Ref<Extensions::TYEObjectAnimation> anim;
  Ref<AudioClip> sound;
  bool isOn = false;

  void SetSpeaker(bool on) { isOn = on; }
};

}
