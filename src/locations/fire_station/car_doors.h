#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// A vehicle's door that rolls up: what lies behind it can be reached while it is open.
class TYCFireStationCarScaleDoors : public TYInteractive {
 public:
  Ref<AudioClip> sound;
  RComponent DoorSocket;
  bool recalcCollider = false;  // only stored

  void CloseDoor();
};

}
