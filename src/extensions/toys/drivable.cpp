/*
 * Steers two kinds of vehicle with the finger: a button that follows it, even through gates, and a
 * toy that drives once a character sits on it. In both, the pointer handlers only note where to go
 * in mousePosition. Each frame, Drive limits that point to the zone, lets SteerVehicle make the
 * move and has the resulting speed passed to the engine's sound. The ride-on is ruled by its seat
 * as well: constrainMovement stays on until a driver arrives, and Reset brings it back when he
 * leaves.
 */
#include "extensions/toys/drivable.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/utilities.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

static void MakeVehicleKinematic(const Component& vehicle) {
  auto body = vehicle.GetComponent<RigidBody>();
  if (!vehicle.Needs(body, "its body")) return;
  // A kinematic body is moved by code and not by gravity or pushes, so the steering has it to
  // itself.
  body->SetSimulated(true);
  body->SetType(BodyType::Kinematic);
}

// ---- Steered by the finger

Routine TYEDrivable::OnStarted() {
  while (!TYEDrivableManager::Instance() || !TYEDrivableManager::Instance()->isReady) co_await NextFrame();
  // Set only once the manager is ready. Until then the handlers turn presses away, so no drive
  // begins without a layer and scale.
  clickable = Clickable();
  if (!Needs(clickable, "its button")) co_return;
  // Besides the relay: each of them is heard twice.
  clickable->OnPointerDown.Add(*this, &TYEDrivable::OnPointerDown);
  clickable->OnPointerHold.Add(*this, &TYEDrivable::OnPointerHold);
  clickable->OnPointerUp.Add(*this, &TYEDrivable::OnPointerUp);
  layer = Layers::Mask(PhysicsLayer::L_DRIVABLE_ZONE());
  depth = WorldPositionZ();
  scale = transform.LocalScale();
  MakeVehicleKinematic(*this);
  if (!sortingPoint || sortingPoint->Parent() != transform) {
    TYEDrivableManager::Error(
        Text("A child transform of the drivable must be set as its sorting point: ", object.name));
  }
  TYEDrivableManager::Instance()->GetPath(pathKey);  // says so when there is none
}

void TYEDrivable::OnPointerDown(Sender, Vector2) {
  if (!clickable) return;
  driving = true;
  isStuck = false;
  mousePosition = WorldPosition();
  // Keeps the vehicle from jumping under the finger. Pressed at 5 while it stands at 3, the offset
  // is 2, and a finger at 9 then sends it to 7.
  offset = clickable->PointerPosition() - mousePosition;
  engine.Press();
}

void TYEDrivable::OnPointerHold(Sender, Vector2) {
  if (!driving) return;
  // Drive doesn't use this up. After one held frame it keeps running when the finger is gone, and
  // so brings the vehicle to the last mousePosition.
  if (inertiaForce > 0) inertia = inertiaForce;
  CheckGates();
}

void TYEDrivable::OnPointerUp(Sender, Vector2) {
  if (!clickable) return;
  driving = false;
  engine.Release();
}

void TYEDrivable::OnFrame() {
  // Cleared first, so that the engine hears 0 in a frame without a drive.
  moveSpeed = 0;
  if (driving || inertia > 0) Drive();
  engine.Follow(moveSpeed);
}

void TYEDrivable::Drive() {
  if (driving) mousePosition = clickable->PointerPosition() - offset;
  RaycastHit limit = PolyNavigation::GetLimitedDestinationInPolygon(mousePosition, WorldPosition(), layer);
  auto zone = sortingPoint ? Physics::OverlapPoint(sortingPoint->Position(), layer) : nullptr;
  // The zone under the sorting point tells which floor it stands on. Crossing to another floor
  // makes the vehicle that floor's child, and its sorting order then comes from the floor's
  // collider, if it has one, instead of from its height.
  if (auto floor = zone ? zone->transform.Parent() : nullptr; floor && floor != transform.Parent()) {
    placementCollider = floor->GetComponent<TYPlacementCollider>();
    transform.SetParent(floor);
  }
  moveSpeed = SteerVehicle(*this, limit, layer, depth, scale, {1, 1, 1});
  // CheckGates needs this for gates that the vehicle can't get any closer to.
  isStuck = limit && moveSpeed == 0;
  int order = placementCollider ? placementCollider->Order() : TYUtilities::GetOrderByY(WorldPositionY());
  clickable->UpdateSorting(order, SpriteLayer::S_INTERACTIVE);
}

