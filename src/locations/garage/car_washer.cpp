/*
 * Runs a car through up to five steps, from the one that was tapped on to the last. SetButton
 * lights the step's lamp and sends its station off; HandleArrived then lifts the lid from the
 * start button, whose tap runs the station and shows the step's effect on the car. MoveNext goes
 * on from there, and currentModule and isReady decide which taps count. Wash and rinse also need
 * water, which a tap on the tank refills in one go.
 */
#include "locations/garage/car_washer.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "locations/garage/car.h"
#include "locations/garage/hazards.h"
#include "locations/garage/wash_stations.h"

namespace Tillory::Custom {

struct TYCGarageCarWasher::Step {
  Ref<TYClickableObject> TYCGarageCarWasher::*button;
  Ref<SceneObject> TYCGarageCarWasher::*light;
};

// The order has to match the numbers of Modules, as a place in this table is cast to a step and
// back.
const TYCGarageCarWasher::Step TYCGarageCarWasher::steps[5] = {
    {&TYCGarageCarWasher::wash, &TYCGarageCarWasher::washOn},
    {&TYCGarageCarWasher::soap, &TYCGarageCarWasher::soapOn},
    {&TYCGarageCarWasher::scrub, &TYCGarageCarWasher::scrubOn},
    {&TYCGarageCarWasher::rinse, &TYCGarageCarWasher::rinseOn},
    {&TYCGarageCarWasher::dryer, &TYCGarageCarWasher::dryerOn}};

void TYCGarageCarWasher::OnStarted() {
  for (auto& step : steps) (this->*step.button)->OnPointerDown.Add(*this, &TYCGarageCarWasher::Step_OnPointerDown);
  start->OnPointerDown.Add(*this, &TYCGarageCarWasher::Start_OnPointerDown);
  currentModule = Modules::none;  // a save may have met it at work
  SetButton();
  startButtonOff->SetActive(true);
  // Blink switches this picture, not the object, and may have left it off.
  startButtonOff->GetComponent<SpriteRenderer>()->SetEnabled(true);
}

// ---- The car

bool TYCGarageCarWasher::TakeCar(TYCGarageCarTire& car) {
  // A car that has left the wash but was never let go gives way to the new one.
  if (auto other = Car(); other && other != car && other->inCarWash) return false;
  auto effect = [&](int child) {
    return child < car.transform.ChildCount()
               ? car.transform.Child(child).GetComponent<Extensions::TYEInstantiateParticleSystem>()
               : nullptr;
  };
  wet = effect(4);
  spark = effect(5);
  bubble = effect(6);
  return true;
}

void TYCGarageCarWasher::LetCarGo(TYCGarageCarTire& car) {
  if (Car() == car) wet = spark = bubble = nullptr;
}

Ref<TYCGarageCarTire> TYCGarageCarWasher::Car() const {
  // The car is known only by its wet effect, so one without it counts as no car.
  return wet ? wet->GetComponentAbove<TYCGarageCarTire>() : nullptr;
}

// ---- Its steps

void TYCGarageCarWasher::Step_OnPointerDown(Sender sender, Vector2) {
  if (currentModule != Modules::none) return;
  if (!wet) return AskForCar();
  TYClickableObject& pressed = sender;
  // This finds one each time, since only the five buttons of the table call it.
  auto chosen = std::ranges::find_if(steps, [&](auto& step) { return this->*step.button == pressed; });
  currentModule = static_cast<Modules>(chosen - steps);
  SetButton();
}

void TYCGarageCarWasher::AskForCar() {
  if (place) place->Play("missing");
}

void TYCGarageCarWasher::MoveNext() {
  if (currentModule == Modules::none) return;
  // From Scrub it goes on to Rinse and Dryer, and none has to be the number after that for the
  // round to end.
  currentModule = static_cast<Modules>(static_cast<int>(currentModule) + 1);
  SetButton();
}

void TYCGarageCarWasher::SetButton() {
  for (int i = 0; i < std::ssize(steps); ++i) {
    if (auto& light = this->*steps[i].light) light->SetActive(i == static_cast<int>(currentModule));
  }
  ShowThing(dummyClick, false);
  isReady = false;
  if (currentModule == Modules::none) return;
  auto station = Station();
  // A step without a station is skipped; MoveNext calls back here for the next one.
  if (!Needs(station, "the station of a step")) return MoveNext();
  station->MoveToPosition();
  if (LacksWater()) StartRoutine(Blink());
}

Ref<CarWashStation> TYCGarageCarWasher::Station() const {
  switch (currentModule) {
    case Modules::Wash:
    case Modules::Rinse:
      return washerScript;
    case Modules::Soap:
      return soapModu.GetTarget<CarWashStation>();
    case Modules::Scrub:
      return scrubScript;
    case Modules::Dryer:
      return dryerScript;
    case Modules::none:
      break;
  }
  return nullptr;
}

bool TYCGarageCarWasher::LacksWater() const {
  return (currentModule == Modules::Wash || currentModule == Modules::Rinse) && !waterCtrl->WaterLvl();
}

Routine TYCGarageCarWasher::Blink() {
  auto lid = startButtonOff->GetComponent<SpriteRenderer>();
  for (bool isShown = false; LacksWater(); isShown = !isShown) {
    lid->SetEnabled(isShown);
    co_await Seconds(0.5f);
  }
  // Water has come, or the step is over: the picture is put back, and whether the lid shows is
  // left to its object.
  lid->SetEnabled(true);
}

void TYCGarageCarWasher::HandleArrived() {
  isReady = true;
  startButtonOff->SetActive(LacksWater());
}

void TYCGarageCarWasher::HandleRefilled() {
  // While the station is still on its way the lid stays; HandleArrived looks at the water itself.
  if (isReady) startButtonOff->SetActive(false);
}

void TYCGarageCarWasher::Start_OnPointerDown() {
  if (!wet) return AskForCar();
  if (!isReady || LacksWater() || TYCameraManager::Instance()->GetNumberOfInputs() > 1) return;
  auto station = Station();
  if (!station) return;
  // Cleared before the station runs, so further taps do nothing until the next arrival.
  isReady = false;
  startButtonOff->SetActive(true);
  ShowThing(dummyClick, true);
  station->Run();
  switch (currentModule) {
    case Modules::Wash:
    case Modules::Rinse:
      waterCtrl->LowerWaterLvl();
      ShowOnCar(wet);
      WashMudOff();
      break;
    case Modules::Soap:
      ShowOnCar(bubble);
      break;
    case Modules::Scrub:
      // Shows no effect of its own, so the bubbles of the soap may stay.
      WashMudOff();
      break;
    case Modules::Dryer:
      ShowOnCar(spark);
      break;
    case Modules::none:
      break;
  }
}

void TYCGarageCarWasher::ShowOnCar(const Effect& shown) {
  for (auto& effect : {wet, spark, bubble}) {
    if (effect && effect != shown) effect->Stop();
  }
  // LetCarGo only clears the members; the routine holds its own reference and can still stop the
  // effect.
  if (shown) StartRoutine(ShowFor30Seconds(shown));
}

// It goes on when the car drives away.
Routine TYCGarageCarWasher::ShowFor30Seconds(Effect effect) {
  co_await Seconds(1);
  if (effect) effect->Play();
  co_await Seconds(30);
  if (effect) effect->Stop();
}

void TYCGarageCarWasher::WashMudOff() {
  auto car = Car();
  if (!car || !car->carMud) return;
  car->carMud->mudy = 0;
  car->carMud->SlowUpdateMud();
}

// ---- Its tank

void TYCGarageWaterTankCtrl::OnStarted() {
  RestsHere(valve->transform);
  SetLevel(full);
  clickable->OnPointerDown.Add(*this, &TYCGarageWaterTankCtrl::Clickable_OnPointerDown);
}

void TYCGarageWaterTankCtrl::Clickable_OnPointerDown() {
  if (lvl == full) return;
  StartRoutine(TurnBy(valve, 360, 2));
  // Full at once, while the valve still turns for two seconds.
  SetLevel(full);
  washerController->HandleRefilled();
}

void TYCGarageWaterTankCtrl::SetLevel(int level) {
  lvl = level;
  // One picture at a time: level 2 shows wLvls[2] and hides the rest.
  for (int i = 0; i < std::ssize(wLvls); ++i) {
    if (wLvls[i]) wLvls[i]->SetActive(i == lvl);
  }
}

}
