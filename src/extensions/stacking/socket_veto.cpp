/*
 * Hooks a filter's IgnoreThis into a socket's ignore queries; the mall filter says yes when a toy
 * has a component of a listed class or of one derived from it.
 */
#include "extensions/stacking/socket_veto.h"

#include "core/listen_once.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Extensions {

void TYESocketVeto::Guard(const Ref<TYSocket>& socket) {
  if (Needs(socket, "socket")) ListenOnce(socket->draggableIgnoreInterogations, *this, &TYESocketVeto::IgnoreThis);
}

}

namespace Tillory::Custom {

void TYCMallSocketIgnore::OnStarted() {
  if (!socket) Fill(socket);
  Guard(socket);
}

bool TYCMallSocketIgnore::IgnoreThis(TYDraggableObject& toy, Vector2) {
  return std::ranges::any_of(ignoreComponent, [&](auto& name) {
    // A name without a class matches nothing.
    auto* type = ClassInfo::Find(name);
    return type && std::ranges::any_of(toy.object.Components(), [&](auto& part) { return part->Class().IsA(*type); });
  });
}

}