void TYEDrivable::CheckGates() {
  // It may stand before the gate, and its finger on it.
  auto pointedAt = Physics::OverlapPointAll(clickable->PointerPosition(), Layers::Mask(PhysicsLayer::L_INTERACTIVE()));
  // Its own parts and things out of reach would otherwise come before the gate, as only the first
  // one left is asked.
  std::erase_if(pointedAt,
                [&](auto& each) { return each->transform.IsBelow(transform) || !IsWithinReach(each->object); });
  if (pointedAt.empty()) timeBeforeChangeRoom = 0;
  auto gate = pointedAt.empty() ? nullptr : pointedAt[0]->GetComponent<TYRoomNavigator>();
  // Drawn from the gate to the vehicle, the line meets the zone's edge on the gate's side, and the
  // distance from there tells whether the vehicle has come up to it.
  RaycastHit edge = gate ? Physics::Linecast(gate->WorldPosition(), WorldPosition(), layer) : RaycastHit();
  // It stops short of the edge, and seen from a gate at a slant that may be more than the margin.
  if (edge && (isStuck || Distance(edge.point, WorldPosition()) < PolyNavigation::edgeMargin)) ChangeRoom(*gate);
}

void TYEDrivable::ChangeRoom(TYRoomNavigator& gate) {
  // Holds are heard twice, so this grows by two frame times in each frame. With a delay of 1 and
  // frames of 0.02 seconds it gains 0.04 a frame and is through after 25 frames, or half a second.
  timeBeforeChangeRoom += Clock::FrameSeconds();
  if (timeBeforeChangeRoom < delayBeforeChangeRoom || !TYEDrivableManager::Instance()) return;
  auto* node = TYEDrivableManager::Instance()->GetNode(pathKey, gate);
  auto spawn = node ? node->Spawn() : nullptr;
  // Without a spawn point in the next room the vehicle stays, and the room doesn't change either.
  if (!spawn) return;
  transform.SetPosition(spawn->Position());
  transform.SetParent(spawn);
  gate.ChangeRoom(true, false);
}

// ---- Ride-ons

template <class Touched>
void TYEDrivableDraggable::ListenTo(Touched& touched) {
  touched.OnPointerDown.Add(*this, &TYEDrivableDraggable::OnPointerDown);
  touched.OnPointerHold.Add(*this, &TYEDrivableDraggable::OnPointerHold);
  touched.OnPointerUp.Add(*this, &TYEDrivableDraggable::OnPointerUp);
}

void TYEDrivableDraggable::OnStarted() {
  auto toy = Draggable();
  if (!Needs(toy, "its toy")) return;
  ListenTo(*toy);  // besides the relay
  toy->OnTapped.Add(*this, &TYEDrivableDraggable::Roll);
  toy->roomIgnoreInterogations.Add(*this, &TYEDrivableDraggable::ShouldIgnoreRoomChange);
  scale = transform.LocalScale();
  // The sign of the width tells which way it faces, and the size is kept apart from it: a width of
  // -2 becomes going left with a scale of 2.
  _goingLeft = scale.x < 0;
  scale.x = std::abs(scale.x);
  // A toy that is still falling keeps its body as it is, or it would stop in the air.
  if (!toy->IsFalling()) MakeVehicleKinematic(*this);

  charSocket = GetComponentBelow<TYSocket>(true);
  if (charSocket && !requireCharacter) charSocket->maxAcceptedItems = 0;
  if (charSocket && requireCharacter) {
    charSocket->OnReceivedObject.Add(*this, &TYEDrivableDraggable::CharSocket_OnReceivedObject);
    charSocket->OnRemovedObject.Add(*this, &TYEDrivableDraggable::CharSocket_OnRemovedObject);
    charSocket->draggableIgnoreInterogations.Add(*this, &TYEDrivableDraggable::CharSocket_Ignore);
    toy->socketIgnoreInterogations.Add(*this, &TYEDrivableDraggable::ShouldIgnoreSocket);
    constrainMovement = true;
  }

  for (auto& button : GetComponentsBelow<TYClickableObject>(true)) {
    if (button->GetComponentAbove<TYDraggableObject>() != toy) continue;  // the driver's
    _charClickBlocker = button;
    ListenTo(*button);
    // The button stays off while the seat is empty, so that presses reach the toy itself and it
    // can be carried.
    return button->SetActive(false);
  }
  TYCDebugLogDisplayer::OwnPrinter("[TYEDrivableDraggable] Missing char click blocker in children!");
}

