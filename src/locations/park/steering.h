#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/motion/anim.h"

// What steers the animators of rides.
namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// Starts and stops several together: a chain of lamps.
class TYCFrosk1AnimatorActivator : public TYBehaviour {
 public:
  std::vector<Ref<Animator>> animators;

  void EnableAnimators() { SetAnimatorsEnabled(true); }
  void DisableAnimators() { SetAnimatorsEnabled(false); }
  void SetAnimatorsEnabled(bool value);
};

struct Trigger {
  Ref<TYBehaviour> trigger;
  Ref<TYCMallAnim> target;
};

// Each run of one ride chooses the next state that another one, or the same, will play. Who chooses their own begins
// with the first one after a restart, as their animator does.
struct StateTrigger : Trigger {
  std::vector<std::string> interactiveStates;
  int32_t currentIndex = 0;
};

struct JumpTriggerState {
  Ref<SpriteRenderer> spriteRenderer;
  Ref<Sprite> jumpOnState, jumpOffState;

  void SetTriggerState(bool isJumpTriggered) const;
};

// A button that lets a ride go on with another round, where its animation asks for that (JumpCheck).
struct JumpTrigger : Trigger {
  bool revocable = false;  // by the next press; only then the button shows it by itself
  JumpTriggerState triggerState;
};

class TYCFrosk1AnimsAdapter : public TYBehaviour {
 public:
  std::vector<StateTrigger> stateTriggers;
  std::vector<JumpTrigger> jumpTriggers;

  void SetTriggerStateOn(int32_t jumpTriggerIndex) { ShowTrigger(jumpTriggerIndex, true); }
  void SetTriggerStateOff(int32_t jumpTriggerIndex) { ShowTrigger(jumpTriggerIndex, false); }

 private:
  void OnStarted();
  void ChooseNext(Sender played);
  void ArmJump(Sender button, Vector2);
  void ShowTrigger(int32_t index, bool isOn);
};

// A carousel that is started, stopped and made faster or slower.
struct CarouselController {
  Ref<TYClickableObject> startButton, endButton;
  Ref<TYCMallAnim> lever;
  float speed = 1;
  std::vector<float> speedMultipliers;  // it begins with the first one, and each pull of the lever chooses the next
  float currentSpeed = 1;
};

class TYCFrosk1Carousel : public TYBehaviour {
 public:
  RComponent rAnimation;  // a TYCMallAnim
  CarouselController controller;

  void PlayAnimation();
  void PauseAnimation();
  bool IsAnimationPaused() const;

 private:
  Routine OnStarted();
  void Start();
  void End();
  void ChooseNextSpeed();
  void ShowSpeed();
  Ref<TYCMallAnim> Animation() const { return rAnimation.GetTarget<TYCMallAnim>(); }

  size_t speedMultiplierIndex = 0;
  bool isPlaying = false;
};

}
