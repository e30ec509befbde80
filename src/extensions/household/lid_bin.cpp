/*
 * Keeps the trash socket within reach just while the lid is open, both at the start and after each
 * tap.
 */
#include "extensions/household/lid_bin.h"

#include "core/sockets/socket.h"
#include "core/touch/reach.h"

namespace Tillory::Extensions {

void LidBin::OnStarted() { SetWithinReach(trashSocket->object, IsOpen()); }

void LidBin::OnPointerDown(Sender, Vector2) {
  bool opens = !IsOpen();
  MoveLid(opens);
  SetWithinReach(trashSocket->object, opens);
  ac.Play();
}

}
