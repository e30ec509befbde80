/*
 * Runs a food machine as a cycle of lamp routines: Ready blinks until a button starts Spawn, Spawn
 * hands over to Done, and Done goes back to Ready once the tray is out. The handle in state holds
 * the routine of the moment. A dish button does the choosing: its press checks door, tray and
 * plate, clears old food from the plate and calls StartSpawn. After the red blinks Spawn calls
 * back into that button's SpawnFood, which serves the dishes collected at the press.
 */
#include "locations/preschool/food_machine.h"

#include "core/sockets/coming_and_going.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom {

// ---- The door

void TYCPreschoolFoodMachineState::OnStarted() {
  HearComingAndGoing(*dishSocket, *this, &TYCPreschoolFoodMachineState::HandleTray,
                     &TYCPreschoolFoodMachineState::HandleNoTray);
  StartReady();
}

// Not for one that was only tapped, or that was there before a restart.
void TYCPreschoolFoodMachineState::HandleTray() {
  // A tray that returns 0.3 seconds after it was lifted leaves the door as it is; after 0.8
  // seconds the door shuts.
  if (door && dishSocket->IsPlayingSoundThisReceive() && Clock::Now() > emptySince + 0.5) StartRoutine(ShutDoor());
}

Routine TYCPreschoolFoodMachineState::ShutDoor() {
  co_await Seconds(0.3f);
  auto pictures = door ? door->GetComponent<Extensions::TYEClickObjectAnimation>() : nullptr;
  // Door and tray are looked at again because both may have changed during the wait, and the press
  // is meant for an open door only.
  if (pictures && pictures->IsOpen() && dishSocket && dishSocket->FirstToy())
    door->SimulatePointerDown(door->WorldPosition());
}

// ---- The lamps

void TYCPreschoolFoodMachineState::StartReady() {
  StopRoutine(state);
  // A Spawn that is stopped here never reaches StartDone, so its flag must be cleared for it, or
  // StartSpawn would refuse further dishes.
  spawning = false;
  state = StartRoutine(Ready());
}

void TYCPreschoolFoodMachineState::StartSpawn(TYCPreschoolDishButton& dish, TYSocket& foodSocket) {
  // Only preparation blocks a new dish. A press while the green lamp blinks cuts Done short.
  if (spawning) return;
  StopRoutine(state);
  state = StartRoutine(Spawn(dish, foodSocket));
}

void TYCPreschoolFoodMachineState::StartDone() {
  spawning = false;
  // Spawn makes this call as its last step, so the routine that state still holds has nothing left
  // to do.
  state = StartRoutine(Done());
}

Routine TYCPreschoolFoodMachineState::Ready() {
  ShowOnly(blueLight);
  for (;;) co_await Blink(blueLight);
}

// It holds Refs where StartSpawn gets plain references, because it outlives that call and has to
// check after the blinks whether both are still there.
Routine TYCPreschoolFoodMachineState::Spawn(Ref<TYCPreschoolDishButton> dish, Ref<TYSocket> foodSocket) {
  spawning = true;
  ShowOnly(redLight);
  dish->ShowPreparing(true);
  PlaySound(doneSound, 1);
  // Three blinks of 0.3 seconds dark and 0.1 seconds lit put the dish on the plate after about 1.2
  // seconds.
  for (int i = 0; i < 3; ++i) co_await Blink(redLight);
  if (dish) {
    // Somebody may have taken the tray out meanwhile.
    auto tray = foodSocket ? foodSocket->DraggableParent() : nullptr;
    if (tray && tray->HoldingSocket() == dishSocket) dish->SpawnFood(*foodSocket);
    dish->ShowPreparing(false);
  }
  // This runs even if nothing was served. With the tray gone, Done finds an empty socket and goes
  // on to Ready without a blink.
  StartDone();
}

Routine TYCPreschoolFoodMachineState::Done() {
  ShowOnly(greenLight);
  while (dishSocket && dishSocket->FirstToy()) co_await Blink(greenLight);
  StartReady();
}

static void Light(const Ref<Transform>& lamp, bool isLit) {
  if (auto picture = lamp ? lamp->GetComponent<SpriteRenderer>() : nullptr) picture->SetEnabled(isLit);
}

