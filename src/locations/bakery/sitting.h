#pragma once
#include "extensions/behaviours/sockets/socket_closer.h"

// What seats do with whoever sits there.
namespace Tillory::Custom::Bakery {

// Beside a socket: where people of each size are in it.
class TYCCharCustomSocketPositions : public Behaviour {
 public:
  bool setAdults = true;  // or else they are where the socket has put them
  Vector2 adultsPositions;
  bool setTeens = true;
  Vector2 teensPositions;
  bool setKids = true;
  Vector2 kidsPositions;
  bool setBabies = true;
  Vector2 babiesPositions;

 private:
  void OnStarted();
  void Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& toy);
};

// Who is in its socket drops what they hold, and takes nothing until they leave.
class TYCCharHandDisabler : public Extensions::SocketCloser {
 public:
  Ref<TYSocket> socket;

 private:
  void OnStarted() { CloseFor(socket); }
};

}

namespace Tillory::Custom {

// Beside a socket: who is there takes nothing into their left hand, and keeps what that holds.
class TYCBakeryDisableHand : public Extensions::SocketCloser {
 private:
  void OnStarted() { CloseFor(GetComponent<TYSocket>()); }
  std::vector<Ref<TYSocket>> SocketsOf(TYDraggableObject& toy) const override;
  bool Empties() const override { return false; }
};

}
