/*
 * Runs one movement routine per component, which reads its target and speed from the fields and
 * destroys the component at the end.
 */
#include "core/drawer/position_animator.h"

#include "core/utilities.h"

namespace Tillory::Core {

void TYAnimate::OnStarted() {
  // PositionAnimate may have been called before the start; starting again here would lose its
  // handler.
  if (positionAnimate.IsRunning()) return;
  bool hasWay = targetPositon2D != Vector2() && positionMoveSpeed != 0;
  // A target of (0, 0) counts as not set.
  if (!hasWay || Distance(WorldPosition(), targetPositon2D) < 0.15f) return Destroy(this);
  PositionAnimate(targetPositon2D, positionMoveSpeed);
}

void TYAnimate::PositionAnimate(Vector2 target, float speed, std::optional<Handler<void>> end) {
  // An inactive object skips the way, but the handler is still called.
  if (!object.IsActive()) return Arrive(end);
  StopRoutine(positionAnimate);
  targetPositon2D = target;
  positionMoveSpeed = speed;
  positionAnimate = StartRoutine(YMove(end));
}

Routine TYAnimate::YMove(std::optional<Handler<void>> end) {
  while (Distance(WorldPosition(), targetPositon2D) >= 0.015f) {
    SetWorldPosition(TYUtilities::MoveTowards(WorldPosition(), targetPositon2D, positionMoveSpeed));
    co_await NextFrame();
  }
  Arrive(end);
}

void TYAnimate::Arrive(const std::optional<Handler<void>>& end) {
  if (end && end->IsAlive()) (*end)();
  Destroy(this);
}

}
