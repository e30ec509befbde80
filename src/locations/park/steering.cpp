/*
 * Steers animators from buttons, levers and other animations. The adapter has one handler for each
 * kind of trigger, which goes through the whole list and acts on the entries whose trigger is the
 * sender, so one trigger can serve several targets. The carousel keeps isPlaying apart from its
 * speed, so that a pull of the lever while it stands changes the speed without setting it going.
 */
#include "locations/park/steering.h"

#include "core/listen_once.h"
#include "core/touch/clickable.h"
#include "engine/animation/animator.h"

namespace Tillory::Custom {

void TYCFrosk1AnimatorActivator::SetAnimatorsEnabled(bool value) {
  for (auto& animator : animators) {
    if (animator) animator->SetEnabled(value);
  }
}

// ---- TYCFrosk1AnimsAdapter

void TYCFrosk1AnimsAdapter::OnStarted() {
  for (auto& each : stateTriggers) {
    auto controller = each.trigger.As<TYCMallAnim>();
    if (!controller || !each.target || each.interactiveStates.empty()) continue;
    if (controller == each.target) {
      each.currentIndex = 0;
      controller->SetInteractiveState(each.interactiveStates.front());
    }
    ListenOnce(controller->OnPlayAnimation, *this, &TYCFrosk1AnimsAdapter::ChooseNext);
  }
  for (auto& each : jumpTriggers) {
    if (auto button = each.trigger.As<TYClickableObject>(); button && each.target)
      ListenOnce(button->OnPointerDown, *this, &TYCFrosk1AnimsAdapter::ArmJump);
  }
}

void TYCFrosk1AnimsAdapter::ChooseNext(Sender played) {
  for (auto& each : stateTriggers) {
    if (each.trigger != played.As<TYBehaviour>() || !each.target || each.interactiveStates.empty()) continue;
    // Three states run 0, 1, 2 and then 0 again. The empty list was skipped above, so this never
    // divides by zero.
    each.currentIndex = (each.currentIndex + 1) % static_cast<int32_t>(each.interactiveStates.size());
    each.target->SetInteractiveState(each.interactiveStates[static_cast<size_t>(each.currentIndex)]);
  }
}

void TYCFrosk1AnimsAdapter::ArmJump(Sender button, Vector2) {
  for (auto& each : jumpTriggers) {
    if (each.trigger != button.As<TYBehaviour>() || !each.target) continue;
    bool& isArmed = each.target->isJumpTriggered;
    // A press always arms a jump that isn't revocable, however often it comes. A revocable one
    // changes between armed and not.
    isArmed = !each.revocable || !isArmed;
    if (each.revocable) each.triggerState.SetTriggerState(isArmed);
  }
}

void TYCFrosk1AnimsAdapter::ShowTrigger(int32_t index, bool isOn) {
  if (index >= 0 && index < std::ssize(jumpTriggers))
    jumpTriggers[static_cast<size_t>(index)].triggerState.SetTriggerState(isOn);
}

void JumpTriggerState::SetTriggerState(bool isJumpTriggered) const {
  // Without a picture for on, the one for off is shown in both cases.
  auto& sprite = isJumpTriggered && jumpOnState ? jumpOnState : jumpOffState;
  if (spriteRenderer && sprite) spriteRenderer->sprite = sprite;
}

// ---- TYCFrosk1Carousel

Routine TYCFrosk1Carousel::OnStarted() {
  // These names are references into controller, so setting currentSpeed below changes the field
  // itself.
  auto& [startButton, endButton, lever, speed, speedMultipliers, currentSpeed] = controller;
  if (startButton) startButton->OnPointerDown.Add(*this, &TYCFrosk1Carousel::Start);
  if (endButton) endButton->OnPointerDown.Add(*this, &TYCFrosk1Carousel::End);
  // Without multipliers the two buttons still work, but the lever is never listened to.
  if (!Needs(speedMultipliers, "speedMultipliers")) co_return;
  if (lever) lever->OnPlayAnimation.Add(*this, &TYCFrosk1Carousel::ChooseNextSpeed);
  currentSpeed = speedMultipliers.front();
  co_await EndOfStart();
  isPlaying = Animation() && Animation()->isActive();
  ShowSpeed();  // it was saved with another one
}

void TYCFrosk1Carousel::Start() {
  isPlaying = true;
  PlayAnimation();
}

void TYCFrosk1Carousel::End() {
  isPlaying = false;
  PauseAnimation();
}

void TYCFrosk1Carousel::ChooseNextSpeed() {
  // The lever is only heard when there are multipliers, so the size isn't 0 here. With multipliers
  // 1 and 2 and a speed of 1.5, the first pull gives 3 and the second 1.5.
  speedMultiplierIndex = (speedMultiplierIndex + 1) % controller.speedMultipliers.size();
  controller.currentSpeed = controller.speedMultipliers[speedMultiplierIndex] * controller.speed;
  ShowSpeed();
}

void TYCFrosk1Carousel::ShowSpeed() {
  if (!Animation()) return;
  // It is worked out from the default speed each time, so pulls don't add up.
  Animation()->SetAnimatorSpeed(Animation()->defaultAnimatorSpeed() * controller.currentSpeed);
  // Setting a speed would get a paused animator going, so it is paused again.
  if (!isPlaying) PauseAnimation();
}

void TYCFrosk1Carousel::PlayAnimation() {
  if (Animation()) Animation()->PlayInteractiveState();
}

void TYCFrosk1Carousel::PauseAnimation() {
  if (Animation()) Animation()->PauseAnimator();
}

// Paused means a speed of 0. Without an animation the answer is false.
bool TYCFrosk1Carousel::IsAnimationPaused() const { return Animation() && Animation()->GetAnimatorSpeed() == 0; }

}
