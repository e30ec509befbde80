/*
 * Hooks sockets up to piles through their events: each class subscribes once its socket is known,
 * and the handlers do the rest. TYEStack places toys by their index in the socket and leaves
 * physics running for the top one. TYEStackInSocket merges an arriving toy into the pile that is
 * there and clears the plates that get covered. The remaining two switch canStack of a stackable
 * as toys come and go.
 */
#include "extensions/stacking/stacks_in_sockets.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "extensions/food/plate.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Extensions {

// ---- TYEStack

void TYEStack::OnCreated() {
  if (!Needs(Fill(socket), "its socket")) return;
  socket->OvverideDraggableLocalPosition.Add(*this, &TYEStack::AimAtTop);
  socket->OnReceivedObject.Add(*this, &TYEStack::HandleReceived);
  socket->OnRemovedObject.Add(*this, &TYEStack::HandleRemoved);
}

// One that glides must not sink through the others first.
bool TYEStack::AimAtTop(Vector2& place) {
  // Count() - 1 is the index of the topmost toy: with yPos 0.1 and three toys in the socket, the
  // place is 0.2.
  place.y = yPos * static_cast<float>(socket->Count() - 1);
  return true;
}

void TYEStack::HandleReceived(Sender, TYDraggableObject& toy) {
  auto& toys = socket->DraggablesList();
  // The height follows from the toy's own index, not from the count, so it stays right if more
  // toys have come in after this one. A toy that has already left the list is not touched.
  auto place = std::ranges::find(toys, Ref(toy));
  if (place == toys.end()) return;
  // Sockets on the toy itself take nothing while it is in the stack; HandleRemoved switches them
  // on again.
  for (auto& inner : toy.GetComponentsBelow<TYSocket>(true)) inner->SetCollider(false);
  toy.SetLocalPositionY(yPos * static_cast<float>(place - toys.begin()));
  // With the fifth toy, at the default size, the collider goes off and no more can be dropped in.
  // HandleRemoved brings it back as soon as the count is below socketSize.
  if (socket->Count() >= socketSize) socket->SetCollider(false);
  UpdateInput();
  // A second pass one second later catches a lower toy whose physics was switched on again after
  // the first.
  CallLater("UpdateInput", 1);
}

void TYEStack::UpdateInput() {
  // The bound leaves out the last toy: of three, indexes 0 and 1 lose their simulation and 2 keeps
  // it. As this is public, it may run before the socket is filled in, hence the null check.
  for (int i = 0; socket && i + 1 < socket->Count(); ++i) {
    if (auto toy = socket->GetDraggableAtIndex(i)) toy->Physics()->SetSimulated(false);
  }
}

void TYEStack::HandleRemoved(Sender, TYDraggableObject& toy) {
  // The toy that is now last in the list had been switched off by UpdateInput and has to become
  // movable again.
  if (auto top = socket->GetDraggableAtIndex(socket->Count() - 1)) top->Physics()->SetSimulated(true);
  if (!toy.IsMoving()) toy.Physics()->SetSimulated(true);  // a prop may have taken a lower one
  for (auto& inner : toy.GetComponentsBelow<TYSocket>(true)) inner->SetCollider(true);
  if (socket->Count() < socketSize) socket->SetCollider(true);
}

// ---- TYEStackInSocket

static void EmptyPlateOf(const Component& item) {
  // Items without a plate, or whose plate has no socket, pass through unchanged, so callers
  // needn't check first.
  auto plate = item.GetComponentBelow<TYEPlate>();
  auto hollow = plate ? plate->PlateSocket() : nullptr;
  if (!hollow) return;
  for (auto& food : hollow->Toys()) {
    hollow->Remove(food);
    if (food) food->DestroyMe();
  }
}

void TYEStackInSocket::OnCreated() {
  TYInteractive::OnCreated();
  if (!Fill(socket)) return;
  // A pile that is there from the start counts as emptied already, so its food stays until its
  // size differs from this number.
  if (auto pile = FirstPile()) initialStackCount = static_cast<int32_t>(pile->stack.size());
  socket->OnBeforeReceivedObject.Add(*this, &TYEStackInSocket::OnBeforeReceive);
  socket->OnRemovedObject.Add(*this, &TYEStackInSocket::HandleRemoved);
  socket->draggableIgnoreInterogations.Add(*this, &TYEStackInSocket::IgnoreObject);
}

// One stackable stands for the whole pile; callers read the ID and the members from it. Null means
// that no pile is here.
Ref<TYEStackable> TYEStackInSocket::FirstPile() const {
  for (auto& toy : socket->Toys()) {
    if (auto pile = toy->GetComponent<TYEStackable>()) return pile;
  }
  return nullptr;
}

bool TYEStackInSocket::IgnoreObject(TYDraggableObject& item, Vector2) {
  auto own = item.GetComponent<TYEStackable>(), pile = FirstPile();
  // Only a stackable with another ID than the pile's is kept out. With no pile here, or for an
  // item that isn't stackable, the answer is false.
  return own && pile && own->ID != pile->ID;
}

