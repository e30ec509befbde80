#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/pictures/picture_row.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

// What moves on the preschool's walls at a tap.
namespace Tillory::Custom {

// Flaps its wings and says something. Its first child is its eyelid.
class TYCPreschoolParrot : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Sprite>> frames;  // from its resting look to its widest wings
  float animationSpeed = 0.1f;                 // seconds for each
  std::vector<Ref<AudioClip>> sounds;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine FlapWings();

  BlinkingEye eye{*this};
  bool isPlaying = false;
};

// Its bees go round so many times.
class TYCPreschoolBeeClock : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Sprite>> frames;
  float animationSpeed = 0.1f;
  int32_t timesToPlay = 1;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Clock();

  bool isPlaying = false;
};

// Its cuckoo comes out so many times.
class TYCPreschoolClock : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Sprite>> frames;  // from the shut door to the bird
  float animationSpeed = 0.1f;
  int32_t timesToLoop = 1;
  Ref<AudioClip> cuckooSound;
  bool isPlaying = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine PlayAnimation();
};

// An alarm clock: whoever lies in its bed blinks, looks about, and dozes off again.
class TYCPreschoolBedroomClock : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Sprite>> frames;  // the first one is silent
  float animationSpeed = 0.1f;
  Ref<TYSocket> bedSocket;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine StartAlarm();
  Routine BlinkWakeUp();
  static Routine FallAsleep(Ref<Extensions::TYECharacterController> sleeper);
  void HandleRemoveFromSocket() { StopRoutine(sleepRoutine); }

  bool isOn = false;
  RoutineHandle sleepRoutine;
};

}
