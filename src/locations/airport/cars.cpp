/*
 * Runs a car's drive as one routine: it locks colliders, rolls to the edge, hangs the car into the
 * other room and parks it there. At their start both cars describe their two sides, door, seat and
 * wheels to the base, look for the gate on the runway, and only then listen for taps. The taps
 * check gate and door in their own ways and end in SetOff. Park gives back what was locked,
 * whether the drive ends by itself or a save cuts it short.
 */
#include "locations/airport/cars.h"

#include "core/motions.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Airport {

using Extensions::TYEClickObjectAnimation;

// Open and at rest means the last picture: with five of them, index 4. While the film still plays,
// that index doesn't count.
static bool RestsOpen(const Ref<TYEClickObjectAnimation>& frames) {
  return frames && !frames->isPlaying && frames->index == std::ssize(frames->objects) - 1;
}

// Plays only if the state differs, so it can be called without knowing how the gate or door
// stands.
static void SetOpen(const Ref<TYEClickObjectAnimation>& frames, bool open) {
  if (frames && frames->IsOpen() != open) frames->PlayAnimation();
}

// ---- Both

bool CarWithGates::FindRunway() {
  auto gate = SceneObject::Find("Gatefindthisplease");
  outside.gate = gate ? gate->GetComponent<Frames>() : nullptr;
  if (!Needs(inside.gate, "a gate") || !Needs(outside.gate, "a gate on the runway")) return false;
  // The other ways out hang below the gate's fourth and fifth children, as the first child of
  // each. Where one is absent, it is skipped.
  for (int way : {3, 4}) {
    if (gate->transform.ChildCount() <= way || gate->transform.Child(way).ChildCount() == 0) continue;
    outside.otherWays.push_back(gate->transform.Child(way).Child(0));
  }
  return true;
}

// Worked out from the parents each time, so it changes as soon as the car is hung into the other
// room. Until the runway's gate is found, the car counts as inside.
bool CarWithGates::IsOutside() const {
  return outside.gate && GetComponentAbove<TYRoom>() == outside.gate->GetComponentAbove<TYRoom>();
}

void CarWithGates::SetOff() {
  if (isDriving || !inside.gate || !outside.gate || !seat || seat->Count() == 0) return;
  isDriving = true;
  StartRoutine(Drive());
}

Routine CarWithGates::Drive() {
  // Both sides are fixed here, before the first wait, because IsOutside gives another answer once
  // ChangeRooms has run.
  const bool goesOut = !IsOutside();
  const Side &from = goesOut ? inside : outside, &to = goesOut ? outside : inside;
  for (auto& way : from.otherWays) Lock(way);
  for (auto& frames : {inside.gate, outside.gate, door}) Lock(frames);
  for (auto& passenger : seat->Toys()) Lock(passenger);
  floor.Carry(object);
  SetOpen(from.gate, true);
  SetOpen(door, false);
  if (motor) motor->Play();

  const float turn = goesOut ? -720 : 720;
  // Two full turns, backwards on the way home. They run beside the movement: the luggage car's 3.2
  // seconds span its 1.5 out, the 0.1 pause and 1.5 in.
  for (auto& wheel : *turning) StartRoutine(TurnBy(wheel, turn, pace.wheels, Ease::easeInSine));
  SetLocalPosition(from.parking);
  co_await MoveLocalTo(*this, from.edge, pace.out, Ease::easeInSine);
  co_await Seconds(0.1f);
  ChangeRooms(from, to);
  // With 0 nothing is left to do, as ChangeRooms has already put the car on its parking place.
  if (pace.in > 0) {
    SetLocalPosition(to.edge);
    co_await MoveLocalTo(*this, to.parking, pace.in, Ease::easeOutSine);
  }
  Park();
}

// That saves the game, with the car where it will be.
void CarWithGates::ChangeRooms(const Side& from, const Side& to) {
  auto& camera = *TYCameraManager::Instance();
  // Read before the car gets its new parent, since afterwards this would give the room it enters.
  auto left = GetComponentAbove<TYRoom>();
  transform.SetParent(to.gate->transform.Parent());
  SetLocalPosition(to.parking);
  HasMoved();

  auto way = from.wayOut.As<TYRoomNavigator>();
  // From here on only the view is concerned. If a return is taken, the car has changed rooms all
  // the same.
  if (!left || !Needs(way, "a way into the other room")) return;
  auto* room = TYGeneralGameManager::Instance()->ReturnReferencedRoom(way->goToRoom);
  if (!room) return;
  // Keeps OnBeforeSave from parking the car during the save made here, which would stop the drive
  // halfway.
  isChangingRooms = true;
  camera.TakeAlong(left->RoomTag, *room, camera.PlaceInRoom(*room, WorldPositionX()));
  isChangingRooms = false;
}

