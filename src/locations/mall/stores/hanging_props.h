#pragma once
#include "engine/animation/animator.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Custom {

// Figures that bob on their strings from one tap to the next. At rest they hang at height -0.31.
class TYCStoresMobileAnimation : public Extensions::TapSwitch {
 public:
  std::vector<Vector2> positions;  // how far the strings are stretched, and the height of the figures then
  std::vector<Ref<SceneObject>> strings, mobiles;
  Ref<AudioClip> loop;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &tune; }

 private:
  Routine AnimateMobiles();
  void TakePose(Vector2 pose, float seconds);

  OwnSound tune{*this, loop, {.loop = true}};
  bool isOn = false;
};

// A sign that wobbles from one tap to the next: its first child bobs, and the first child of that one rocks.
class TYCStoresBabystoreSign : public Extensions::TapSwitch {
 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;

 private:
  bool isOn = false;
};

// A carousel that turns while five toys hang in the sockets below it. Its animator has "Play" and "Default".
class TYCStoresHangingToys : public TYBehaviour {
 public:
  Ref<AudioClip> loop;
  int32_t numberOfToys = 0;

  Event<> OnCarouselStart;  // the fifth toy was hung

 private:
  void OnStarted();
  void HandleReceived();
  void CountToys();
  bool IsTurning() const { return numberOfToys >= 5; }

  std::vector<Ref<TYSocket>> hooks;
  OwnSound tune{*this, loop, {.loop = true}};
};

}
