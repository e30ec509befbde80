/*
 * Gives sockets two rules: one ignores toys whose names hold none of the listed words, the other
 * swallows what its socket receives.
 */
#include "locations/bakery/socket_filters.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom::Bakery {

void TYCSocketAcceptByString::OnCreated() { Guard(GetComponent<TYSocket>()); }

bool TYCSocketAcceptByString::IgnoreThis(TYDraggableObject& toy, Vector2) { return !HasWord(toy.object.name, types); }

void TYCDestroyDraggableOnReceive::OnStarted() {
  // A socket that was assigned wins over its own.
  if (!socket) Fill(socket);
  SwallowAllOf(socket);
}

}
