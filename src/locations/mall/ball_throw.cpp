/*
 * Turns a swipe on a ball into a tweened throw and hands the ball to the hoop where the throw
 * ends. Press notes the starting place, Release works out the goal from it, and OnMoveToComplete
 * passes the ball on. A ball stands in goals during the tween; after that the hoop tells whether
 * it still moves. Saving cuts a throw short and puts the ball at its goal.
 */
#include "locations/mall/ball_throw.h"

#include "core/listen_once.h"
#include "locations/mall/basket_hoop.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// With limits 0 to 10 and an extent of 1, a middle of 0.5 becomes 1 and one of 12 becomes 9.
static float KeepWithinLimits(float middle, float extent, Vector2 limits) {
  if (middle - extent < limits.x) return limits.x + extent;
  return std::min(middle, limits.y - extent);
}

void TYCMallBallThrow::OnStarted() {
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCMallBallThrow::Listen);
  Listen();
}

void TYCMallBallThrow::Listen() {
  for (auto& item : items) {
    auto ball = item.GetTarget<TYClickableObject>();
    if (!ball) continue;
    // Listen runs again after a load, hence listeners that are added once.
    ListenOnce(ball->OnPointerDown, *this, &TYCMallBallThrow::Press);
    ListenOnce(ball->OnPointerUp, *this, &TYCMallBallThrow::Release);
  }
}

void TYCMallBallThrow::Press(TYClickableObject& ball, Vector2 position) {
  std::erase_if(startPoints, [&](auto& each) { return each.ball == ball.transform; });
  if (!IsUnderWay(ball.transform)) startPoints.push_back({ball.transform, position});
}

void TYCMallBallThrow::Release(TYClickableObject& ball, Vector2 position) {
  auto pressed = std::ranges::find(startPoints, Ref(ball.transform), &Swipe::ball);
  if (pressed == startPoints.end()) return;
  // The height comes from the whole length of the swipe: with both factors 1, a swipe by (3, -4)
  // gives (3, 5), upwards although the finger went down.
  Vector2 force{(position.x - pressed->place.x) * forceX, Distance(pressed->place, position) * forceY};
  startPoints.erase(pressed);
  if (IsUnderWay(ball.transform)) return;  // the gate has opened under the finger

  Vector2 extents = ball.EventCollider() ? Vector2(ball.EventCollider()->Bounds().size) / 2 : Vector2();
  Vector2 goal = ball.WorldPosition() + force;
  goal = {KeepWithinLimits(goal.x, extents.x, limitX), KeepWithinLimits(goal.y, extents.y, limitY)};
  goals.push_back({ball.transform, goal});
  Tween::MoveTo(ball.object, {.value = Vector3(goal, 0),
                              .time = throwDuration * force.y,
                              .easetype = throwType,
                              .name = "MoveTo",
                              .oncomplete = "OnMoveToComplete",
                              .oncompletetarget = object,
                              .oncompleteparams = ball.transform});
  if (TYSharing::Instance().BeforeSave()) OnBeforeSave();
}

void TYCMallBallThrow::OnMoveToComplete(Transform& ball) {
  std::erase_if(goals, [&](auto& each) { return each.ball == ball; });
  if (auto hoop = basketHoop.GetTarget<TYCMallBasketHoop>()) hoop->ReceiveBall(ball);
}

bool TYCMallBallThrow::IsUnderWay(const Transform& ball) const {
  auto hoop = basketHoop.GetTarget<TYCMallBasketHoop>();
  return (hoop && hoop->IsMoving(ball)) || std::ranges::any_of(goals, [&](auto& each) { return each.ball == ball; });
}

void TYCMallBallThrow::OnBeforeSave() {
  // The list is taken out first, because OnMoveToComplete erases from goals while this loop runs.
  for (auto& [ball, goal] : std::exchange(goals, {})) {
    if (!ball) continue;
    Tween::Stop(ball->object, {.name = "MoveTo"});
    ball->SetPosition({goal, 0});
    OnMoveToComplete(*ball);
  }
}

}
