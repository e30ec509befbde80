/*
 * Turns a locker with several sides: one side is in view and the others wait far above.
 * TurningLocker does the work and gets its parts from Settings, which the closet and the
 * mannequins each fill in. Turn changes index and starts DoThings, which shuts an open door, swaps
 * the sides, turns the wheel and opens the door again. Parts has to refer to the owner's index,
 * not copy it: Turn writes it through one Parts, and DoThings reads it from another.
 */
#include "locations/dance_school/turning_lockers.h"

#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

// Each side is a third of a turn: index 0, 1 and 2 put the wheel at 0, -120 and -240 degrees.
constexpr float degreesPerSide = -120, farAbove = 99;

void TurningLocker::OnStarted() {
  auto parts = Settings();
  if (!Needs(parts.sides, "what it turns")) return;
  // Without sides the upper bound would be -1, below the lower one, which std::clamp does not
  // allow; hence the return above.
  parts.index = std::clamp(parts.index, 0, static_cast<int32_t>(parts.sides.size()) - 1);
  ShowSide();
  if (parts.wheel) parts.wheel->transform.SetLocalEulerAngles({0, 0, degreesPerSide * static_cast<float>(parts.index)});
}

void TurningLocker::Turn(int step) {
  auto parts = Settings();
  auto count = static_cast<int32_t>(parts.sides.size());
  if (isTurning || count == 0) return;
  // Adding count keeps a step back from going negative: from 0 of 3 sides, -1 gives 2.
  parts.index = (parts.index + step + count) % count;
  turning = StartRoutine(DoThings());
}

Routine TurningLocker::DoThings() {
  isTurning = true;
  LetPress(false);
  auto door = Settings().door;
  while (door && door->isPlaying) co_await NextFrame();
  // Read only once the door has come to rest. It is a member so that OnBeforeSave can still open
  // the door if it cuts this routine off.
  opensAgain = door && door->IsOpen();
  if (opensAgain) {
    door->PlayAnimation();
    co_await Seconds(0.3f);
  }
  ShowSide();
  RotateWheel(degreesPerSide * static_cast<float>(Settings().index));
  // PlayAnimation also shuts an open door, so it is played only if the door is still shut.
  if (opensAgain && door && !door->IsOpen()) door->PlayAnimation();
  opensAgain = false;
  // The wheel needs 0.3 seconds, so the buttons come back after it has stopped.
  co_await Seconds(0.4f);
  LetPress(true);
  isTurning = false;
}

void TurningLocker::OnBeforeSave() {
  if (!isTurning) return;
  StopRoutine(turning);
  isTurning = false;
  auto parts = Settings();
  if (parts.wheel) Tween::Stop(*parts.wheel, {.kind = TweenKind::Rotate});
  // The base's own version puts sides and wheel at the new index at once. The derived ones would
  // add their listeners a second time.
  TurningLocker::OnStarted();
  if (std::exchange(opensAgain, false) && parts.door) {
    Rewind(parts.door);
    parts.door->PlayAnimation();
  }
  LetPress(true);
}

void TurningLocker::ShowSide() {
  auto parts = Settings();
  for (int i = 0; i < std::ssize(parts.sides); ++i) {
    for (auto& part : parts.sides[static_cast<size_t>(i)]) {
      if (part) part->SetLocalPosition({0, i == parts.index ? 0 : farAbove, 0});
    }
  }
}

void TurningLocker::RotateWheel(float angle) {
  if (auto wheel = Settings().wheel)
    Tween::RotateTo(*wheel, {.z = angle, .time = 0.3f, .easetype = Ease::linear, .islocal = true});
}

void TurningLocker::LetPress(bool canPress) {
  for (auto& button : Settings().buttons) SwitchOnOrOff(button ? button->GetComponent<Collider>() : nullptr, canPress);
}

// ---- Closet

TurningLocker::Parts TYCDanceSchoolClosetChanger::Settings() {
  std::vector<std::vector<Ref<Transform>>> sides;
  for (size_t i = 0; i < cabinets.size(); ++i) {
    auto& cabinet = cabinets[i].found;
    // A cabinet with no socket of its own gets a null here, which ShowSide skips.
    sides.push_back(
        {cabinet ? cabinet->transform.Handle<Transform>() : nullptr, i < sockets.size() ? sockets[i] : nullptr});
  }
  return {wheel,
          lockerDoor.GetTarget<Extensions::TYEClickObjectAnimation>(),
          {leftArrow, rightArrow, wheelClick},
          sides,
          index};
}

void TYCDanceSchoolClosetChanger::OnStarted() {
  leftArrow->OnPointerDown.Add(*this, &TYCDanceSchoolClosetChanger::TurnBack);
  rightArrow->OnPointerDown.Add(*this, &TYCDanceSchoolClosetChanger::TurnOn);
  wheelClick->OnPointerDown.Add(*this, &TYCDanceSchoolClosetChanger::TurnOn);
  TurningLocker::OnStarted();
}

// ---- Mannequins

TurningLocker::Parts TYCDanceSchoolMannequinsWheel::Settings() {
  std::vector<std::vector<Ref<Transform>>> sides;
  for (auto& list : scrollableLists) sides.push_back({list});
  return {wheel, lockerDoor.GetTarget<Extensions::TYEClickObjectAnimation>(), {wheelClick}, sides, index};
}

void TYCDanceSchoolMannequinsWheel::OnStarted() {
  wheelClick->OnPointerDown.Add(*this, &TYCDanceSchoolMannequinsWheel::TurnOn);
  TurningLocker::OnStarted();
}

}
