/*
 * Tells the machines which car stands with them, and works the lift. While a car is held, and
 * again at its start and after its roll, HandOver compares its place with the table of spots and
 * passes on what has changed; a flag for each spot remembers whether that machine has the car. On
 * the lift, the two ends of the lever's animation raise or lower car and platform together. The
 * lever is what counts there: after a load, its state decides where both belong.
 */
#include "locations/garage/parking.h"

#include "core/listen_once.h"
#include "core/motions.h"
#include "core/touch/clickable.h"
#include "engine/animation/animator.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/garage/car.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// In the world. The car stands there between left and right, and between bottom and top.
struct TYCGarageParking::Spot {
  float left, right, bottom, top;
  Vector2 middle;
  RComponent TYCGarageParking::*machine;
  bool TYCGarageParking::*hasCar;

  bool Contains(Vector2 place) const { return place.x > left && place.x < right && place.y > bottom && place.y < top; }
};

// Pointers to members let one table serve all cars, each with its own machines and flags. Keep a
// middle inside its own bounds, as 321.03 is between 319.9 and 321.6: a car that has rolled there
// must count as standing there.
const TYCGarageParking::Spot TYCGarageParking::spots[4] = {
    {188.84f, 189, 1.05f, 1.37f, {188.92f, 1.2f}, &TYCGarageParking::picker1, &TYCGarageParking::right},
    {178.15f, 178.34f, 1.05f, 1.37f, {178.245f, 1.2f}, &TYCGarageParking::picker2, &TYCGarageParking::left},
    {319.9f, 321.6f, 0, 2, {321.03f, 0.55f}, &TYCGarageParking::pullUp, &TYCGarageParking::isOnLift},
    {454.6f, 456.8f, 0, 2, {455.7f, 1.2f}, &TYCGarageParking::carWash, &TYCGarageParking::isInWash}};

void TYCGarageParking::OnStarted() {
  car = GetComponent<TYCGarageCarTire>();
  if (!Needs(car, "its car")) return;
  if (auto* spot = NearestSpot()) SetWorldPosition(spot->middle);  // a save may have met it as it rolled there
  HandOver();
}

const TYCGarageParking::Spot* TYCGarageParking::NearestSpot() const {
  constexpr float reach = 1.5f;  // wider than any spot, or a machine would take a car that stands askew
  // The first match will do: the middles lie more than 10 apart, so no car is within reach of two.
  auto found = std::ranges::find_if(
      spots, [&](auto& spot) { return std::abs(WorldPositionX() - spot.middle.x) < reach && WorldPositionY() < 2; });
  return found == std::end(spots) || !car || car->IsLifted() ? nullptr : found;
}

// Ends a roll that is still under way, which would pull the car from the finger.
void TYCGarageParking::OnPointerDown(Sender, Vector2) { StopAllRoutines(); }

Routine TYCGarageParking::RollOntoSpot() {
  auto* spot = NearestSpot();
  if (spot) co_await MoveTo(object, spot->middle, 0.3f, Ease::easeOutQuad);
  // Needed without a spot as well: the machine that the car has left must hear of it.
  HandOver();
}

void TYCGarageParking::HandOver() {
  if (!car || car->IsLifted()) return;
  for (auto& spot : spots) {
    auto machine = (this->*spot.machine).GetTarget<ICarSpot>();
    bool& hasCar = this->*spot.hasCar;
    bool isThere = spot.Contains(WorldPosition());
    // Only a change is told. A machine that refuses leaves hasCar false, so the next HandOver asks
    // it again.
    if (!machine || isThere == hasCar) continue;
    if (isThere) {
      hasCar = machine->TakeCar(*car);
    } else {
      machine->LetCarGo(*car);
      hasCar = false;
    }
  }
  // Comes after the loop, which may just have given this car to the lift. With the lift empty, the
  // lever works only if this car is not inGarage.
  if (auto lift = pullUp.GetTarget<TYCGaragePullUpMachine>(); lift && !lift->car) lift->SetLever(!car->inGarage);
  if (isOnLift) MoveOutOfFullGarage();
}

void TYCGarageParking::MoveOutOfFullGarage() {
  if (!garage.IsAssigned() || !exterior) return;
  // A car below garage counts itself here, so one alone stays.
  if (garage.Target()->GetComponentsBelow<TYCGarageCarTire>(true).size() < 2) return;
  car->PutAt(*exterior, {101.5f, 0.73f});
}

// ---- The lift

Routine TYCGaragePullUpMachine::OnStarted() {
  lewer = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(lewer, "its lever")) co_return;
  lewer->onEndAnimReached.Add(*this, &TYCGaragePullUpMachine::Lewer_onEndAnimReached);
  lewer->onStartAnimReached.Add(*this, &TYCGaragePullUpMachine::Lewer_onStartAnimReached);
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCGaragePullUpMachine::HandleAfterLoad);
  co_await EndOfStart();
  DoAfterLoad();
}

// A save may have met platform and car half-way.
void TYCGaragePullUpMachine::DoAfterLoad() {
  if (!lewer || !machine) return;
  lewer->IsOpen() ? Lewer_onEndAnimReached() : Lewer_onStartAnimReached();
}

bool TYCGaragePullUpMachine::TakeCar(TYCGarageCarTire& newCar) {
  // Compared before car is overwritten. A raised platform comes down for a newcomer, but stays up
  // when the same car is told again.
  bool isNew = !(car == newCar);
  car = newCar;
  SetLever(true);
  if (isNew && lewer && lewer->IsOpen()) lewer->PlayAnimation();  // it comes down to the car
  return true;
}

void TYCGaragePullUpMachine::LetCarGo(TYCGarageCarTire& oldCar) {
  // A car that was replaced may leave later, and must not clear its successor.
  if (car == oldCar) car = nullptr;
}

void TYCGaragePullUpMachine::SetLever(bool works) {
  if (lewer) lewer->SetEnabled(works);
}

void TYCGaragePullUpMachine::OnPointerDown(Sender, Vector2) {
  if (place && lewer && !lewer->IsEnabled()) place->Play("missing");
}

void TYCGaragePullUpMachine::Lewer_onEndAnimReached() {
  if (car) car->Lift();
  MovePlatform(1.81f);
}

void TYCGaragePullUpMachine::Lewer_onStartAnimReached() {
  if (car) car->Unlift();
  MovePlatform(1.11f);
}

void TYCGaragePullUpMachine::MovePlatform(float height) {
  Tween::MoveTo(*machine, {.y = height, .time = 0.2f, .easetype = Ease::linear});
}

}
