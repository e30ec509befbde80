/*
 * Corrects how sockets and boards place toys. SeatOnFloor does the moving, and two of the classes
 * call it when a toy arrives, one by way of the boards and one by way of the sockets. The third
 * class counts the toys in its socket and turns its board on or off.
 */
#include "locations/hotel/socket_adjusters.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/objects/scene.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Hotel {

void SeatOnFloor(TYDraggableObject& toy) {
  auto foot = toy.Physics()->SupportCollider(), grip = toy.Physics()->DraggableCollider();
  if (!foot) return;
  float bottom = foot->Bounds().Min().y;
  // A turned toy can reach lower with its grip than with its foot, so the lower of the two counts.
  if (toy.LocalRotation() != 0 && grip) bottom = std::min(bottom, grip->Bounds().Min().y);
  // A toy at height 2 whose bottom is at 1.5 gets the local height 0.5, the distance from its
  // bottom to its own origin.
  toy.SetLocalPositionY(toy.WorldPositionY() - bottom);
}

void TYCDisableCollider::OnStarted() {
  FillFromCildren(col);
  if (!Needs(FillFromCildren(socket), "its socket")) return;
  HearComingAndGoing(*socket, *this, &TYCDisableCollider::SetPlacement, &TYCDisableCollider::SetPlacement);
  SetPlacement();
}

void TYCDisableCollider::SetPlacement() {
  if (!col) return;
  // With a maxNum of 2, one toy leaves the board on and the second turns it off.
  bool hasRoom = std::ssize(socket->Toys()) < maxNum;
  hasRoom ? col->EnableCollider() : col->DisableCollider();
  col->SetColliders(hasRoom);
}

void TYCSetColliderYPosition::OnStarted() {
  // An empty list counts as no list, even with useList on.
  if (!useList || colliders.empty()) colliders = TYPlacementCollider::placements;
  for (auto& board : colliders) {
    if (board) board->OnCollisionAddToSocket.Add(*this, &TYCSetColliderYPosition::HandleAddSocket);
  }
}

void TYCSetColliderYPosition::HandleAddSocket(Sender sender, TYDraggableObject& toy) {
  auto board = sender.As<TYPlacementCollider>();
  if (board && board->onCollisionGo) SeatOnFloor(toy);
}

void TYCSetSocketYPositions::OnStarted() {
  sockets = Scene::Current().FindAll<TYSocket>(true);
  for (auto& socket : sockets) {
    if (!socket->MoveAnimation && socket->GoToAnchorY && socket->CalcFromBase)
      socket->OnReceivedObject.Add(*this, &TYCSetSocketYPositions::HandleRecieve);
  }
}

}
