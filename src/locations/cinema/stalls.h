#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory {
class SpriteRenderer;
}

namespace Tillory::Custom {

// A grill whose coals glow one after another while it is on. It cooks nothing.
class TYCGrill : public Extensions::TapSwitch {
 public:
  bool isOn = false;
  RComponent rClickable;  // switches it
  RComponent rPsInst;     // its smoke, a TYEInstantiateParticleSystem
  std::vector<RComponent> coals;
  Ref<AudioClip> loopSound;

 protected:
  bool& IsOn() override { return isOn; }
  OwnSound* SoundWhileOn() override { return &fire; }
  void OnStarted() override;
  void Show() override;
  void OnPointerDown(Sender, Vector2) override {}  // what rClickable names tells it

 private:
  Routine StartAnimation(float speed);
  void StopAnimation(float speed);
  static Routine YFadeImage(Ref<SpriteRenderer> coal, float speed, bool fadeAway);

  OwnSound fire{*this, loopSound, {.loop = true}};
};

// Shakes itself: at each tap, or again and again.
class TYCShake : public TYInteractive {
 public:
  enum class ShakeType : int32_t { rotation, position, scale };

  bool onClick = false;
  ShakeType shakeType = ShakeType::rotation;
  Vector3 shakeAmount;  // at most, to either side
  float shakeTime = 0;
  float waitBetweenShakes = 0;  // from the beginning of one to that of the next

 protected:
  void OnPointerDown(Sender, Vector2) override {
    if (onClick) Shake();
  }

 private:
  void OnStarted();
  void Shake();
  void KeepShaking();
};

}
