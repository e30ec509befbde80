/*
 * Turns the fan and the windmill by one full turn after another, and flips the wind sock between
 * two pictures until it is tapped again.
 */
#include "locations/fire_station/wind_props.h"

#include "core/motions.h"
#include "core/optional_parts.h"

namespace Tillory::Custom {

void TYCFireStationFan::Show() {
  // Ends the turning that may still run, so that switching on again never leaves two of them.
  StopAllRoutines();
  if (isOn) StartRoutine(Rotation());
  PlayOrStop(particleInstantiate, isOn);
}

Routine TYCFireStationFan::Rotation() {
  if (rotatingfan <= 0) ComplainOnce("a turn takes no time");
  while (rotatingfan > 0 && co_await TurnBy(Fan, -360, rotatingfan)) {
  }
}

Routine TYCFireStationWindGen::RotatingWind() {
  while (co_await TurnBy(windgen, -360, 1.3f)) {
  }
}

// ---- The wind sock

void TYCFireStationWindShock::OnStarted() {
  if (!Needs(FillFromCildren(ren), "its picture")) return;
  original = ren->sprite;
  originalT = ren->transform.LocalPosition();
}

// It goes on after that.
void TYCFireStationWindShock::OnBeforeSave() {
  // The save gets the resting picture and place, not one of the flutter's.
  if (!isOff) Rest();
}

void TYCFireStationWindShock::Rest() {
  ren->sprite = original;
  ren->transform.SetLocalPosition(originalT);
}

void TYCFireStationWindShock::OnPointerDown(Sender, Vector2) {
  if (!ren) return;
  isOff = !isOff;
  if (isOff) {
    StopAllRoutines();
    ac.Stop();
    Rest();
  } else {
    StartRoutine(BeginFlicker());
    ac.Play();
  }
}

Routine TYCFireStationWindShock::BeginFlicker() {
  while (true) {
    co_await Seconds(std::max(FlickerTime, 0.05f));
    // Anything but Sprite1 is followed by Sprite1, so the flutter also picks up again from the
    // resting picture.
    bool isFirst = ren->sprite == Sprite1;
    ren->transform.SetLocalPosition({isFirst ? 0.966f : 0.956f, 1.769f, -0.01f});
    ren->sprite = isFirst ? Sprite2 : Sprite1;
  }
}

}
