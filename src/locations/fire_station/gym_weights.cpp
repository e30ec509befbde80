/*
 * Handles a gym's weights: plates on a bar, a bar that moves between hooks, a rack with two places
 * and a weight that lies down on the floor. A plate on the bar is hidden and the bar's own
 * pictures stand in for it; the flags set along with them decide which plates are refused next.
 * The rack derives its pictures and the reach of both sockets from what they hold. The weight on
 * the floor changes angle, height and collider together.
 */
#include "locations/fire_station/gym_weights.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- Plates on the bar

static bool IsPlate(const TYDraggableObject& plate, std::string_view size) {
  // The word may stand anywhere in the object's name, in lower case: "plate_large_2" is a large
  // one. Renaming a plate changes how it is treated.
  return plate.object.name.find(size) != std::string::npos;
}

void TYCFireStationBarWeights::OnCreated() {
  TYResponse::OnCreated();
  if (Needs(Socket(), "its socket"))
    Socket()->draggableIgnoreInterogations.Add(*this, &TYCFireStationBarWeights::HandleIgnoreInterogation);
}

bool TYCFireStationBarWeights::HandleIgnoreInterogation(TYDraggableObject& plate, Vector2) {
  // True refuses the plate, so larger ones have to go on first. With a medium one on, a large one
  // is refused but a small one is not; with a small one on, both others are.
  return (IsPlate(plate, "large") && (hasAcceptedSmall || hasAcceptedMedium)) ||
         (IsPlate(plate, "medium") && hasAcceptedSmall);
}

// Its last collider is for the bar's other end.
static void HideOnBar(TYDraggableObject& plate, bool isHidden) {
  for (auto& picture : plate.GetComponentsBelow<SpriteRenderer>()) picture->SetEnabled(!isHidden);
  auto colliders = plate.GetComponents<Collider>();
  // Runs opposite to the pictures: on while the plate is on the bar. A plate with two colliders or
  // fewer has no such extra one, and none is switched.
  if (colliders.size() > 2) colliders.back()->SetEnabled(isHidden);
}

void TYCFireStationBarWeights::OnReceivedObject(TYSocket&, TYDraggableObject& plate) {
  HideOnBar(plate, true);
  ShowPlates();
}

void TYCFireStationBarWeights::OnRemovedObject(TYSocket&, TYDraggableObject& plate) {
  HideOnBar(plate, false);
  ShowPlates();
}

void TYCFireStationBarWeights::ShowPlates() {
  auto plates = Socket()->Toys();
  auto show = [&](std::string_view size, bool& isOn, const Ref<SpriteRenderer>& left,
                  const Ref<SpriteRenderer>& right) {
    // Judged by all that the socket holds now, not by the plate that came or went: if one of two
    // small plates leaves, the flag and its pictures stay on.
    isOn = std::ranges::any_of(plates, [&](auto& plate) { return IsPlate(*plate, size); });
    for (auto& picture : {left, right}) {
      if (picture) picture->SetEnabled(isOn);
    }
  };
  show("small", hasAcceptedSmall, leftSmallLeft, leftSmallRight);
  show("medium", hasAcceptedMedium, leftMediumLeft, leftMediumRight);
  show("large", hasAcceptedLarge, leftLargeLeft, leftLargeRight);
}

namespace FireStation {

// ---- The bar

void TYCFireStationGymBarMoving::OnPointerDown(Sender, Vector2 position) {
  tapMousePositionY = position.y;
  for (auto& lock : {leftLock, rightLock}) {
    if (lock) lock->sortingOrder = 25;
  }
}

void TYCFireStationGymBarMoving::OnPointerDrag(Sender, Vector2 position) {
  constexpr float step = 0.6f;
  float down = tapMousePositionY - position.y;
  // Pressed at 2 and dragged to 1.3, down is 0.7 and the bar goes one hook on in the list; dragged
  // to 2.7 it goes one back. So barPositions has to run from top to bottom.
  if (std::abs(down) <= step) return;
  auto holds = [&](auto& hook) { return hook && transform.IsBelow(*hook); };
  // If no hook holds the bar, the search ends at the list's size: a drag down is then out of
  // range, and a drag up leads to the last hook.
  auto next = std::ranges::find_if(barPositions, holds) - barPositions.begin() + (down > 0 ? 1 : -1);
  if (next < 0 || next >= std::ssize(barPositions) || !barPositions[static_cast<size_t>(next)]) return;
  aud.Play();
  transform.SetParent(barPositions[static_cast<size_t>(next)]);
  transform.SetLocalPosition({});
  // The next step is measured from here; otherwise each further drag event would move the bar
  // again.
  tapMousePositionY = position.y;
}

// ---- The rack

void TYCFireStationGymWeight::OnStarted() {
  for (auto& socket : {socket1, socket2})
    HearComingAndGoing(*socket, *this, &TYCFireStationGymWeight::SetSockets, &TYCFireStationGymWeight::SetSockets);
  // Either socket may hold something already at the start.
  SetSockets();
}

void TYCFireStationGymWeight::SetSockets() {
  bool isBelow = !!socket1->FirstToy(), isAbove = !!socket2->FirstToy();
  if (sprite1) sprite1->SetEnabled(isBelow);
  if (sprite2) sprite2->SetEnabled(isAbove);
  // With both places full the first is out of reach, so nothing can be pulled out from under the
  // second.
  SetWithinReach(socket1->object, !isBelow || !isAbove);
  // The second place opens only once the first is filled.
  SwitchOnOrOff(socket2->Collider(), isBelow);
}

// ---- On the floor

void TYCFireStationRotateBarbellWeight::OnStarted() {
  auto box = GetComponent<BoxCollider>();
  auto drag = GetComponent<TYDraggableObject>();
  if (!Needs(box, "a box") || !Needs(drag, "a toy")) return;
  // Kept before FitCollider writes to the box, as the standing size and offset are read back from
  // here.
  bxcdSize = box->Size();
  bxcdOffset = box->Offset();
  drag->OnPointerDown.Add(*this, &TYCFireStationRotateBarbellWeight::PickUp);
  drag->OnGroundDroped.Add(*this, &TYCFireStationRotateBarbellWeight::LieDown);
  drag->OnGroundPlaced.Add(*this, &TYCFireStationRotateBarbellWeight::LieDown);
  TYSharing::Instance().onSaved.Add(*this, &TYCFireStationRotateBarbellWeight::GoOn);
  // The remainder brings the angle to between -180 and 180, so 359.95 becomes -0.05 and counts as
  // upright, while 90 counts as lying.
  isLying = std::abs(std::remainder(toAdjust->LocalAngle(), 360.f)) > 0.1f;
  FitCollider(isLying);
}

void TYCFireStationRotateBarbellWeight::Pose(bool lies) {
  isLying = lies;
  toAdjust->SetEulerAngles({0, 0, lies ? angleOnGround : 0});
  toAdjust->SetLocalPosition({0, lies ? adjustHeight : 0, 0});
  FitCollider(lies);
}

void TYCFireStationRotateBarbellWeight::FitCollider(bool lies) {
  auto box = GetComponent<BoxCollider>();
  // A size of zero means that no standing box was stored; writing it would leave nothing to touch.
  if (!box || bxcdSize == Vector2{}) return;
  box->SetSize(lies ? onFloor->Size() : bxcdSize);
  box->SetOffset(lies ? onFloor->Offset() : bxcdOffset);
}

}
}
