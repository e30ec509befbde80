/*
 * Decides what may enter the drum, sets plates on edge in it, and shows the course of a wash. The
 * socket's events lead to the three handlers for toys, while the base class drives the work
 * through Show and Finish. Show takes the step of the wash and isOn remembers whether one was
 * running, which separates its start from its later steps. At the end a simulated tap opens the
 * door.
 */
#include "locations/street/washing_machine.h"

#include "core/lower_case.h"
#include "core/optional_parts.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/wearables/wig.h"
#include "extensions/food/cup.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Custom::Street {

void TYCStreetWashingMachine::OnStarted() {
  socket->OnBeforeReceivedObject.Add(*this, &TYCStreetWashingMachine::BeforeReceive);
  socket->OnReceivedObject.Add(*this, &TYCStreetWashingMachine::SocketReceive);
  socket->OnRemovedObject.Add(*this, &TYCStreetWashingMachine::SocketRemove);
  TappedMachine::OnStarted();
}

// ---- The drum

static bool IsPlate(const TYDraggableObject& toy) {
  return HasWord(toy.object.name, "plate") || HasWord(toy.object.name, "dish");
}

void TYCStreetWashingMachine::BeforeReceive(TYSocket& sender, TYDraggableObject& toy) {
  auto pile = toy.GetComponent<Extensions::TYEStackable>();
  // A plate that carries others is refused, and a single one still has to pass the list of names.
  bool isPile = IsPlate(toy) && pile && !pile->stack.empty();
  if (isPile || !HasWord(toy.object.name, allowedNames)) sender.RemoveOnBeforeRecieveObject(toy);
}

// A plate stands on its edge, with nothing on it.
void TYCStreetWashingMachine::SocketReceive(TYSocket&, TYDraggableObject& toy) {
  if (!IsPlate(toy)) return;
  if (auto hollow = toy.GetComponentBelow<TYSocket>(true)) {
    hollow->DiscardAll();
    // With its collider off, the plate's own socket can't catch anything while it stands in the
    // drum.
    hollow->SetCollider(false);
  }
  if (auto pile = toy.GetComponent<Extensions::TYEStackable>()) pile->SetEnabled(false);
  toy.SetLocalRotation(90);
  toy.SetLocalPosition({0, plateMoveAmount});
}

// Gives a plate back what SocketReceive turned off, so that it can hold and stack things again.
void TYCStreetWashingMachine::SocketRemove(TYSocket&, TYDraggableObject& toy) {
  if (!IsPlate(toy)) return;
  if (auto hollow = toy.GetComponentBelow<TYSocket>(true)) hollow->SetCollider(true);
  for (auto& pile : toy.GetComponentsBelow<Extensions::TYEStackable>(true)) pile->SetEnabled(true);
}

// ---- The wash

void TYCStreetWashingMachine::Show(int step) {
  // Keeps the old state while setting the new one; both are needed below to tell a start from a
  // later step.
  bool wasOn = std::exchange(isOn, step != idle);
  TurnDial(*timerSR, timerSprites, step);
  // Comes before the early return, because this step is reached while the machine is already on.
  if (step == 2) EmptyCups();
  // A later step of the same wash changes just the dial and the cups. Going on would restart the
  // drum's turn from 0.
  if (isOn && wasOn) return;
  onLight->SetActive(isOn);
  offLight->SetActive(!isOn);
  PlayOrStop(inst, isOn);
  // The old turn ends before the angle is set to 0, or it would go on turning the drum from there.
  Tween::Stop(socket->object);
  socket->SetLocalRotation(0);
  if (!isOn) return;
  if (step == 0) PlaySound(beepSound);  // and not when it goes on after a save
  Tween::RotateBy(socket->object, {.z = -1, .time = 1.6f, .easetype = Ease::linear, .looptype = Loop::loop});
}

void TYCStreetWashingMachine::EmptyCups() {
  for (auto& toy : socket->Toys()) {
    if (auto cup = toy->GetComponent<Extensions::TYECup>(); cup && !cup->IsEmpty()) cup->Pour(cup->scale);
  }
}

void TYCStreetWashingMachine::Finish() {
  if (sparkleInst) sparkleInst->Play();
  // Runs beside the rest, so the door doesn't wait for the beeps at 0, 0.5 and 1 second.
  StartRoutine(Beep());
  // It goes through the clickable like a finger's tap, so the door frames change too and not just
  // the machine's state.
  GetComponent<TYClickableObject>()->SimulatePointerDown({});  // the door opens
}

Routine TYCStreetWashingMachine::Beep() {
  for (int beep = 0; beep < 3; ++beep) {
    PlaySound(beepSound);
    co_await Seconds(0.5f);
  }
}

// ---- The basket

void TYCStreetDiscardWigs::OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  if (toy.GetComponent<Extensions::TYEWig>()) socket.RemoveOnBeforeRecieveObject(toy);
}

}
