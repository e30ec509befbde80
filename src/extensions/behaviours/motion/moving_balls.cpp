/*
 * Swings the outer balls by turns in one routine that passes from ball to ball. A tap flips
 * stopAnimation, which is read only after a ball is back, so a swing is finished before all comes
 * to rest.
 */
#include "extensions/behaviours/motion/moving_balls.h"

#include "core/motions.h"

namespace Tillory::Extensions {

void TYEMovingBalls::OnStarted() {
  Rest();  // they may have been saved in mid-swing
  moveBalls->OnPointerDown.Add(*this, &TYEMovingBalls::HandlePress);
}

void TYEMovingBalls::HandlePress() {
  if (!std::exchange(canBeClicked, false)) return;
  CallLater("ResetCooldown", static_cast<float>(cooldown));
  stopAnimation = !stopAnimation;
  if (!firstBallMoving && !endBallMoving) StartRoutine(YMoveBall(moveBalls->PointerPosition().x < WorldPositionX()));
}

Routine TYEMovingBalls::YMoveBall(bool isFirst) {
  constexpr float seconds = 0.3f;
  do {
    auto ball = isFirst ? firstBall : endBall;
    bool& isMoving = isFirst ? firstBallMoving : endBallMoving;
    isMoving = true;
    if (!co_await TurnTo(ball, isFirst ? -45 : 45, seconds)) co_return;
    isMoving = isFirst;  // on its way back the end ball counts as being at rest
    co_await TurnTo(ball, 0, seconds);
    isMoving = false;
    movingBallSoundAc.Play();
    isFirst = !isFirst;
  } while (!stopAnimation);
}

void TYEMovingBalls::Rest() {
  StopAllRoutines();
  // A routine stopped in mid-swing can't clear its own flag, and one left set would keep
  // HandlePress from starting the next.
  firstBallMoving = endBallMoving = false;
  stopAnimation = true;
  for (auto& ball : {firstBall, endBall}) {
    if (ball) ball->transform.SetLocalRotation({});
  }
}

}
