/*
 * Drives a radar and a pair of socket indicators. The radar's endless routine turns the hand, sets
 * it back to zero and lights a random dot, remembering its index to darken it next time. The
 * indicators swap whenever the socket receives or loses something.
 */
#include "locations/fire_station/signals.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rest.h"
#include "core/sockets/coming_and_going.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

Routine TYCFireStationRadar::OnStarted() {
  RestsHere(radarhand->transform);  // or else the first round after a restart would be a slow one
  while (true) {
    // A hand that starts at 90 turns by 269 and ends at 359; after the reset below, later rounds
    // turn by the full 359.
    if (!co_await TurnBy(radarhand, 359 - radarhand->LocalEulerAngles().z, 5)) co_return;
    radarhand->SetLocalEulerAngles({0, 0, 0});
    GenerateRandomDot();
  }
}

void TYCFireStationRadar::GenerateRandomDot() {
  if (!Needs(reddotgroup->ChildCount() > 0, "a dot")) return;
  auto show = [this](int dot, bool isLit) {
    if (dot < 0 || dot >= reddotgroup->ChildCount()) return;
    if (auto picture = reddotgroup->Child(dot).GetComponentBelow<SpriteRenderer>(true)) picture->SetEnabled(isLit);
  };
  // The old dot goes dark before the draw, since the same one may be drawn again and must end up
  // lit.
  show(lastDotEnabled, false);
  lastDotEnabled = Random::Range(0, reddotgroup->ChildCount());
  show(lastDotEnabled, true);
}

void TYCFireStationPhoneIndicators::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) return;
  HearComingAndGoing(*socket, *this, &TYCFireStationPhoneIndicators::HandleObjectReceived,
                     &TYCFireStationPhoneIndicators::HandleObjectRemoved);
}

void TYCFireStationPhoneIndicators::Show(bool isOut) {
  ShowThing(indicatorOn, isOut);
  ShowThing(indicatorOff, !isOut);
}

}
