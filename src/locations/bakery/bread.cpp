/*
 * Animates a wooden baker with four routines that run side by side, and keeps toys with a certain
 * word in their name from a socket. The baker's resting angles and heights are read at the start,
 * and each routine ends on them.
 */
#include "locations/bakery/bread.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom::Bakery {

void TYCBakeryBreadAnimation::OnStarted() {
  defaultLeftRotation = breadLeft->LocalAngle();
  defaultRightRotation = breadRight->LocalAngle();
  defaultHatPos = hat->LocalPosition().y;
  defaultRollerPos = roller->LocalPosition().y;
  for (auto& part : {breadLeft, breadRight, hat, roller}) RestsHere(*part);
}

void TYCBakeryBreadAnimation::OnPointerDown(Sender, Vector2) {
  // One handle stands for all four routines, as they last equally long: 3 × (0.15 + 0.3) + 0.15 =
  // 1.5 seconds for the dough and 3 × 2 × 0.25 = 1.5 for hat and roller. Change one of these times
  // and the others must follow.
  if (flapping.IsRunning()) return;
  StartRoutine(UpDownAnimation(hat, upperHatPos, defaultHatPos));
  StartRoutine(UpDownAnimation(roller, lowerRollerPos, defaultRollerPos));
  StartRoutine(RotateAnimation(breadLeft, upperLeftLimit, defaultLeftRotation, lowerLeftLimit));
  flapping = StartRoutine(RotateAnimation(breadRight, upperRightLimit, defaultRightRotation, lowerRightLimit));
}

Routine TYCBakeryBreadAnimation::RotateAnimation(Ref<Transform> bread, float upper, float rest, float lower) {
  for (int i = 0; i < 3; ++i) {
    co_await TurnTo(bread, upper, 0.15f);
    co_await TurnTo(bread, lower, 0.3f);
  }
  co_await TurnTo(bread, rest, 0.15f);
}

Routine TYCBakeryBreadAnimation::UpDownAnimation(Ref<Transform> part, float target, float rest) {
  // Read once and used for every move, so that the part goes straight up and down.
  float x = part->LocalPosition().x;
  for (int i = 0; i < 3; ++i) {
    for (float y : {target, rest}) co_await MoveLocalTo(part, {x, y}, 0.25f);
  }
}

}

namespace Tillory::Custom {

void TYCBakeryComponentAccepter::OnCreated() { Guard(GetComponent<TYSocket>()); }

// True means that the socket ignores the toy.
bool TYCBakeryComponentAccepter::IgnoreThis(TYDraggableObject& toy, Vector2) { return HasWord(toy.object.name, namee); }

}
