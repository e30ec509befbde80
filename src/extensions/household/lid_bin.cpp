#include "extensions/household/lid_bin.h"

#include "core/sockets/socket.h"

namespace Tillory::Extensions {

void LidBin::OnStarted() { trashSocket->SetEnabled(IsOpen()); }

void LidBin::OnPointerDown(Sender, Vector2) {
  bool opens = !IsOpen();
  MoveLid(opens);
  trashSocket->SetEnabled(opens);
  ac.Play();
}

}
