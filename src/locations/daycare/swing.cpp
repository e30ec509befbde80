/*
 * Swings seat and ropes together, from rest to one side, back and to the other, two seconds for
 * the whole round.
 */
#include "locations/daycare/swing.h"

#include "core/motions.h"

namespace Tillory::Custom {

void TYCDaycareSwing::Show() {
  if (!leftRope || !rightRope || !parentObj) return;
  // Old motions would pull against the new ones.
  StopAllRoutines();
  StartRoutine(isOn ? MoveSwing() : Routine(GoTo(0, 0, 1)));
}

Routine TYCDaycareSwing::MoveSwing() {
  constexpr float quarter = 0.5f;
  for (float side = 1; parentObj; side = -side) {
    co_await GoTo(side, 1, quarter);
    co_await GoTo(0, 0, quarter);
  }
}

// To a share of its reach.
Motion TYCDaycareSwing::GoTo(float side, float lift, float seconds) {
  // The ropes run beside the seat; callers wait only for the seat's motion.
  StartRoutine(TurnTo(leftRope, side * rotation, seconds));
  StartRoutine(TurnTo(rightRope, side * rotation, seconds));
  return MoveLocalTo(parentObj, {side * xmovement, lift * ymovement}, seconds);
}

}
