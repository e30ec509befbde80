#include "extensions/household/toilet.h"

#include "core/pick.h"
#include "core/sockets/coming_and_going.h"

namespace Tillory::Extensions {

void ToiletFlush::OnStarted() { toiletSocket->OnRemovedObject.Add(*this, &ToiletFlush::HandleSocketRemove); }

void ToiletFlush::HandleSocketRemove() {
  if (IsHeard()) PlaySound(flushSound, 1);
}

}

namespace Tillory::Custom {

void TYCPreschoolSitOnToilet::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "its socket"))
    HearComingAndGoing(*socket, *this, &TYCPreschoolSitOnToilet::OnSocketRecieved,
                       &TYCPreschoolSitOnToilet::OnSocketRemoved);
}

void TYCPreschoolSitOnToilet::OnSocketRecieved() {
  pause = Random::Range(1.5f, 4.f);
  CallLater("PlayAudio", 1);
}

void TYCPreschoolSitOnToilet::PlayAudio() {
  if (!sounds.empty()) ac.Play(Pick(sounds));
  CallLater("PlayAudio", pause);
}

void TYCPreschoolSitOnToilet::OnSocketRemoved() {
  CancelCalls("PlayAudio");
  ac.Stop();
}

void TYCPreschoolToiletBrush::OnStarted() {
  ScrubIn({.socket = GetComponent<TYSocket>(),
           .minY = minY,
           .maxY = maxY,
           .orderBelow = 3,
           .loop = loopSound,
           .inAnyCase = true});
}

}
