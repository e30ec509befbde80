/*
 * Keeps a pan's look and colliders in step with where it lies, and moves a cooked egg out of it
 * onto a plate. Pointer and socket events end in SetHanging. HasBusinessAt picks the plate; a
 * visit there calls DiscardingEgg after one second unless it ends sooner.
 */
#include "extensions/food/frying_pan.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/food/egg.h"

namespace Tillory::Extensions {

void TYEFryingPan::OnCreated() {
  TYInteractive::OnCreated();
  auto toy = Draggable();
  if (!Needs(toy, "a toy")) return;
  // True from WouldSpill makes the pan ignore a socket, so a pan with food in it can't go on its
  // hook.
  toy->socketIgnoreInterogations.Add(*this, &TYEFryingPan::WouldSpill);
  toy->OnDestroyEvent.Add(*this, &TYEFryingPan::HandleLeavingPlay);
}

std::vector<Ref<TYDraggableObject>> TYEFryingPan::Contents() const {
  auto hollow = GetComponentBelow<TYSocket>(true);
  return hollow ? hollow->Toys() : std::vector<Ref<TYDraggableObject>>();
}

// ---- Hook and hob

bool TYEFryingPan::WouldSpill(TYSocket& socket) { return socket.HasTag(hangedSocket.socketTag) && !Contents().empty(); }

void TYEFryingPan::HandleLeavingPlay() {
  // Contents hands out its own list, so food that leaves the socket meanwhile doesn't disturb the
  // loop.
  for (auto& food : Contents()) food->DestroyMe();
}

void TYEFryingPan::OnPointerDown(Sender, Vector2) { SetHanging(false); }

void TYEFryingPan::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  SetHanging(socket.HasTag(hangedSocket.socketTag));
}

void TYEFryingPan::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  SetHanging(false);
  auto egg = GetComponentBelow<TYEEgg>();
  if (egg && socket.HasTag(stoveSocket.socketTag)) egg->StopAllCooking();
}

void TYEFryingPan::SetHanging(bool hangs) {
  auto own = GetComponents<BoxCollider>(),
       shapes = (hangs ? hangedState : notHangedState)->GetComponents<BoxCollider>();
  // Boxes are paired by index. With two of its own and one in the look, the second keeps its old
  // shape.
  for (size_t index = 0; index < std::min(own.size(), shapes.size()); ++index) {
    own[index]->SetSize(shapes[index]->Size());
    own[index]->SetOffset(shapes[index]->Offset());
  }
  hangedState->object.SetActive(hangs);
  notHangedState->object.SetActive(!hangs);
}

// ---- Serving

bool TYEFryingPan::HasBusinessAt(TYSocket& socket) {
  auto egg = GetComponentBelow<TYEEgg>();
  return socket.HasTag(plateSocket.socketTag) && egg && egg->isCooked;
}

void TYEFryingPan::DiscardingEgg() {
  auto plate = VisitedSocket();
  auto egg = GetComponentBelow<TYEEgg>();
  auto toy = egg ? egg->Draggable() : nullptr;
  auto hollow = toy ? toy->HoldingSocket() : nullptr;
  // All refusals come before the egg is taken out, so a full plate leaves it in the pan.
  if (!plate || !hollow || !plate->CanRecieve(*toy)) return;
  if (plate->draggableIgnoreInterogations.Ask(*toy, toy->WorldPosition())) return;
  hollow->Remove(toy);
  toy->SetWorldPosition(plate->WorldPosition());
  // The egg has already left the pan here, so if the plate fails to take it, it must drop.
  if (!plate->Receive(toy, {.tagData = &plateSocket})) toy->BeginDrop();
}

}
