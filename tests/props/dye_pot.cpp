/*
 * Starts a routine for each toy received: it plays the splash, tints the toy, and discards it if
 * the tint was completed.
 */
#include "tests/props/dye_pot.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

void TYCDyePot::OnReceivedObject(TYSocket&, TYDraggableObject& toy) { StartRoutine(Dye(toy)); }

Routine TYCDyePot::Dye(Ref<TYDraggableObject> toy) {
  PlaySound(splash);
  if (!co_await TintTo(toy, color, dippingSeconds)) co_return;  // taken out meanwhile
  Socket()->Discard(toy);
}

}
