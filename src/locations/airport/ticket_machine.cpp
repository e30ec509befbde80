/*
 * Prints a ticket of the class on show into the slot and lets the next one come only when that is
 * taken. ClickedPrint has the spawner make the ticket, turns the print button off and slides the
 * sheet out. Expect remembers the ticket and listens for a touch, and RemovedDraggable undoes both
 * and turns the button on again. draggableEntered is therefore set just as long as a ticket is
 * awaited.
 */
#include "locations/airport/ticket_machine.h"

#include "core/pool/click_spawner.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/stacking/sprite_manager.h"

namespace Tillory::Custom::Airport {

static constexpr Vector2 outOfSlot{0, -0.4f};

void TYCAirportTicketMachine::OnStarted() {
  if (!Needs(Spawner(true), "a spawner of its first class") || !Needs(Spawner(false), "one of its second class"))
    return;
  Show(true);
  for (auto& arrow : {rightButton, leftButton}) arrow->OnPointerDown.Add(*this, &TYCAirportTicketMachine::ChangeClass);
  printButton->OnPointerDown.Add(*this, &TYCAirportTicketMachine::ClickedPrint);
  // Both classes share this slot, so looking through the first spawner's is enough.
  auto& slot = *Spawner(true)->spawnTarget;
  for (int i = 0; i < slot.ChildCount(); ++i) {  // one that was left there
    if (auto ticket = slot.Child(i).GetComponent<TYDraggableObject>()) Expect(*ticket);
  }
}

Ref<TYClickSpawner> TYCAirportTicketMachine::Spawner(bool first) const {
  auto clickable = (first ? rSpawnerFirstClass : rSpawnerSecondClass).Target();
  return clickable ? clickable->GetComponent<TYClickSpawner>() : nullptr;
}

void TYCAirportTicketMachine::Show(bool first) {
  firstClass = first;
  firstClassPic->SetActive(first);
  secondClassPic->SetActive(!first);
}

void TYCAirportTicketMachine::ClickedPrint() {
  auto last = draggableEntered;  // from before a restart
  auto spawner = Spawner(firstClass);
  // When nothing could be made, the old ticket and the button stay as they are.
  if (!spawner || !spawner->GenerateNewItem()) return;
  if (last) {
    // This clears draggableEntered and turns the button on, so it has to run before the button is
    // turned off and the new ticket expected.
    RemovedDraggable(*last, {});
    if (last->Active()) last->BeginDrop();  // or it was the oldest, and is back in its pool
  }
  if (auto button = printButton->EventCollider()) SwitchOff(*button);
  if (printSound) printSound->Play(0);
  Expect(*spawner->SpawnedDraggable());
  StartRoutine(print.SlideOut(*draggableEntered, {.goal = draggableEntered->WorldPosition() + outOfSlot,
                                                  .delay = 0.5f,
                                                  .seconds = 0.25f,
                                                  .ease = Ease::easeOutSine,
                                                  .begins = [this] { ShowInSlot(); }}));
}

void TYCAirportTicketMachine::ShowInSlot() {
  auto picture = draggableEntered->Sprites() ? draggableEntered->Sprites()->MainSprite() : nullptr;
  if (!picture) return;
  auto looks = draggableEntered->GetComponent<TYESpriteManager>();
  if (looks && looks->inSocket) picture->sprite = looks->inSocket;
  picture->transform.SetEulerAngles({});
  // Smaller while in the slot; RemovedDraggable sets it back to 1.
  picture->transform.SetLocalScale({0.8f, 0.8f, 1});
}

void TYCAirportTicketMachine::OnBeforeSave() {
  // A save may come before the slide has begun, so the ticket gets its slot look here first. A
  // second call does no harm, as it sets the same values.
  if (print.Sheet()) ShowInSlot();
  print.Finish();
}

void TYCAirportTicketMachine::Expect(TYDraggableObject& ticket) {
  draggableEntered = ticket.Handle<TYDraggableObject>();
  ticket.OnPointerDown.Add(*this, &TYCAirportTicketMachine::RemovedDraggable);
}

void TYCAirportTicketMachine::RemovedDraggable(TYDraggableObject& ticket, Vector2) {
  // Otherwise a later touch, with the ticket long gone from the slot, would free the machine
  // again.
  ticket.OnPointerDown.Remove(*this, &TYCAirportTicketMachine::RemovedDraggable);
  if (auto picture = ticket.Sprites() ? ticket.Sprites()->MainSprite() : nullptr)
    picture->transform.SetLocalScale({1, 1, 1});
  draggableEntered = nullptr;
  if (auto button = printButton->EventCollider()) SwitchOn(*button);
}

}
