#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Custom {

// Three lockers, whose leaves slide apart and together. Each pair lies in its locker, with all that is shut in there.
class TYCFireStationSlideDoorGarage : public TYInteractive {
 public:
  [[needed]] Ref<Transform> leftDoor, rightDoor, leftDoor2, rightDoor2, leftDoor3, rightDoor3;
  Ref<AudioClip> sound;  // of every tap
  bool doorisopened = false;
  float delay = 1;  // seconds that they take
  float distance = 1;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  Extensions::SlidingParts leaves;
  OwnSound ac{*this, sound};
};

}