Routine TYCPreschoolFoodMachineState::Blink(Ref<Transform> lamp) {
  co_await Seconds(0.3f);
  Light(lamp, true);
  co_await Seconds(0.1f);
  Light(lamp, false);
}

void TYCPreschoolFoodMachineState::ShowOnly(const Ref<Transform>& lamp) {
  for (auto& each : {blueLight, redLight, greenLight}) {
    // The chosen lamp is put out as well, since a blink that was stopped halfway may have left it
    // lit.
    Light(each, false);
    each->object.SetActive(each == lamp);
  }
}

// ---- The dishes

// They are seen through the button, and only the machine hands them out.
void TYCPreschoolDishButton::OnStarted() {
  ShowPreparing(false);
  SetWithinReach(pool->object, false);
}

void TYCPreschoolDishButton::ShowPreparing(bool isPreparing) {
  if (auto picture = GetComponent<SpriteRenderer>()) picture->sprite = isPreparing ? onSprite : offSprite;
}

void TYCPreschoolDishButton::OnPointerDown(Sender, Vector2) {
  if (machineDoor && machineDoor->index != 0) return;
  auto dishSocket = rDishSocket.GetTarget<TYSocket>();
  if (!Needs(dishSocket, "the tray's socket") || dishSocket->Toys().size() != 1) return;
  dishes = pool->GetComponentsBelow<Extensions::TYEFoodItem>();
  // One that was eaten up takes its time to come back.
  std::erase_if(dishes, [](auto& dish) {
    auto toy = dish->template GetComponent<TYDraggableObject>();
    return !toy || !toy->Sprites() || !toy->Sprites()->Active();
  });
  if (dishes.empty()) return;
  auto places = dishSocket->FirstToy()->GetComponentsBelow<TYSocket>();
  auto plate = std::ranges::find(places, Extensions::plateTag, [](auto& place) { return place->socketTag.name; });
  if (plate == places.end()) return;
  auto machine = rFoodStateMachine.GetTarget<TYCPreschoolFoodMachineState>();
  if (!Needs(machine, "its machine")) return;
  // The checks are over before anything is changed, so a press that fails one of them leaves the
  // plate as it was.
  auto buttons = machine->GetComponentsBelow<TYCPreschoolDishButton>();
  for (auto& toy : (*plate)->Toys()) {
    if (!toy || !toy->GetComponent<Extensions::TYEFoodItem>()) continue;
    // Each button is asked in turn until one recognises the dish as its own. Food that none of
    // them takes back is destroyed; toys that aren't food stay on the plate.
    if (std::ranges::none_of(buttons, [&](auto& button) { return button->TakeBack(*toy); })) toy->DestroyMe();
  }
  machine->StartSpawn(*this, **plate);
}

// Its own dish is there again at once, and whole.
bool TYCPreschoolDishButton::TakeBack(TYDraggableObject& dish) {
  auto home = pool->GetComponent<TYSocket>();
  // The socket in which a dish started tells whose it is. A stranger is turned down before
  // anything is done to it, so that the next button can still try.
  if (!home || home->IdentifierID() != dish.startSocket) return false;
  if (auto holder = dish.HoldingSocket()) holder->Remove(dish);
  dish.GetComponent<Extensions::TYEFoodItem>()->Reset(0);
  return home->Receive(dish, {.playSound = false});
}

void TYCPreschoolDishButton::SpawnFood(TYSocket& foodSocket) {
  if (auto burst = rPart.GetTarget<Extensions::TYEInstantiateParticleSystem>()) {
    burst->Stop();
    burst->Play();
  }
  for (auto& dish : dishes) {
    auto toy = dish ? dish->GetComponent<TYDraggableObject>() : nullptr;
    if (!toy) continue;
    if (auto holder = toy->HoldingSocket()) holder->Remove(toy);
    toy->SetWorldPosition(foodSocket.WorldPosition());
    // The dish has left its old socket by now. If the plate refuses it, it goes home, and if that
    // fails too it is destroyed rather than left lying in no socket.
    if (!foodSocket.Receive(toy) && !TakeBack(*toy)) toy->DestroyMe();
  }
  auto boxes = foodSocket.GetComponentsBelow<BoxCollider>();
  // At most the first two boxes are switched on: of three, the last one keeps its state.
  for (size_t i = 0; i < std::min<size_t>(boxes.size(), 2); ++i) boxes[i]->SetEnabled(true);
}

}
