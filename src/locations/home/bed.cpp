#include "locations/home/bed.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

void TYCHomeBed::OnStarted() {
  if (auto socket = GetComponent<TYSocket>())
    HearComingAndGoing(*socket, *this, &TYCHomeBed::Cover, &TYCHomeBed::Uncover);
}

void TYCHomeBed::Cover(TYSocket& socket, TYDraggableObject& sleeper) {
  // Whoever heard of them first may have sent them away.
  if (blanket && sleeper.HoldingSocket() == socket) blanket->SetActive(true);
}

void TYCHomeBed::Uncover() {
  if (blanket) blanket->SetActive(false);
}

}
