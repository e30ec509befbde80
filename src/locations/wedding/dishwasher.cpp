/*
 * Washes dishes by following the door and the rack. The animation's end events say when the door
 * is open or shut, and shutting it calls Begin of the dial machine, which reports its steps
 * through Show. The socket's events turn away or empty a dish before it is taken, and switch its
 * stacking off and on.
 */
#include "locations/wedding/dishwasher.h"

#include "core/lower_case.h"
#include "core/optional_parts.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/food/bowls.h"
#include "extensions/food/food_item.h"
#include "extensions/food/plate.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Custom {

// The base start comes last, when the handlers are in place. Without a door animation it is not
// reached.
void TYCDishWasher::OnStarted() {
  doorAnimation = GetComponent<Extensions::TYEObjectAnimation>();
  if (!Needs(doorAnimation, "its frames")) return;
  doorAnimation->onEndAnimReached.Add(*this, &TYCDishWasher::HandleOpened);
  doorAnimation->onStartAnimReached.Add(*this, &TYCDishWasher::HandleClosed);
  socket->OnBeforeReceivedObject.Add(*this, &TYCDishWasher::HandleBeforeReceive);
  socket->OnRemovedObject.Add(*this, &TYCDishWasher::HandleRemoved);
  DialMachine::OnStarted();
}

// ---- The door

bool TYCDishWasher::IsOpen() const { return doorAnimation && doorAnimation->IsOpen(); }

void TYCDishWasher::OnPointerUp(Sender, Vector2) {
  if (doorAnimation && IsWithinReach(object)) doorAnimation->PlayTheAnimation();  // it may have locked under the finger
}

void TYCDishWasher::HandleClosed() {
  isOpen = false;
  Begin();
}

// ---- The rack

void TYCDishWasher::HandleBeforeReceive(TYSocket& rack, TYDraggableObject& dish) {
  // A dish that carries a pile is refused like one with a wrong name, and before its food is
  // touched.
  auto pile = dish.GetComponent<Extensions::TYEStackable>();
  if (!HasWord(dish.object.name, allowedNames) || (pile && !pile->stack.empty()))
    return rack.RemoveOnBeforeRecieveObject(dish);

  // Only plates keep their food.
  for (auto& hollow : dish.GetComponentsBelow<TYSocket>()) {
    if (hollow->GetComponent<Extensions::TYEPlate>()) continue;
    for (auto& toy : hollow->Toys()) {
      if (toy->GetComponent<Extensions::TYEFoodItem>()) hollow->Discard(toy);
    }
  }
  // Nothing is to be stacked on a dish in the rack. HandleRemoved undoes this.
  if (auto stackable = dish.GetComponentBelow<Extensions::TYEStackable>(true)) stackable->SetEnabled(false);
}

void TYCDishWasher::HandleRemoved(TYSocket&, TYDraggableObject& dish) {
  if (auto stackable = dish.GetComponentBelow<Extensions::TYEStackable>(true)) stackable->SetEnabled(true);
}

// ---- The wash

void TYCDishWasher::Show(int step) {
  // The old state is kept so that lights and bubbles change only between idle and running. From
  // one working step to the next, only the dial turns and perhaps the dishes are cleaned.
  bool wasRunning = std::exchange(isRunning, step != idle);
  TurnDial(*timerSR, timerSprites, step);
  if (step == 2) CleanDishes();
  if (isRunning == wasRunning) return;
  onLight->SetActive(isRunning);
  offLight->SetActive(!isRunning);
  if (step == 0) PlaySound(beepSound);  // and not when it goes on after a save
  PlayOrStop(bubbleParticles, isRunning);
}

Routine TYCDishWasher::Work() {
  co_await DialMachine::Work();
  for (int beep = 0; beep < 3; ++beep) {
    PlaySound(beepSound);
    co_await Seconds(0.5f);
  }
}

void TYCDishWasher::CleanDishes() {
  for (auto& dish : socket->Toys()) {
    if (auto bowl = dish->GetComponent<Extensions::TYEBowl>()) bowl->RemoveAll();
    auto liquid = dish->GetComponent<Extensions::TYELiquidItem>();
    if (liquid && !liquid->IsEmpty()) liquid->Pour(liquid->scale);
    auto plate = dish->GetComponentBelow<Extensions::TYEPlate>(true);
    if (!plate) continue;
    plate->RemoveSoup();
    for (auto& food : plate->PlateSocket()->Toys()) food->DestroyMe();
  }
}

// A tap uses the same call to open and to shut, so a door already open must be left alone.
void TYCDishWasher::Finish() {
  if (IsOpen()) return;
  doorAnimation->PlayTheAnimation();
  if (sparkleParticles && IsLoaded()) sparkleParticles->Play();
}

void TYCDishWasher::OnBeforeSave() {
  // Finish would use the missing door, as IsOpen is false without one.
  if (!doorAnimation) return;
  CleanDishes();
  End();
  Finish();
}

}
