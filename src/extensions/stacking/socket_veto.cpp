#include "extensions/stacking/socket_veto.h"

#include "core/listen_once.h"
#include "core/sockets/socket.h"

namespace Tillory::Extensions {

void TYESocketVeto::Guard(const Ref<TYSocket>& socket) {
  if (Needs(socket, "socket")) ListenOnce(socket->draggableIgnoreInterogations, *this, &TYESocketVeto::IgnoreThis);
}

}