// With somebody on the seat it takes no interest in sockets, so a drive doesn't end in one.
bool TYEDrivableDraggable::ShouldIgnoreSocket() const { return charSocket && charSocket->Count() > 0; }

bool TYEDrivableDraggable::CharSocket_Ignore() {
  auto grip = Draggable()->Physics()->DraggableCollider();
  // The seat takes somebody only while the ride-on touches one of its zones; elsewhere he would
  // have nowhere to drive.
  return !grip || !IsTouching(*grip, {.layers = layer});
}

void TYEDrivableDraggable::CharSocket_OnReceivedObject(Sender, TYDraggableObject& toy) {
  // Any other toy on the seat leaves constrainMovement on, and the ride-on is still carried.
  hasDriver = static_cast<bool>(toy.GetComponent<TYECharacterController>());
  if (!hasDriver) return;
  constrainMovement = false;
  if (_charClickBlocker) _charClickBlocker->SetActive(true);
}

void TYEDrivableDraggable::CharSocket_OnRemovedObject(Sender, TYDraggableObject& toy) {
  if (toy.GetComponent<TYECharacterController>()) Reset();
}

void TYEDrivableDraggable::Reset() {
  if (Draggable()) Draggable()->lockPosition = false;
  constrainMovement = true;
  hasDriver = driving = _isTapped = false;
  inertia = 0;
  if (_charClickBlocker) _charClickBlocker->SetActive(false);
}

void TYEDrivableDraggable::OnPointerDown(Sender, Vector2 position) {
  if (constrainMovement) return;
  mousePosition = _previousPosition = position;
  // Both take the value of hasDriver, so a ride-on that needs no character gets past the check
  // above but never drives.
  Draggable()->lockPosition = driving = hasDriver;
  engine.Press();
  // The end of an earlier roll may still be waiting, and would cut the next one short.
  CancelCalls("StopSlide");
  _isTapped = false;
}

void TYEDrivableDraggable::OnPointerHold(Sender, Vector2 position) {
  // Small trembles don't turn it round. The last position stays until the limit is passed, so slow
  // moves add up: two of 0.06 in one direction make 0.12 and count.
  if (constrainMovement || Distance(position, _previousPosition) < 0.1f) return;
  _goingLeft = position.x < _previousPosition.x;
  mousePosition = _previousPosition = position;
}

void TYEDrivableDraggable::OnPointerUp(Sender, Vector2) {
  if (constrainMovement) return;
  driving = false;
  if (requireCharacter) {
    inertia = inertiaForce;
    _tapSlideSpeed = tapSlideSpeed;
  }
  engine.Release();
  engine.Stop();
}

void TYEDrivableDraggable::Roll() {
  // One tap arrives twice, through the override and through the listener; the flag lets only the
  // first begin a roll.
  if (!hasDriver || _isTapped) return;
  _isTapped = true;
  _tapSlideSpeed = tapSlideSpeed;
  engine.Follow(0);
  CallLater("StopSlide", tapSlideDuration);
}

void TYEDrivableDraggable::OnFrame() {
  if (!driving && inertia <= 0 && !_isTapped) return engine.Stop();
  engine.Follow(Drive());
}

float TYEDrivableDraggable::Drive() {
  if (_isTapped || inertia > 0) {
    // The aim stays just ahead of the vehicle and moves along with it. At 4 with a slide speed of
    // 0.1 it aims at 4.1 to the right or 3.9 to the left, and it takes the left whenever
    // turnToDirection is off.
    mousePosition.x = WorldPositionX() + (turnToDirection && !_goingLeft ? _tapSlideSpeed : -_tapSlideSpeed);
    // A roll keeps its height, while a glide still heads for the height where the finger let go.
    if (_isTapped) mousePosition.y = WorldPositionY();
    _tapSlideSpeed += 0.001f;
    // The growing speed uses the glide up. From an inertia of 1 and a speed of 0.1, the steps are
    // 0.101, 0.102 and so on, and the tenth brings it below 0, which ends the glide.
    if (inertia > 0) inertia -= _tapSlideSpeed;
  }
  RaycastHit limit = PolyNavigation::GetLimitedDestinationInPolygon(mousePosition, WorldPosition(), layer);
  float moveSpeed = SteerVehicle(*this, limit, layer, 0, scale, scale);
  Draggable()->UpdateSorting(TYUtilities::GetOrderByY(WorldPositionY()), SpriteLayer::S_INTERACTIVE);
  return moveSpeed;
}

}
