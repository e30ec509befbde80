/*
 * Raises and lowers the ladder at a press on its lever, and slides a bucket along it under a
 * finger. OpenClose flips isOpen first and turns the ladder afterwards, while isPlaying keeps
 * further presses out. Turn gives the bucket the opposite angle. The sliding works apart from all
 * this.
 */
#include "locations/fire_station/truck_ladder.h"

#include "core/motions.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

static constexpr float raisedAngle = 8;

// A save may hold it on the way.
void TYCFireStationFireTruckLadder::OnStarted() {
  if (!Needs(Fill(lever), "its lever")) return;
  // No routine runs yet, so a true left from before would block the lever for good.
  isPlaying = false;
  Turn(isOpen ? raisedAngle : 0);
  ShowIndicators();
}

void TYCFireStationFireTruckLadder::OnPointerDown() {
  if (isPlaying) return;
  StartRoutine(OpenClose());
  ac.Play();
}

Routine TYCFireStationFireTruckLadder::OpenClose() {
  isPlaying = true;
  // It names the goal from the first moment, so OnStarted can finish a move that was cut short.
  isOpen = !isOpen;
  ShowIndicators();
  auto area = lever ? lever->EventCollider() : Ref<Collider>();
  if (area) SwitchOff(*area);
  co_await Seconds(0.3f);
  // A ladder that lies flat may read 359.9, which becomes -0.1; otherwise it would turn almost all
  // the way round to reach 8.
  float from = std::remainder(ladder->LocalEulerAngles().z, 360.f), to = isOpen ? raisedAngle : 0;
  co_await Over(
      ladder, 0.7f, [&](float share) { Turn(Lerp(from, to, share)); }, Ease::easeOutQuad);
  isPlaying = false;
  if (area) SwitchOn(*area);
}

void TYCFireStationFireTruckLadder::ShowIndicators() {
  if (ladderUpIndicator) ladderUpIndicator->SetEnabled(isOpen);
  if (ladderDownIndicator) ladderDownIndicator->SetEnabled(!isOpen);
}

void TYCFireStationFireTruckLadder::Turn(float degrees) {
  ladder->SetLocalEulerAngles({0, 0, degrees});
  if (bucket) bucket->SetLocalEulerAngles({0, 0, -degrees});
}

void TYCFireStationLadderBucket::OnStarted() {
  if (auto click = GetComponentBelow<TYClickableObject>(); Needs(click, "a button"))
    click->OnPointerDrag.Add(*this, &TYCFireStationLadderBucket::HandleOnPointerDrag);
}

void TYCFireStationLadderBucket::HandleOnPointerDrag(TYClickableObject& click, Vector2 position) {
  constexpr float end = 2.85f;
  // The finger is measured along the parent, less the offset of the button's collider: 2 with an
  // offset of 0.5 gives 1.5. The bucket stays between 0 and 2.85, and never leaves the line.
  if (auto rail = transform.Parent())
    SetLocalPosition({Clamp(rail->ToLocal(position).x - click.EventCollider()->Offset().x, 0.f, end), 0});
}

}