void TYEStackInSocket::OnBeforeReceive(Sender, TYDraggableObject& item) {
  // What was put on a plate in here is still there after a restart.
  bool isNew = socket->IsPlayingSoundThisReceive();
  if (isNew) EmptyPlateOf(item);
  // A changed size means that plates were covered since the last time. With initialStackCount 2
  // and three members now, the number becomes 3 and all three are emptied; the next arrival skips
  // this if there are still three. The loop runs over a copy, so a change to the pile meanwhile
  // can't upset it.
  if (auto pile = FirstPile(); pile && std::ssize(pile->stack) != initialStackCount) {
    initialStackCount = static_cast<int32_t>(pile->stack.size());
    for (auto& member : std::vector(pile->stack)) {
      if (member) EmptyPlateOf(*member);
    }
  }
  auto own = item.GetComponent<TYEStackable>();
  if (!own) return;
  if (auto top = own->GetLastMember(); top && isNew) EmptyPlateOf(*top);
  for (auto& other : std::vector(socket->DraggablesList())) {
    // The first toy that accepts the item as a member ends the search. The item then moves to its
    // place in the pile and is withdrawn from this receive, so the pile is still represented by
    // the toy that was here before.
    if (!other || other == item || !own->AddToStackParent(other->GetComponent<TYEStackable>())) continue;
    own->CustomMoveToPlace();
    return socket->RemoveOnBeforeRecieveObject(item);
  }
  // What is let go right over this one joins it without asking the socket.
  own->OnStack.Add(*this, &TYEStackInSocket::HandleStacked);
}

void TYEStackInSocket::HandleRemoved(Sender, TYDraggableObject& item) {
  // Without this, the item would go on emptying plates that are stacked on it after it has left
  // the rack.
  if (auto own = item.GetComponent<TYEStackable>()) own->OnStack.Remove(*this, &TYEStackInSocket::HandleStacked);
}

// Of a pile only the top can carry food.
void TYEStackInSocket::HandleStacked(Sender member) {
  auto root = member.As<TYEStackable>()->GetStackParent();
  if (auto top = root ? root->GetLastMember() : nullptr) EmptyPlateOf(*top);
}

// ---- TYEStackSocket

void TYEStackSocket::OnCreated() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) return;
  socket->draggableIgnoreInterogations.Add(*this, &TYEStackSocket::ShouldIgnore);
  socket->OnReceivedObject.Add(*this, &TYEStackSocket::HandleReceived);
  socket->OnRemovedObject.Add(*this, &TYEStackSocket::HandleRemoved);
}

bool TYEStackSocket::ShouldIgnore(TYDraggableObject& item, Vector2) {
  auto pile = item.GetComponent<TYEStackable>();
  // At the default of 0, a single entry in the stack list is enough to keep the toy out. Toys that
  // aren't stackable are let through.
  return pile && std::ssize(pile->stack) > maxNumberOfStack;
}

void TYEStackSocket::HandleReceived(Sender, TYDraggableObject& item) {
  if (auto pile = item.GetComponent<TYEStackable>()) pile->canStack = false;
}

void TYEStackSocket::HandleRemoved(Sender, TYDraggableObject& item) {
  if (auto pile = item.GetComponent<TYEStackable>()) pile->canStack = true;
}

// ---- TYEDisableStackable

Routine TYEDisableStackable::OnStarted() {
  while (!stackable.IsAssigned() || !socket.IsAssigned()) co_await NextFrame();
  // Being assigned doesn't guarantee a target. On failure no handler is attached, so the handlers
  // can rely on mySocket.
  if (!socket.GetTarget(mySocket)) co_return TYCDebugLogDisplayer::OwnPrinter("TYEDisableStack socket is null");
  if (!stackable.GetTarget(myStackable))
    co_return TYCDebugLogDisplayer::OwnPrinter("TYEDisableStack stackable is null");
  mySocket->OnBeforeReceivedObject.Add(*this, &TYEDisableStackable::MySocket_OnBeforeReceivedObject);
  mySocket->OnReceivedObject.Add(*this, &TYEDisableStackable::HandleReceivedObject);
  mySocket->OnRemovedObject.Add(*this, &TYEDisableStackable::HandleRemovedObject);
  // A discard counts as a removal, or canStack would stay off after the contents went that way.
  mySocket->OnDiscardObject.Add(*this, &TYEDisableStackable::HandleRemovedObject);
}

void TYEDisableStackable::MySocket_OnBeforeReceivedObject(Sender, TYDraggableObject& item) {
  auto body = GetComponent<RigidBody>();
  // A body that isn't simulated is the sign that this bowl lies under others. Without a RigidBody
  // nothing is refused.
  if (body && !body->IsSimulated()) mySocket->RemoveOnBeforeRecieveObject(item);
}

void TYEDisableStackable::HandleReceivedObject() {
  if (myStackable && mySocket->Count() > 0) myStackable->canStack = false;
}

void TYEDisableStackable::HandleRemovedObject() {
  // While anything remains in the socket this changes nothing: of two toys, only the departure of
  // the second allows stacking again.
  if (myStackable && mySocket->Count() == 0) myStackable->canStack = true;
}

}
