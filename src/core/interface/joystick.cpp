/*
 * Moves the knob of a stick each frame towards the finger that pressed last, or back to its base
 * when there is none, and reports the deflection while it is held.
 */
#include "core/interface/joystick.h"

#include "core/utilities.h"
#include "engine/interface/pointers.h"

namespace Tillory::Core {

void TYJoystick::OnStarted() {
  if (joystick) target = joystick->transform.Position();
}

void TYJoystick::OnPointerDown(const Pointer& pointer) {
  pointerID = pointer.id;
  finger = pointer.world;
}

void TYJoystick::OnPointerDrag(const Pointer& pointer) {
  if (pointer.id == pointerID) finger = pointer.world;
}

void TYJoystick::OnFrame() {
  // The radius is a divisor below.
  if (!Needs(radius, "radius")) return;
  Vector2 base = transform.Position();
  joystick->transform.SetPosition({target, 0});
  if (pointerID == nobody) {
    target = Lerp(target, base, Clamp01(6 * Clock::FrameSeconds()));
    return;
  }
  target = Lerp(target, TYUtilities::MoveTowards(base, finger, radius), Clamp01(12 * Clock::FrameSeconds()));
  joystick->transform.SetPosition({target, 0});
  Vector2 deflection = (target - base) / radius;
  // Multiplying by its own length keeps the direction and squares the length, so small movements
  // near the middle count for less.
  dragged(Vector3(deflection * deflection.Length(), 0));
}

}
