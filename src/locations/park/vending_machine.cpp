/*
 * Keeps one balance of tickets and sells toys for it. Worth comes in through a plain slot, one for
 * each ticket, or through the adapter, which reads a ticket's value and gives back what exceeds
 * the limit. An item sells only if the balance covers its price, a toy is on show and the tray is
 * empty. OnReceiveTicket makes the items check their buttons again, and OnTransaction refreshes
 * the number on display.
 */
#include "locations/park/vending_machine.h"

#include "core/listen_once.h"
#include "core/pool/constant_spawner.h"
#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "engine/drawing/world_text.h"
#include "extensions/behaviours/pictures/frame_steps.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "locations/park/prizes.h"
#include "locations/park/receive_move.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- TYCFrosk1VendingMachine

void TYCFrosk1VendingMachine::OnStarted() {
  if (!ticketInput) return;
  ticketInput->OnBeforeReceivedObject.Add(*this, &TYCFrosk1VendingMachine::RefuseWhenFull);
  ticketInput->OnReceivedObject.Add(*this, &TYCFrosk1VendingMachine::CountTicket);
}

// However the toy came or went. A door that moves is let through to its end.
void TYCFrosk1VendingMachine::OnFrame() {
  if (!door || !itemOutput || door->IsPlaying()) return;
  if (Extensions::FrameSteps::IsOpen(*door) != static_cast<bool>(itemOutput->FirstToy())) door->PlayAnimation();
}

// The balance of this scene.
int32_t& TYCFrosk1VendingMachine::Balance() {
  static Ref<TYGameManager> game;
  static int32_t balance = 0;
  // The balance is static and outlives the machines, so a change of game manager is what sets it
  // back to 0. Callers get a reference and write through it.
  if (game != TYGameManager::Instance()) {
    game = TYGameManager::Instance();
    balance = 0;
  }
  return balance;
}

int32_t TYCFrosk1VendingMachine::TicketLimit() const {
  // Without items the limit is 0. IsFull then holds from the start, and the plain slot refuses
  // each ticket.
  int32_t dearest = 0;
  for (auto& item : items) {
    if (item) dearest = std::max(dearest, item->price);
  }
  return dearest;
}

int32_t TYCFrosk1VendingMachine::GetReturning(int32_t value) const {
  // With 7 in the balance and a limit of 10, a ticket of 5 has 2 too much. With room for all of it
  // the sum is negative and becomes 0, and at a full balance the whole value comes back.
  return Clamp(TicketCount() + value - TicketLimit(), 0, value);
}

void TYCFrosk1VendingMachine::Receive(int32_t value) {
  Balance() = std::min(TicketCount() + value, TicketLimit());
  OnReceiveTicket(TicketCount());
  OnTransaction(TicketCount());
}

void TYCFrosk1VendingMachine::DecreaseTicketCount(int32_t value) {
  Balance() = std::max(TicketCount() - value, 0);
  OnTransaction(TicketCount());
}

void TYCFrosk1VendingMachine::RefuseWhenFull(TYSocket& slot, TYDraggableObject& ticket) {
  if (IsFull()) slot.Discard(ticket);
}

void TYCFrosk1VendingMachine::CountTicket() {
  if (IsFull()) return;
  ++Balance();
  OnReceiveTicket(TicketCount());
}

// ---- TYCFrosk1VendingMachineItem

void TYCFrosk1VendingMachineItem::OnStarted() {
  buttonClickable->OnPointerDown.Add(*this, &TYCFrosk1VendingMachineItem::Buy);
  // A button depends on the balance and on the toy on show. These three events cover a ticket
  // coming in, a purchase at any item, which may leave too little for this one, and a fresh toy.
  TYCFrosk1VendingMachine::OnReceiveTicket.Add(*this, &TYCFrosk1VendingMachineItem::ShowAvailability);
  OnTakeItem.Add(*this, &TYCFrosk1VendingMachineItem::ShowAvailability);
  spawner->OnDraggableSpawned.Add(*this, &TYCFrosk1VendingMachineItem::ShowAvailability);
  for (auto& place : spawner->spawnTargets) {
    // Toys on show can't be picked up by hand, so the way to one leads through Buy.
    if (place) SetWithinReach(place->object, false);
  }
  ShowAvailability();
}

