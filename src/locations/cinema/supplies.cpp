/*
 * Refills a stall, tilts new banknotes and limits piling up to one socket. For the piles, the flag
 * canStack on each thing is the shared state: it is set when a thing is held over the socket or
 * received, and cleared when it is taken out or comes to lie elsewhere.
 */
#include "locations/cinema/supplies.h"

#include "core/listen_once.h"
#include "core/pool/click_spawner.h"
#include "core/pool/constant_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/stacking/stackable.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void TYCCinemaResetSpawners::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCCinemaResetSpawners::HandleAfterLoad);
  HandleAfterLoad();
}

void TYCCinemaResetSpawners::HandleAfterLoad() {
  // A load soon after the start drops the refill that still waits, so the places are filled once,
  // half a second after the later of the two.
  CancelCalls();
  CallLater("DoAfterLoad", 0.5f);
}

void TYCCinemaResetSpawners::DoAfterLoad() {
  auto identifier = plate.GetTarget<TYIdentifier>();
  // A plate that was carried off is no longer below the stall, and then nothing is refilled.
  if (!Needs(identifier, "its plate") || !identifier->transform.IsBelow(transform)) return;
  for (auto& spawner : GetComponentsBelow<TYConstantSpawner>()) spawner->GenerateNewItem();
}

}

namespace Tillory::Custom::Cinema {

// ---- Banknotes

void TYCCinemaBillSpawnerFixer::OnStarted() {
  auto spawner = GetComponent<TYClickSpawner>();
  if (Needs(spawner, "a TYClickSpawner"))
    spawner->OnDraggableSpawned.Add(*this, &TYCCinemaBillSpawnerFixer::SpawnerSpawn);
}

void TYCCinemaBillSpawnerFixer::SpawnerSpawn(Sender, TYDraggableObject& bill) {
  constexpr float aslant = 27;
  // The angle is set in world space, so a turned parent doesn't change the slant.
  if (auto pictures = bill.Sprites()) pictures->SetWorldRotation(aslant);
}

// ---- Piles

void TYCCinemaDisableStack::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "a socket")) return;
  socket->OnReceivedObject.Add(*this, &TYCCinemaDisableStack::Socket_OnReceivedObject);
  socket->OnRemovedObject.Add(*this, &TYCCinemaDisableStack::Socket_OnRemovedObject);
  // What comes to join the pile in here may do so, too, until it lies somewhere else.
  socket->OnDraggableEnterOverMe.Add(*this, &TYCCinemaDisableStack::HandleHeldOver);
}

static void SetStacks(TYDraggableObject& item, bool canStack) {
  if (auto stackable = item.GetComponent<Extensions::TYEStackable>()) stackable->canStack = canStack;
}

// What carries others has them below the part at which the uppermost is pulled off.
void TYCCinemaDisableStack::Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& item) {
  auto pile = item.GetComponentBelow<TYClickableObject>(true);
  bool carriesSome = pile && pile->NumOfChilds() > 0;
  // A pile that comes in while this sound flag is off is kept instead, and its members get leave
  // to stack below.
  if (carriesSome && socket.IsPlayingSoundThisReceive()) return socket.Discard(item);
  if (!pile) return;
  LetStack(item);
  auto lowest = item.GetComponent<Extensions::TYEStackable>();
  if (!lowest) return;
  // The flag belongs to each single thing, so the members of the pile need it as well as the one
  // that carries them.
  for (auto& other : lowest->stack) {
    if (other && other->Draggable()) LetStack(*other->Draggable());
  }
}

// The others tumble down to either side.
void TYCCinemaDisableStack::Socket_OnRemovedObject(TYSocket& socket, TYDraggableObject& item) {
  constexpr float aside = 1.1f;
  SetStacks(item, false);
  auto pile = item.GetComponent<Extensions::TYEStackable>();
  if (!pile || pile->stack.empty()) return;
  // The list is copied because the loop still needs the members after the pile has been told to
  // let them go.
  auto others = pile->stack;
  pile->UnStack(nullptr);
  for (size_t i = 0; i < others.size(); ++i) {
    auto other = others[i] ? others[i]->Draggable() : nullptr;
    if (!other) continue;
    SetStacks(*other, false);
    // Even places go left and odd ones right: from a socket at x = 5, three things fall at 3.9,
    // 6.1 and 3.9. A gap in the list still uses up its side.
    other->SetWorldPositionX(socket.WorldPositionX() + (i % 2 == 0 ? -aside : aside));
    other->BeginDrop();
  }
}

void TYCCinemaDisableStack::HandleHeldOver(Sender, TYDraggableObject& item, Vector2) { LetStack(item); }

// Leave to stack is given together with the two listeners that can take it back, since a thing
// held over the socket may be let go anywhere.
void TYCCinemaDisableStack::LetStack(TYDraggableObject& item) {
  SetStacks(item, true);
  ListenOnce(item.OnGroundDroped, *this, &TYCCinemaDisableStack::HandleDropped);
  ListenOnce(item.OnGroundPlaced, *this, &TYCCinemaDisableStack::HandlePlaced);
}

static void EndStacking(TYDraggableObject& item, const Transform& place) {
  // What ended up below this socket keeps its leave; landing anywhere else ends it.
  if (!item.transform.IsBelow(place)) SetStacks(item, false);
}

void TYCCinemaDisableStack::HandleDropped(Sender item, const Contact&) {
  // The cast holds because LetStack() adds these handlers to the events of draggable things only.
  EndStacking(static_cast<TYDraggableObject&>(item), transform);
}
void TYCCinemaDisableStack::HandlePlaced(Sender item, Collider&) {
  EndStacking(static_cast<TYDraggableObject&>(item), transform);
}

}
