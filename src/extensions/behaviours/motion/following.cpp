/*
 * Ties things to others that move: lines to their two ends, an object to its leader, an arm to its
 * goal. The arm holds on to a target that it has found until UpdateBones takes it anew; MoveBones
 * works out both angles from it, and turns shoulder and elbow only if toggleIK is set.
 */
#include "extensions/behaviours/motion/following.h"

#include <numbers>
#include <utility>

#include "core/reports/logging.h"
#include "engine/effects/line_renderer.h"
#include "engine/time/timed.h"

namespace Tillory::Extensions {

void TYELineFollow::ConnectLine() {
  for (auto& [reference, start, end] : lineData) {
    auto line = reference.GetTarget<LineRenderer>();
    if (!line || !start.IsAssigned() || !end.IsAssigned()) continue;
    line->SetPosition(0, start.Target()->transform.Position());
    line->SetPosition(1, end.Target()->transform.Position());
    if (order > 0) line->sortingOrder = order;
  }
}

void TYELineFollow::FollowLine(float time) {
  // Ends an earlier run under the same tag, which might else go on past the new time.
  StopFollow();
  Timed::Start(YFollowLine(time), Tag(), TimedSegment::Late);  // after the fingers have moved its ends
}

void TYELineFollow::StopFollow() { Timed::Kill(Tag()); }

Routine TYELineFollow::YFollowLine(float time) {
  for (float elapsed = 0; time <= 0 || elapsed < time; elapsed += Clock::FrameSeconds()) {
    ConnectLine();
    co_await NextFrame();
  }
}

void TYEFollowing::OnFrame() {
  auto target = followSceneObject.Target();
  if (!target) return;
  transform.SetPosition(target->transform.Position());
  transform.SetRotation(target->transform.Rotation());
}

Ref<Transform> TYEInverseKinematic::TargetPos() {
  if (!targetPos && RtargetPos.IsAssigned()) targetPos = RtargetPos.Target()->transform;
  if (!targetPos && !std::exchange(hasMissedTarget, true))  // somebody has taken it along into another app
    TYCDebugLogDisplayer::OwnPrinter(object.name, " target pos is not assigned.");
  return targetPos;
}

Ref<Transform> TYEInverseKinematic::Firstchild() {
  if (!firstChild && transform.ChildCount() > 0) firstChild = transform.Child(0);
  if (!firstChild) TYCDebugLogDisplayer::OwnPrinterError(object.name, " has no children");
  return firstChild;
}

void TYEInverseKinematic::UpdateBones() {
  if (RtargetPos.IsAssigned()) targetPos = RtargetPos.Target()->transform;
  Firstchild();
}

// The law of cosines.
void TYEInverseKinematic::MoveBones() {
  if (!TargetPos()) return;
  Vector2 way = targetPos->Position() - transform.Position();
  // With both parts 1 long and the target at (1, 1) this is 0: the elbow bends by 90 degrees,
  // along and across are 1 each, and the shoulder's angle is atan2(0, 2) = 0. Neither length may
  // be 0, as they divide.
  float cosine = (way.x * way.x + way.y * way.y - d1 * d1 - d2 * d2) / (2 * d1 * d2);
  outOfRange = std::abs(cosine) > 1;
  // Clamped, as acos has no result beyond 1: a target too far away straightens the arm, one too
  // near folds it back.
  theta2 = std::acos(Clamp(cosine, -1.f, 1.f)) * (invert ? -1.f : 1.f);
  float along = d1 + d2 * std::cos(theta2), across = d2 * std::sin(theta2);
  bool isAtShoulder = way.x == 0 && way.y == 0;
  theta1 = isAtShoulder ? 0 : std::atan2(way.y * along - way.x * across, way.x * along + way.y * across);
  if (!toggleIK) return;
  constexpr float degrees = 180 / std::numbers::pi_v<float>;
  transform.SetLocalEulerAngles({0, 0, theta1 * degrees});
  if (transform.ChildCount() > 0) transform.Child(0).SetLocalEulerAngles({0, 0, theta2 * degrees});
}

}
