#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom::Grandparents {

// An alarm clock, which rings from one tap to the next. It is quiet after a restart.
class TYCGrandparentsClock : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<AudioClip> ring;

 private:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &ac; }
  bool SwitchesOnRelease() const override { return true; }

  bool isOn = false;
  OwnSound ac{*this, ring, {.loop = true}};
};

// A cuckoo clock: at a tap the bird comes out four times. Its pictures run to and fro.
class TYCGrandparentsCuckooClock : public TYInteractive {
 public:
  Ref<AudioClip> startSound, endSound;  // the bird sets out, and calls

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void HandleOnStartAnimReached();
  void HandleOnEndAnimReached();

  static constexpr int roundsMore = 3;  // after the first one
  int rounds = roundsMore;
  Ref<Extensions::TYEObjectAnimation> anim;
};

// A clock with the device's own time. The hour hand points at the whole hour.
class TYCGrandparentsRealTimeClock : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> hourArm, minArm;
  int32_t startRot1 = 0, startRot2 = 180;  // degrees that these are ahead

  void SetClock();

 private:
  void OnStarted() { SetClock(); }
};

// A tap lets it swing sixteen times.
class TYCGrandparentsPendulum : public TYInteractive {
 public:
  [[needed]] Ref<AudioClip> tiktok;
  [[needed]] Ref<SceneObject> rotateThis;
  [[needed]] float swingTime = 0;  // seconds from one side to the other

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Swing();

  OwnSound ac{*this, tiktok, {.loop = true}};
};

}
