/*
 * Tows broken cars to the garage lift, and calls cars for repair to the road and sends them off.
 * For a tow, a tap starts a chain of timed moves in which truck and car travel side by side, wait
 * for the garage to empty and part at the lift; then the front of the list of broken cars is next.
 * For a call, one press brings the first free car or sends off the one that stands there, and a
 * grip on a moving car breaks off its drive. Before a save both end or undo a running drive, since
 * its routine is stopped.
 */
#include "locations/garage/tow_truck.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rooms/glide.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "locations/garage/car.h"
#include "locations/garage/parking.h"
#include "locations/garage/stickers.h"
#include "locations/garage/wheels.h"

namespace Tillory::Custom {

// Places on the road, in the world.
static constexpr float truckParked = 120.83f, truckAtGate = 103.9f, carAtGate = 101.81f, roadEnd = 108;
static constexpr Vector2 onLift{321.03f, 0.55f}, onHook{0.6f, 1}, parked{56, -6}, arrival{73, 0.8f};
static constexpr float standsAt = 94.36f, leavesTo = 122;

// ---- The telephone

void TYCGarageCallTruck::OnStarted() { SetWaiting(buttonOn); }

bool TYCGarageCallTruck::HasToFetch(const SceneObject& brokenCar) const {
  return std::ranges::any_of(cars, [&](auto& each) { return each == brokenCar; });
}

// Whoever calls this sets car first. A car that is already in the list isn't entered twice; for
// such a one only the blinking starts anew.
void TYCGarageCallTruck::ActivateButton() {
  if (car && !HasToFetch(*car)) cars.push_back(car);
  SetWaiting(true);
}

// Idle, it is out of reach.
void TYCGarageCallTruck::SetWaiting(bool isWaiting) {
  buttonOn = isWaiting;
  if (auto box = GetComponent<BoxCollider>()) box->SetOffset({0, isWaiting ? 0.5f : 5000.f});
  // The old blinking has to end first, or two routines would switch the lamp against each other.
  StopRoutine(blinking);
  if (!blibker) return;
  blibker->SetActive(false);
  if (isWaiting) blinking = StartRoutine(ButtonActive());
}

Routine TYCGarageCallTruck::ButtonActive() {
  while (buttonOn && blibker) {
    blibker->SetActive(true);
    co_await Seconds(1);
    ShowThing(blibker, false);
    co_await Seconds(1);
  }
}

// buttonOn can come on again in the middle of a tow, when another car breaks down, so isUnderway
// has to bar a second tow by itself.
void TYCGarageCallTruck::OnPointerDown(Sender, Vector2) {
  if (!buttonOn || isUnderway || !Needs(truck, "the truck") || !Needs(car, "the car")) return;
  SetWaiting(false);
  towing = StartRoutine(Tow());
}

// ---- The truck

static void SetCrane(const Ref<SceneObject>& truck, bool isUp) {
  auto crane = truck ? truck->GetComponent<TYCGarageTowTruck>() : nullptr;
  if (crane) isUp ? crane->CraneUp() : crane->CraneDown();
}

void TYCGarageTowTruck::Show(bool isUp) {
  ShowThing(craneUp, isUp);
  ShowThing(craneDown, !isUp);
}

Routine TYCGarageCallTruck::Tow() {
  constexpr float distance = 2.68f;
  isUnderway = true;
  // A copy, because car may name another one before this tow is over.
  towed = car;
  place = towed->transform.Position();
  truck->transform.SetPosition({truckParked, place.y, truck->transform.Position().z});
  // The truck is sorted by the height at which the car stands on the road, one step above the
  // order for that height.
  TYUtilities::QuickSort(truck->GetComponent<SortingGroup>(), TYUtilities::GetOrderByY(place.y) + 1);
  motor.KeepPlaying();
  co_await MoveTo(truck, {place.x + distance, place.y}, 2);
  motor.Stop();
  SetCrane(truck, false);
  co_await Seconds(1);
  SetCrane(truck, true);
  co_await StartRoutine(LiftCar(true));
  motor.KeepPlaying();
  // Truck and car move in separate routines, so their times and their gap must agree. On the hook
  // the gap is 2.68 - 0.6 = 2.08, at the gate 103.9 - 101.81 = 2.09, and both take 1.5 seconds.
  StartRoutine(GlideAlong(*towed, truckAtGate, 1.5f));
  StartRoutine(MoveTo(towed, Vector2{carAtGate, place.y + onHook.y}, 1.5f));
  co_await MoveTo(truck, {truckAtGate, place.y}, 1.5f);
  motor.Stop();
  // LiftCar(false) lowers the car to place, which must therefore move to the gate first. At 101.81
  // - 0.6 = 101.21 the car swings back by as much as the hook had drawn it forward.
  place.x = carAtGate - onHook.x;
  SetCrane(truck, false);
  co_await StartRoutine(LiftCar(false));
  co_await StartRoutine(Wait());
  Deliver();
  motor.KeepPlaying();
  co_await MoveTo(truck, {truckParked, place.y}, 1);
  ParkTruck();
}

Routine TYCGarageCallTruck::LiftCar(bool isUp) {
  PlaySound(winding);
  StartRoutine(TurnTo(towed, isUp ? 20.f : 0.f, 0.6f));
  co_await MoveTo(towed, isUp ? place + onHook : place, 0.6f);
  co_await Seconds(0.4f);
}

// Until nothing stands in the garage.
Routine TYCGarageCallTruck::Wait() {
  while (garage.IsAssigned() && garage.Target()->GetComponentBelow<TYCGarageCarTire>(true)) co_await NextFrame();
}

// towed is emptied at once, so a save while the truck drives home no longer puts the delivered car
// back on the road.
void TYCGarageCallTruck::Deliver() {
  auto delivered = std::exchange(towed, nullptr);
  auto tire = delivered ? delivered->GetComponent<TYCGarageCarTire>() : nullptr;
  if (!tire || !Needs(garage, "the garage")) return;
  tire->PutAt(garage.Target()->transform, onLift);
  auto lever = lewer.IsAssigned() ? lewer.Target()->GetComponent<TYCGaragePullUpMachine>() : nullptr;
  if (Needs(lever, "the lift's lever")) lever->TakeCar(*tire);
  SetCrane(truck, true);
  std::erase(cars, delivered);
  car = cars.empty() ? nullptr : cars.front();
  if (car) SetWaiting(true);
}

// Ends a finished tow as well as one that was broken off anywhere, so it sets the motor, crane and
// position outright.
void TYCGarageCallTruck::ParkTruck() {
  isUnderway = false;
  motor.Stop();
  SetCrane(truck, true);
  if (truck) truck->transform.SetPosition({truckParked, place.y, truck->transform.Position().z});
}

// A car that hangs on the hook stands on the road again, and the truck has yet to come.
void TYCGarageCallTruck::OnBeforeSave() {
  if (!isUnderway) return;
  StopAllRoutines();
  ParkTruck();
  if (auto dropped = std::exchange(towed, nullptr)) {
    dropped->transform.SetLocalAngle(0);
    // The car stays as far along as it had come, but not beyond 108: one at 110 is set down at
    // 108. place.x won't do here, since it may already mean the gate.
    float x = std::min(dropped->transform.Position().x, roadEnd);
    dropped->transform.SetPosition({x, place.y, dropped->transform.Position().z});
    car = dropped;
  }
  SetWaiting(!cars.empty());
}

// ---- The bell

void TYCGarageCallCar::OnStarted() {
  for (auto& each : cars) {
    auto clickable = each.IsAssigned() ? each.Target()->GetComponent<TYClickableObject>() : nullptr;
    if (!clickable) continue;
    clickable->OnPointerDown.Add(*this, &TYCGarageCallCar::HandleGrip);
    clickable->OnPointerUp.Add(*this, &TYCGarageCallCar::TYCGarageCallCar_OnPointerUp);
  }
}

// Gives null for a number outside the list and for an unassigned entry, so an outdated carNum
// merely counts as no free car.
Ref<TYCGarageCarTire> TYCGarageCallCar::Car(int number) const {
  if (number < 0 || number >= std::ssize(cars) || !cars[static_cast<size_t>(number)].IsAssigned()) return nullptr;
  return cars[static_cast<size_t>(number)].Target()->GetComponent<TYCGarageCarTire>();
}

bool TYCGarageCallCar::IsFree(int number) const {
  auto car = Car(number);
  return car && car->IsFree();
}

// In the paint shop nobody who rings would see it drive off.
bool TYCGarageCallCar::StandsOnRoad(int number) const {
  // A car that is still arriving counts too: it drives from 73 to 94.36, all of it between 60 and
  // 112.
  constexpr float roadStart = 60, roadStop = 112;
  auto car = Car(number);
  return car && car->WorldPositionX() > roadStart && car->WorldPositionX() < roadStop;
}

void TYCGarageCallCar::OnPointerDown(Sender, Vector2) {
  // The leaving car has to be parked first, or StopAllRoutines below would strand it on its way.
  if (leavingCar) return;
  ShowThing(redButton, false);
  if (carIsUp && IsFree(carNum) && StandsOnRoad(carNum)) {
    StopAllRoutines();
    StartRoutine(Leave(Car(carNum)));
    return;
  }
  carIsUp = false;
  // The first free car in the list's order wins. carIsUp and carNum are set before it drives, so
  // the next press already refers to it.
  for (int i = 0; i < std::ssize(cars); ++i) {
    if (!IsFree(i)) continue;
    carNum = i;
    carIsUp = true;
    StopAllRoutines();
    StartRoutine(Arrive(Car(i)));
    return;
  }
  ShowThing(redButton, true);
}

Routine TYCGarageCallCar::Arrive(Ref<TYCGarageCarTire> car) {
  moving = car;
  PlaySound(arriving);
  car->PutAt(*car->Road(), arrival);
  car->SetCarForRepair();
  co_await MoveTo(car, {standsAt, arrival.y}, 1);
  moving = nullptr;
}

Routine TYCGarageCallCar::Leave(Ref<TYCGarageCarTire> car) {
  moving = leavingCar = car;
  PlaySound(leaving);
  car->SetScale({-1, 1});
  co_await MoveTo(car, {leavesTo, car->WorldPositionY()}, 1.2f);
  if (car) Park(*car);
}

// Nobody may ever call that car again. People wait in the drawer.
static void Unload(TYCGarageCarTire& car) {
  for (auto& toy : car.GetComponentsBelow<TYDraggableObject>()) {
    // Wheels and stickers stay on the car. A toy that sits in another toy is passed over below, as
    // it goes where its holder goes.
    if (!toy || toy->GetComponent<TYCGarageCarWheel>() || toy->GetComponent<TYCGarageSticker>()) continue;
    auto around = toy->transform.Parent();
    if (!around || around->GetComponentAbove<TYDraggableObject>() || toy->GetComponent<IPerson>()) continue;
    if (auto place = toy->HoldingSocket()) place->Remove(toy);
    toy->ResetToInitialPosition(true);
  }
}

void TYCGarageCallCar::Park(TYCGarageCarTire& car) {
  Unload(car);
  // This height of -6 is what TYCGarageCallCar_OnPointerUp tests for when a finger lifts after the
  // car was parked.
  car.SetWorldPosition(parked);
  carIsUp = false;
  moving = leavingCar = nullptr;
}

// Who takes hold of a car on its way has it.
void TYCGarageCallCar::HandleGrip(TYClickableObject& clickable, Vector2) {
  if (!moving || clickable.GetComponent<TYCGarageCarTire>() != moving) return;
  StopAllRoutines();
  moving = leavingCar = nullptr;
}

void TYCGarageCallCar::TYCGarageCallCar_OnPointerUp(TYClickableObject& clickable, Vector2) {
  auto car = clickable.GetComponent<TYCGarageCarTire>();
  if (!car || car->inCarWash || car->inGarage) return;
  if (car->WorldPositionY() < 0) return;  // it was sent away under the finger
  ShowThing(redButton, false);
  carIsUp = true;
  // A car let go outside the wash and the garage counts as the called one, so the next press can
  // send it off. The third entry, for example, makes carNum 2.
  for (int i = 0; i < std::ssize(cars); ++i) {
    if (Car(i) == car) carNum = i;
  }
}

void TYCGarageCallCar::OnBeforeSave() {
  if (!moving) return;
  StopAllRoutines();
  // A leaving car is parked at once, and Park clears both references. An arriving one jumps to the
  // end of its drive instead.
  if (leavingCar) return Park(*leavingCar);
  moving->SetWorldPosition({standsAt, arrival.y});
  moving = nullptr;
}

}