Ref<TYDraggableObject> TYCFrosk1VendingMachineItem::ToyOnShow() const {
  // Only the first place counts as the show. Toys waiting in further places don't make the item
  // available.
  auto place = spawner->spawnTargets.empty() ? nullptr : spawner->spawnTargets.front();
  return place ? place->GetComponentBelow<TYDraggableObject>() : nullptr;
}

bool TYCFrosk1VendingMachineItem::IsAvailable() const {
  return TYCFrosk1VendingMachine::TicketCount() >= price && ToyOnShow();
}

void TYCFrosk1VendingMachineItem::ShowAvailability() {
  buttonSpriteRenderer->sprite = IsAvailable() ? available : notAvailable;
}

void TYCFrosk1VendingMachineItem::Buy() {
  auto machine = GetComponentAbove<TYCFrosk1VendingMachine>();
  auto tray = machine ? machine->itemOutput : nullptr;
  if (!IsAvailable() || !tray || tray->FirstToy()) return;
  auto toy = ToyOnShow();
  const TYSocketTag anyToy{.socketTag = tray->socketTag};  // no hand could put it there
  // Paid only once the tray has taken the toy, so a refusal costs nothing. The balance falls
  // before OnTakeItem, as the buttons read it when they hear that event.
  if (!tray->Receive(toy, {.tagData = &anyToy})) return;
  TYCFrosk1VendingMachine::DecreaseTicketCount(price);
  OnTakeItem();
}

// ---- TYCFrosk1VendingMachineTicketAdapter

void TYCFrosk1VendingMachineTicketAdapter::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1VendingMachineTicketAdapter::Connect);
  Connect();
}

// A load has put another slot into the place of the one that it knew.
void TYCFrosk1VendingMachineTicketAdapter::Connect() {
  if (auto slot = rReceiveMove.GetTarget<TYCFrosk1ReceiveMove>()) {
    ListenOnce(slot->OnReceived, *this, &TYCFrosk1VendingMachineTicketAdapter::TakeTicket);
  }
}

void TYCFrosk1VendingMachineTicketAdapter::TakeTicket(Sender sender, TYDraggableObject& ticket) {
  TYCFrosk1ReceiveMove& slot = sender;
  auto machine = rVendingMachine.GetTarget<TYCFrosk1VendingMachine>();
  int32_t value = TYCFrosk1GameTicket::GetTicketValue(ticket);
  // With 7 in the balance and a limit of 10, a ticket of 3 leaves no rest and is destroyed. One of
  // 5 comes out again worth 2, and 3 are credited. At a full balance it comes out unchanged.
  int32_t rest = machine ? machine->GetReturning(value) : value;
  slot.destroyItem = rest < value && rest == 0;
  slot.discardItem = !slot.destroyItem;
  // Also the way out when there is no machine, since the rest is then the whole value. Below this
  // line machine is never null.
  if (rest == value) return;
  if (rest > 0) TYCFrosk1GameTicket::TrySetTicketValue(ticket, rest);
  machine->Receive(value - rest);
}

// ---- TYCFrosk1VendingMachineTicketCountDisplay

void TYCFrosk1VendingMachineTicketCountDisplay::OnStarted() {
  TYCFrosk1VendingMachine::OnTransaction.Add(*this, &TYCFrosk1VendingMachineTicketCountDisplay::Show);
  // The balance may be older than this display, so it is shown without waiting for a transaction.
  Show(TYCFrosk1VendingMachine::TicketCount());
}

void TYCFrosk1VendingMachineTicketCountDisplay::Show(int32_t count) { textComponent->text = Text(count); }

}
