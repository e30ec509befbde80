#include "locations/airport/runway_vehicles.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportConveyorCar

void TYCAirportConveyorCar::OnStarted() {
  socket->OnReceivedObject.Add(*this, &TYCAirportConveyorCar::SocketReceive);
  arrowL->OnPointerDown.Add(*this, &TYCAirportConveyorCar::PressedLeft);
  arrowR->OnPointerDown.Add(*this, &TYCAirportConveyorCar::PressedRight);
  Run(0);
}

void TYCAirportConveyorCar::Run(int direction) {
  holdingL = direction < 0;
  holdingR = direction > 0;
  arrowLightL->SetActive(holdingL);
  arrowLightR->SetActive(holdingR);
  if (holdingR) untilNext = Random::Range(0.5f, 1.5f);
  if (direction)
    ac.KeepPlaying();
  else
    ac.Stop();
}

void TYCAirportConveyorCar::OnFrame() {
  auto pool = rpoolSocket.GetTarget<TYSocket>();
  if ((!holdingL && !holdingR) || !pool || !pool->object.IsActive()) return;
  if (holdingR && (untilNext -= Clock::FrameSeconds()) <= 0 && pool->FirstToy()) SpawnLuggage(*pool);

  Vector3 step = (holdingR ? goRight : goLeft) * (7.5f * Clock::FrameSeconds());
  Ref<TYDraggableObject> atEnd;
  for (auto& luggage : socket->Toys()) {
    Vector3 place = luggage->transform.Position();
    float height = transform.ToLocal(place).y;
    if (holdingR ? height < minPosY : height > maxPosY)
      atEnd = luggage;
    else
      luggage->transform.SetPosition(place + luggage->transform.Rotation() * step);
  }
  if (atEnd && holdingR) {
    static constexpr float aside[] = {0, 1.3f, -1.3f};  // none covers the one before
    atEnd->SetWorldPosition(atEnd->WorldPosition() + Vector2(aside[delivered++ % std::size(aside)], 0));
    socket->Discard(atEnd);
  } else if (atEnd) {
    ReturnLuggageInPool(atEnd);
  }
}

void TYCAirportConveyorCar::SpawnLuggage(TYSocket& pool) {
  untilNext = Random::Range(0.5f, 1.5f);
  auto luggage = pool.FirstToy();
  pool.Remove(luggage);
  if (socket->Receive(luggage))
    luggage->SetWorldPosition(transform.ToWorld(spawnHere));
  else
    pool.Receive(luggage, {.playSound = false});
}

void TYCAirportConveyorCar::ReturnLuggageInPool(const Ref<TYDraggableObject>& luggage) {
  auto pool = rpoolSocket.GetTarget<TYSocket>();
  if (!pool) return;
  socket->Remove(luggage);
  if (luggage && !pool->Receive(luggage, {.playSound = false})) luggage->BeginDrop();
}

void TYCAirportConveyorCar::SocketReceive(TYSocket&, TYDraggableObject& luggage) {
  luggage.transform.SetEulerAngles(rotation);
}

void TYCAirportConveyorCar::Rest() {
  Run(0);
  for (auto& luggage : socket->Toys()) ReturnLuggageInPool(luggage);
}

void TYCAirportConveyorCar::OnBeforeSave() {
  for (auto& luggage : socket->Toys()) ReturnLuggageInPool(luggage);
}

// ---- TYCAirportFuelTruck

void TYCAirportFuelTruck::OnStarted() {
  lever->OnPointerDown.Add(*this, &TYCAirportFuelTruck::PulledLever);
  ResetGauge();
}

void TYCAirportFuelTruck::PulledLever() {
  hoseSound.Play();
  SwitchOff(*coll);
  if (std::exchange(goOut, !goOut)) {
    ++timesFilled;
    animator->SetTrigger("Play");
    animator->ResetTrigger("PlayReversed");
    StartRoutine(GoOut());
  } else {
    pumpingSound.Stop();
    animator->SetTrigger("PlayReversed");
    StopAllRoutines();
    StartRoutine(GoIn());
  }
}

Routine TYCAirportFuelTruck::GoOut() {
  co_await Seconds(1.5f);
  hoseSound.Stop();
  SwitchOn(*coll);
  if (timesFilled <= 1) co_await DepleteFuel();
}

Routine TYCAirportFuelTruck::GoIn() {
  co_await Seconds(1.25f);
  hoseSound.Stop();
  co_await Seconds(0.35f);
  SwitchOn(*coll);
}

Routine TYCAirportFuelTruck::DepleteFuel() {
  pumpingSound.Play();
  for (size_t lamp = 0; lamp < fuelGaugeSmall.size(); ++lamp) {
    co_await Seconds(1);
    depleteSound.Play();
    if (fuelGaugeSmall[lamp]) fuelGaugeSmall[lamp]->SetActive(false);
    if (lamp == 1) ShowBig(1);
    if (lamp == 4) {
      emptySound.Play();
      ShowBig(2);
    }
  }
  pumpingSound.Stop();
}

void TYCAirportFuelTruck::ShowBig(size_t picture) {
  if (picture < fuelGaugeSprites.size()) fuelGaugeBig->sprite = fuelGaugeSprites[picture];
}

void TYCAirportFuelTruck::ResetGauge() {
  timesFilled = 0;
  for (auto& lamp : fuelGaugeSmall) {
    ShowThing(lamp, true);
  }
  ShowBig(0);
}

void TYCAirportFuelTruck::HoseGoIn() {
  if (!goOut) return lever->SimulatePointerDown(coll->transform.Position());
  StopAllRoutines();  // it may be on its way in
  StartRoutine(GoIn());
}

