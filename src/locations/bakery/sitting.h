#pragma once
#include "extensions/behaviours/sockets/socket_closer.h"

// What seats do with whoever sits there.
namespace Tillory::Custom::Bakery {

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
