/*
 * Links an umbrella with its string, and lets a reflector be both tapped and aimed. Umbrella and
 * string each hold a reference to the other: the string asks whether the umbrella is open, and the
 * umbrella resets the string's isOn whenever it is tapped. The reflector decides between tap and
 * aim by how far the finger has moved since the press.
 */
#include "locations/fashion_show/studio_lights.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rest.h"

namespace Tillory::Custom {

void TYCFashionShowPhotoUmbrella::OnPointerDown(Sender, Vector2) {
  auto cord = stringSwitch.Target() ? stringSwitch.Target()->GetComponent<TYCFashionShowUmbrellaString>() : nullptr;
  // Otherwise the string would believe the lamp still lit, and the next pull would only put it out
  // again.
  if (cord) cord->isOn = false;
  ShowThing(lightt, false);
  PlaySound(isOn ? open : close, {.is3D = true, .target = transform});
  isOn = !isOn;
  ShowThing(umbrellaOn, isOn);
  ShowThing(umbrellaOff, !isOn);
}

void TYCFashionShowUmbrellaString::OnStarted() { RestsHere(transform); }

void TYCFashionShowUmbrellaString::OnPointerDown(Sender, Vector2) {
  // A second pull would take the lowered place for the resting one and leave the string hanging
  // too low.
  if (!pull.IsRunning()) pull = StartRoutine(Pull());
}

Routine TYCFashionShowUmbrellaString::Pull() {
  Vector2 place = LocalPosition();
  co_await MoveLocalTo(*this, place - Vector2(0, 0.3f), 0.25f);
  SwitchLamp();
  co_await MoveLocalTo(*this, place, 0.25f);
}

void TYCFashionShowUmbrellaString::SwitchLamp() {
  auto umbrella =
      umbrellaStatus.Target() ? umbrellaStatus.Target()->GetComponent<TYCFashionShowPhotoUmbrella>() : nullptr;
  // Under a shut umbrella isOn keeps its value, though a sound is still played.
  if (umbrella && umbrella->isOn) ShowThing(lightOn, isOn = !isOn);
  PlaySound(isOn ? goingOn : goingOff, {.is3D = true, .target = transform});
}

void TYCFashionShowReflectorRotating::OnStarted() {
  isOn = lightt.Target() && lightt.Target()->IsActiveSelf();  // as it was left
  TapSwitch::OnStarted();
}

void TYCFashionShowReflectorRotating::Show() { ShowThing(lightt, isOn); }

void TYCFashionShowReflectorRotating::OnPointerDown(Sender, Vector2 position) {
  pressedAt = position;
  // A dark light goes on at the press, a lit one goes out only at the release, unless the finger
  // has aimed by then.
  goesOut = isOn;
  if (!isOn) Switch();
}

void TYCFashionShowReflectorRotating::OnPointerUp(Sender, Vector2) {
  if (std::exchange(goesOut, false)) Switch();
}

void TYCFashionShowReflectorRotating::OnPointerDrag(Sender, Vector2 position) {
  constexpr float aiming = 0.3f;
  // Smaller movements still count as a tap.
  if (Distance(position, pressedAt) < aiming) return;
  goesOut = false;
  Vector2 way = position - WorldPosition();
  // Mirrored, the angle is worked out as if to the right and then negated: a finger at (-1, 1)
  // gives 45, and the part turns to -45.
  if (isFlipped) way.x = -way.x;
  float raised = Clamp(std::atan2(way.y, way.x) * radiansToDegrees, -10.f, 45.f);
  if (rotatingPart.Target()) rotatingPart.Target()->transform.SetEulerAngles({0, 0, isFlipped ? -raised : raised});
}

}
