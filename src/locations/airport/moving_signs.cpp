/*
 * Moves the parts of a tapped sign: OnStarted notes where they rest, and a tap stops what is
 * running and puts them back there, so that Move can read its starting place from them.
 */
#include "locations/airport/moving_signs.h"

#include "core/motions.h"
#include "core/rest.h"
#include "engine/time/tween.h"

namespace Tillory::Custom::Airport {

void MovingSign::OnStarted() {
  for (auto& part : Parts()) RestsHere(part->transform);
}

void MovingSign::OnPointerDown(Sender, Vector2) {
  StopAllRoutines();
  for (auto& part : Parts()) {
    Tween::Stop(*part);
    PutAtRest(part->transform);
  }
  StartRoutine(Move());
}

Routine TYCAirportWeighingMachineIcon::Move() {
  Vector2 up = bag->transform.LocalPosition();
  // With arrowRot 0.25 the needle turns by -90 degrees here and by 90 back below.
  StartRoutine(TurnBy(arrow, -360 * arrowRot, time, Ease::easeOutExpo));
  co_await MoveLocalTo(bag, {up.x, bagPosDown}, time, Ease::easeOutExpo);
  StartRoutine(TurnBy(arrow, 360 * arrowRot, time, Ease::easeOutExpo));
  co_await MoveLocalTo(bag, up, time, Ease::easeOutExpo);
}

Routine TYCAirportMoneyExchangeSign::Move() {
  Tween::ShakeRotation(*phone, {.z = phoneRotation, .time = time});
  co_await TurnBy(circle, -720, time, Ease::easeOutExpo);
}

Routine TYCAirportSouvenirShopIcon::Move() {
  Vector2 rest = bag->transform.LocalPosition();
  for (int step = 0; step < 8; ++step) {
    // Steps 0 to 3 go left, middle, right, middle, and 4 to 7 repeat that, so the last one leaves
    // the bag where it rested.
    bool isMiddle = step % 2 == 1, isLeft = step % 4 == 0;
    StartRoutine(TurnTo(bag, isMiddle ? 0 : isLeft ? rotate : -rotate, time, Ease::easeOutExpo));
    co_await MoveLocalTo(bag, isMiddle ? rest : Vector2(isLeft ? moveLeft : moveRight), time, Ease::easeOutExpo);
  }
}

}
