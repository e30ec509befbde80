#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {

// A clock that begins at the device's own time and then hurries: each second is a minute. A tap spins its hands, and it
// is four hours later.
class TYEClock : public TYInteractive {
 public:
  Ref<Transform> arm1, arm2, armSec;     // the hands for hours, minutes and, if it has one, seconds
  float hourOffset = 0;                  // hours ahead of the device
  int32_t startRot1 = 0, startRot2 = 0;  // degrees that the hands for hours and minutes are ahead
  int32_t startRot3 = 0;                 // only stored
  bool linearSecond = false;             // the second hand glides
  bool updateTime = false;               // it runs
  Ref<AudioClip> sound;                  // as long as the hands spin; without it a tap does nothing

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void SetClock(int minutes);
  void SetClockMinute() { SetClock(1); }
  void SetSeconds();
  void StartTime();
  Routine YMoveClock();

  int time = 0;    // minutes since midnight
  int second = 0;  // degrees
  OwnSound aud{*this, sound};
  bool isPlay = false;
};

}
