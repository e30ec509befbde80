/*
 * Sends an event when the hair machine's clickable is released while a toy sits in its socket. An
 * empty or unresolved socket sends nothing.
 */
#include "locations/beauty_contest/reports.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"

namespace Tillory::FB {

void FB_RoomsHairMachine::Subscribe() {
  Resolve(socketReference, socket);
  Hear(Resolve(clickableReference, clickable), &Core::TYClickableObject::OnPointerUp,
       &FB_RoomsHairMachine::HandleClickableOnPointerUp);
}

void FB_RoomsHairMachine::HandleClickableOnPointerUp() {
  if (socket && socket->FirstToy()) SendEvent();
}

}