// Takes the physics collider of a toy, and for anything else the one on the same object. What has
// none is skipped. Each one switched off is noted, so that Park can switch it on again.
void CarWithGates::Lock(const Ref<Component>& thing) {
  auto toy = thing.As<TYDraggableObject>();
  auto collider = toy ? toy->Physics()->DraggableCollider() : thing ? thing->GetComponent<Collider>() : nullptr;
  if (!collider) return;
  SwitchOff(*collider);
  locked.push_back(collider);
}

void CarWithGates::Park() {
  // Here() goes by the present parent, so a drive cut short ends in whichever room the car hangs
  // just then.
  SetLocalPosition(Here().parking);
  if (motor) motor->Stop();
  floor.Open();
  // The list is emptied as it is read, so the next drive starts with none.
  for (auto& collider : std::exchange(locked, {})) {
    if (collider) SwitchOn(*collider);
  }
  for (auto& gate : {inside.gate, outside.gate}) SetOpen(gate, false);
  isDriving = false;
}

void CarWithGates::OnBeforeSave() {
  if (!isDriving || isChangingRooms) return;
  StopAllRoutines();
  Park();
}

// ---- TYCAirportCar

Routine TYCAirportCar::OnStarted() {
  // The gate found through the reference takes the place of the one set directly.
  if (auto gate = rGateInsideAnim.GetTarget<Frames>()) gateInsideAnim = gate;
  inside = {gateInsideAnim, insidePos, goOutsidePos, goToOutsideClickable};
  outside = {{}, outsidePos, goInsidePos, goToInsideClickable};
  for (auto& way : {rArrowToDisable1, rArrowToDisable2, rArrowToDisable3}) inside.otherWays.push_back(way.Target());
  door = doorInsideAnim;
  seat = driverSeat;
  turning = &wheels;
  // The search for the runway's gate goes by name, so it waits until the start is over.
  co_await EndOfStart();
  if (!FindRunway()) co_return;
  for (auto& gate : {inside.gate, outside.gate})
    gate->GetComponent<TYClickableObject>()->OnPointerDown.Add(*this, &TYCAirportCar::ClickedGate);
  door->GetComponent<TYClickableObject>()->OnPointerDown.Add(*this, &TYCAirportCar::ClickedCarDoor);
}

Routine TYCAirportCar::ClickedGate() {
  co_await Seconds(0.5f);
  if (door && door->index == 0) SetOff();
}

Routine TYCAirportCar::ClickedCarDoor() {
  co_await Seconds(0.5f);
  // Half a second is enough for the gate: at a tenth of a second a picture, index 4 is reached
  // after 0.4. The car's door may be open here, as the drive shuts it.
  if (door && door->index >= 2 && Here().gate && Here().gate->index >= 4) SetOff();
}

// ---- TYCAirportLuggageCar

Routine TYCAirportLuggageCar::OnStarted() {
  // A second car removes itself before it listens to anything.
  if (Instance && Instance != this) {
    Destroy(this);
    co_return;
  }
  Instance = *this;
  inside = {rGateDoorAnim.GetTarget<Frames>(), securityAPos, securityBPos, goToOutsideClickable};
  outside = {{}, runwayBPos, runwayAPos, goToInsideClickable};
  door = carDoorAnim;
  seat = carSeat;
  turning = &wheels;
  motor = &driveAC;
  co_await EndOfStart();
  if (!FindRunway()) co_return;
  // What FindRunway collected is dropped: this car locks the same two arrows whichever way it
  // goes.
  outside.otherWays.clear();
  for (auto& way : {rArrowToDisable2, rArrowToDisable3}) {
    if (!way.IsAssigned()) continue;
    for (auto* side : {&inside, &outside}) side->otherWays.push_back(way.Target()->transform);
  }
  HasMoved();
  if (auto click = rGateDoorClick.GetTarget<TYClickableObject>())
    click->OnPointerDown.Add(*this, &TYCAirportLuggageCar::CheckInsideGate);
  outside.gate->GetComponent<TYClickableObject>()->OnPointerDown.Add(*this, &TYCAirportLuggageCar::CheckOutsideGate);
  carDoorClick->OnPointerDown.Add(*this, &TYCAirportLuggageCar::CheckCarDoor);
}

Routine TYCAirportLuggageCar::CheckGate(Ref<Frames> tapped, Ref<Frames> other) {
  co_await NextFrame();  // it moves by itself
  if (!tapped) co_return;
  // After one frame the tapped gate tells which way it is going, and the other one follows.
  SetOpen(other, tapped->IsOpen());
  while (tapped && tapped->isPlaying) co_await NextFrame();
  SetOffIfReady(tapped);
}

Routine TYCAirportLuggageCar::CheckCarDoor() {
  co_await NextFrame();
  while (door && door->isPlaying) co_await NextFrame();
  // A tap on the door may come last, so the gate on the car's own side is checked here as well.
  SetOffIfReady(Here().gate);
}

void TYCAirportLuggageCar::SetOffIfReady(const Ref<Frames>& gate) {
  if (RestsOpen(gate) && door && door->index == 0) SetOff();
}

}
