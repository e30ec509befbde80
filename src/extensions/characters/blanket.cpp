#include "extensions/characters/blanket.h"

namespace Tillory::Extensions {

Routine TYEShownWhileOccupied::OnStarted() {
  if (!Fill(socket)) co_return;
  socket->OnReceivedObject.Add(*this, &TYEShownWhileOccupied::Show);
  socket->OnRemovedObject.Add(*this, &TYEShownWhileOccupied::Show);
  co_await EndOfStart();
  Show();
}

void TYEShownWhileOccupied::Show() {
  if (shown) shown->SetActive(socket->Count() > 0);
}

}
