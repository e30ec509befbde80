#pragma once
#include "core/sockets/socket.h"
#include "core/toys/placement.h"

// Each adds one small thing to a socket, or to the board below it.
namespace Tillory::Custom::Hotel {

// Puts the foot of a toy on the floor of the socket that it lies in.
void SeatOnFloor(TYDraggableObject& toy);

// On a rack that can be full: its board is there only as long as its socket has room.
class TYCDisableCollider : public TYBehaviour {
 public:
  int32_t maxNum = 0;

 private:
  void OnStarted();
  void SetPlacement();

  Ref<TYSocket> socket;
  Ref<TYPlacementCollider> col;
};

// What falls on a board and goes from there into a socket stands on the socket's floor.
class TYCSetColliderYPosition : public TYBehaviour {
 public:
  bool useList = false;  // or else all boards there are
  std::vector<Ref<TYPlacementCollider>> colliders;

 private:
  void OnStarted();
  void HandleAddSocket(Sender sender, TYDraggableObject& toy);
};

// One for the whole hotel: whatever goes straight to the floor of a socket stands on it, and not a little above.
class TYCSetSocketYPositions : public TYBehaviour {
 public:
  std::vector<Ref<TYSocket>> sockets;  // found at each start

 private:
  void OnStarted();
  void HandleRecieve(Sender, TYDraggableObject& toy) { SeatOnFloor(toy); }
};

}