// ---- TYCAirportCarChanger

void TYCAirportCarChanger::OnStarted() {
  carScreen1->SetActive(true);
  carScreen2->SetActive(false);
  leftArrow->OnPointerDown.Add(*this, &TYCAirportCarChanger::ClickedLeftArrow);
  rightArrow->OnPointerDown.Add(*this, &TYCAirportCarChanger::ClickedRightArrow);
  greenButton->OnPointerDown.Add(*this, &TYCAirportCarChanger::ClickedGreenButton);
  Vector2 atPlane = transform.ToWorld(carGoToHere);
  for (int index : {1, 2}) {
    auto car = Car(index).Target();
    if (car && Distance(Vector2(car->transform.Position()), atPlane) < 1) currentCarIndex = index;
  }
  for (int index : {1, 2}) Put(index, index == currentCarIndex);
  OpenPlane(currentCarIndex == 1);
}

void TYCAirportCarChanger::ChangeCar() {
  currentScreenIndex = 3 - currentScreenIndex;
  carScreen1->SetActive(currentScreenIndex == 1);
  carScreen2->SetActive(currentScreenIndex == 2);
}

void TYCAirportCarChanger::ClickedGreenButton() {
  if (isDriving) return;
  isDriving = true;
  LockButton(true);
  int leaving = currentCarIndex;
  currentCarIndex = currentScreenIndex == leaving ? 0 : currentScreenIndex;
  ac.Play();
  StartRoutine(Change(leaving, currentCarIndex));
}

Routine TYCAirportCarChanger::Change(int leaving, int coming) {
  if (leaving) co_await CarLeave(leaving);
  if (coming) co_await CarCome(coming);
  isDriving = false;
  LockButton(false);
}

Routine TYCAirportCarChanger::CarLeave(int index) {
  ClearCar(index);
  if (index == 2) co_await Seconds(1);  // the hose is on its way in
  StartRoutine(Drive(index, false));
  co_await Seconds(2.1f);
  if (index == 1) {
    OpenPlane(false);
    PlaySound(conveyorCarConnectToPlaneSound);
  }
  co_await Seconds(1);
  ClearCar(index);  // a child may have been quick
}

// So that it drives off without luggage, and without its hose in the plane.
void TYCAirportCarChanger::ClearCar(int index) {
  if (auto truck = rFuelTruckScript.GetTarget<TYCAirportFuelTruck>(); truck && index == 2) truck->HoseGoIn();
  if (auto car = rConveyorCarScript.GetTarget<TYCAirportConveyorCar>(); car && index == 1) car->Rest();
}

Routine TYCAirportCarChanger::CarCome(int index) {
  if (auto truck = rFuelTruckScript.GetTarget<TYCAirportFuelTruck>(); truck && index == 2) {
    truck->ResetGauge();
    SwitchOffFor(*truck->coll, 3);
  }
  StartRoutine(Drive(index, true));
  co_await Seconds(2.3f);
  if (index == 1) OpenPlane(true);
  co_await Seconds(0.2f);
  if (index == 1) PlaySound(conveyorCarConnectToPlaneSound);
  co_await Seconds(0.6f);
}

Routine TYCAirportCarChanger::Drive(int index, bool arriving) {
  auto car = Car(index).Target();
  if (!car) co_return;
  if (auto motor = ac.Controller(); motor && audioTarget) {
    audioTarget->SetParent(&car->transform);
    audioTarget->SetLocalPosition({-2 * car->transform.LocalScale().x, 0, 0});
    motor->SetParent(audioTarget);
  }
  RotateWheels(index, arriving);
  Vector2 goal = transform.ToWorld(arriving ? carGoToHere : carGoToThere);
  Ease ease = arriving ? Ease::easeOutSine : Ease::easeInSine;
  if (auto companion = Companion(index).Target()) StartRoutine(MoveTo(companion, goal, 3, ease));
  if (!co_await MoveTo(car, goal, 3, ease)) co_return;
  if (arriving) PlaySound(carStopSound);
  if (arriving || !currentCarIndex) ac.Stop();  // or else the next one comes
}

void TYCAirportCarChanger::RotateWheels(int index, bool arriving) {
  auto& car = Car(index).Target()->transform;
  Vector3 turns = arriving == (index == 2) ? rotateVector : -rotateVector;
  for (int wheel = 0; wheel < std::min(2, car.ChildCount()); ++wheel)
    Tween::RotateBy(car.Child(wheel).object, {.value = turns, .time = 3, .easetype = Ease::easeInOutSine});
}

void TYCAirportCarChanger::Put(int index, bool isAtPlane) {
  Vector2 place = transform.ToWorld(isAtPlane ? carGoToHere : carGoToThere);
  for (auto& thing : {Car(index).Target(), Companion(index).Target()}) {
    if (thing) thing->transform.SetPosition({place, thing->transform.Position().z});
  }
}

void TYCAirportCarChanger::OpenPlane(bool isOpen) {
  if (auto inside = rAirplaneInside.Target()) inside->SetActive(isOpen);
}

void TYCAirportCarChanger::LockButton(bool isLocked) {
  SwitchOnOrOff(greenButton->GetComponent<BoxCollider>(), !isLocked);
}

void TYCAirportCarChanger::OnBeforeSave() {
  if (!isDriving) return;
  StopAllRoutines();
  ac.Stop();
  for (int index : {1, 2}) {
    Put(index, index == currentCarIndex);
    if (index != currentCarIndex) ClearCar(index);
  }
  OpenPlane(currentCarIndex == 1);
  isDriving = false;
  LockButton(false);
}

}
