/*
 * A press plays the button and slot animations and turns on the collider of the slot, so that the
 * ticket can be taken. When the spawner hands out a ticket, PrintNumber puts the animations back,
 * turns the collider off and writes the number. The next press then starts from an empty slot.
 */
#include "locations/street/ticket_machine.h"

#include "core/pool/click_spawner.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/world_text.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom::Street {

void TYCStreetTicketMachine::OnPointerDown(Sender, Vector2) {
  button->PlayTheAnimation();
  if (!states->IsOpen()) states->PlayTheAnimation();  // played again it would draw the ticket in
  if (auto slot = ticketSpawner.GetTarget<Collider>()) slot->SetEnabled(true);
}

void TYCStreetTicketMachineSpawner::OnStarted() {
  if (auto spawner = GetComponent<TYClickSpawner>(); Needs(spawner, "a spawner"))
    spawner->OnDraggableSpawned.Add(*this, &TYCStreetTicketMachineSpawner::PrintNumber);
}

void TYCStreetTicketMachineSpawner::PrintNumber(Sender, TYDraggableObject& ticket) {
  for (auto* animation : {&statesAnim, &buttonAnim}) {
    auto target = animation->GetTarget<Extensions::TYEObjectAnimation>();
    if (!target) continue;
    // Stopped before the reset, so a running animation can't move on from the frame just restored.
    target->StopAnimation(true);  // a quick finger takes the ticket while it still comes out
    target->ResetAnimation(true);
  }
  if (auto box = GetComponent<Collider>()) box->SetEnabled(false);
  // Counts on before printing, so the first ticket says 1, and after 999 comes 0.
  index = (index + 1) % 1000;
  Transform* face = ticket.transform.ChildCount() > 0 ? &ticket.transform.Child(0) : nullptr;
  // The child counts are tested first, because a ticket built otherwise has no such child to ask
  // for.
  auto number = face && face->ChildCount() > 1 ? face->Child(1).GetComponent<WorldText>() : nullptr;
  if (Needs(number, "a place for the number on its tickets")) number->text = Text(index);
}

}
