#include "locations/home/bed.h"

#include "core/sockets/coming_and_going.h"

namespace Tillory::Custom {

void TYCHomeBed::OnStarted() {
  if (auto socket = GetComponent<TYSocket>())
    HearComingAndGoing(*socket, *this, &TYCHomeBed::Cover, &TYCHomeBed::Uncover);
}

void TYCHomeBed::Cover() {
  if (blanket) blanket->SetActive(true);
}

void TYCHomeBed::Uncover() {
  if (blanket) blanket->SetActive(false);
}

}
