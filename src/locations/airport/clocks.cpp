/*
 * Turns clock hands clockwise by a random part of a turn, on a tap or on a timer.
 */
#include "locations/airport/clocks.h"

#include "core/touch/clickable.h"
#include "engine/time/tween.h"

namespace Tillory::Custom::Airport {

// Less than a turn, clockwise.
static void Spin(Transform& hand, float turn, float seconds) {
  Tween::RotateBy(hand.object, {.z = -turn, .time = seconds, .easetype = Ease::easeInOutSine});
}

void TYCAirportClocks::OnStarted() {
  // A pretended tap, so the hands stand at random from the start.
  if (auto clickable = Clickable(); Needs(clickable, "a clickable")) clickable->SimulatePointerDown({});
}

void TYCAirportClocks::OnPointerDown(Sender, Vector2) {
  if (!Needs(NumOfChilds() >= 2, "a hand for hours and one for minutes")) return;
  for (int hand : {0, 1}) Spin(transform.Child(hand), Random::Range(0.f, 1.f), 1);
}

void TYCAirportMiniClock::RotateClock() {
  // One number is both angle and seconds: half a turn takes half a second.
  float turn = Random::Range(0.f, 1.f);
  Spin(transform, turn, turn);
}

}
