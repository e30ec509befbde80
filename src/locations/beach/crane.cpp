/*
 * Moves a crane between two levels, each with its own parent and rope. A press plays the lever's
 * film; reaching the end of that sends the crane down, reaching the start sends it up. Either way
 * is two trips with a change of parent between them, and the lever takes no press meanwhile.
 */
#include "locations/beach/crane.h"

#include "core/motions.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/effects/line_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom::Beach {

constexpr float beachSeconds = 2, underwaterSeconds = 4;
constexpr float ropeEnd = 0.3f;  // below its own place

void TYCBeachCrane::OnStarted() {
  auto lever = rLeverClickable.GetTarget<TYClickableObject>();
  if (!Needs(lever, "its lever") || !Needs(FillFromCildren(leverAnimation), "the lever's frames")) return;
  lever->OnPointerDown.Add(*this, &TYCBeachCrane::HandleLeverOnPointerDown);
  leverAnimation->onEndAnimReached.Add(*this, &TYCBeachCrane::HandleOnEndAnimationReached);
  leverAnimation->onStartAnimReached.Add(*this, &TYCBeachCrane::HandleOnStartAnimReached);
}

void TYCBeachCrane::HandleLeverOnPointerDown() {
  if (leverAnimation) leverAnimation->PlayTheAnimation();
}

Routine TYCBeachCrane::Submerge() {
  // Set before the trip, so that a save halfway down puts it at the bottom.
  isSubmerged = true;
  EnableLever(false);
  // By default it goes from 0 to -1.7 in 2 seconds, hangs at 0 in the lower level, then goes to
  // -7.3 in 4.
  co_await Travel(rBeachLine.GetTarget<LineRenderer>(), LocalPositionY() - surfaceDepth, beachSeconds);
  MoveCraneTo(underwaterParent, 0);
  co_await Travel(rUnderwaterLine.GetTarget<LineRenderer>(), -underwaterDepth, underwaterSeconds);
  EnableLever(true);
}

Routine TYCBeachCrane::Surface() {
  isSubmerged = false;
  EnableLever(false);
  // From -7.3 this comes to 0, the height at which Submerge entered.
  co_await Travel(rUnderwaterLine.GetTarget<LineRenderer>(), LocalPositionY() + underwaterDepth, underwaterSeconds);
  MoveCraneTo(beachParent, -surfaceDepth);
  co_await Travel(rBeachLine.GetTarget<LineRenderer>(), 0, beachSeconds);
  EnableLever(true);
}

Routine TYCBeachCrane::Travel(Ref<LineRenderer> rope, float height, float seconds) {
  float start = LocalPositionY();
  co_await Over(seconds, [&](float share) {
    SetLocalPositionY(Lerp(start, height, share));
    SetLineRenderer(rope);
  });
}

// A save ends the way.
void TYCBeachCrane::OnBeforeSave() {
  StopAllRoutines();
  isSubmerged ? MoveCraneTo(underwaterParent, -underwaterDepth) : MoveCraneTo(beachParent, 0);
  // Both ropes are set, as the save may have come during either trip.
  SetLineRenderer(rBeachLine.GetTarget<LineRenderer>());
  SetLineRenderer(rUnderwaterLine.GetTarget<LineRenderer>());
  EnableLever(true);
}

void TYCBeachCrane::MoveCraneTo(const RSceneObject& parent, float yOffset) {
  if (!Needs(parent.Target(), "a place to hang")) return;
  transform.SetParent(parent.Target()->transform);
  transform.SetLocalPosition({0, yOffset, 1});
}

void TYCBeachCrane::SetLineRenderer(const Ref<LineRenderer>& rope) {
  // At height -1.7 the rope's second point comes to -2.
  if (rope) rope->SetPosition(1, LocalPosition3() - Vector3{0, ropeEnd, 0});
}

void TYCBeachCrane::EnableLever(bool isEnabled) {
  auto lever = rLeverClickable.GetTarget<TYClickableObject>();
  SwitchOnOrOff(lever ? lever->GetComponent<Collider>() : nullptr, isEnabled);
}

}
