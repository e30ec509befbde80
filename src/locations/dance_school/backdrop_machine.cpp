/*
 * Lets buttons page through pictures and hang the matching backdrop on the stage. The arrows
 * change index and the screen alone; the stage follows when the third button is pressed, or at the
 * start. Each press also shows a pressed button for half a second.
 */
#include "locations/dance_school/backdrop_machine.h"

#include "core/optional_parts.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

void TYCDanceSchoolBgMachine::OnStarted() {
  leftArrow->OnPointerDown.Add(*this, &TYCDanceSchoolBgMachine::LeftArrow_OnPointerDown);
  rightArrow->OnPointerDown.Add(*this, &TYCDanceSchoolBgMachine::RightArrow_OnPointerDown);
  applyArrow->OnPointerDown.Add(*this, &TYCDanceSchoolBgMachine::ApplyArrow_OnPointerDown);
  // A stored index may lie past a shorter list: with four pictures, 9 becomes 3. The list must
  // hold at least one picture, here as well as in Page().
  index = std::clamp(index, 0, static_cast<int32_t>(machineBGs.size()) - 1);
  ShowPage();
  ShowBackdrop();
  SetButtonsBack();
}

void TYCDanceSchoolBgMachine::Page(int step, const RSceneObject& pressed) {
  auto count = static_cast<int32_t>(machineBGs.size());
  // Adding the count keeps a step back from going below zero: with four pictures, 0 - 1 + 4 gives
  // 3.
  index = (index + step + count) % count;
  ShowPage();
  Press(pressed);
}

void TYCDanceSchoolBgMachine::ApplyArrow_OnPointerDown() {
  ShowBackdrop();
  Press(applyPressed);
}

void TYCDanceSchoolBgMachine::ShowPage() {
  auto screen = machineBg.GetTarget<SpriteRenderer>();
  if (Needs(screen, "its screen")) screen->sprite = machineBGs[static_cast<size_t>(index)];
}

void TYCDanceSchoolBgMachine::ShowBackdrop() {
  for (int i = 0; i < std::ssize(stageBackdrops); ++i) {
    // If there is no backdrop at this index, all of them are hidden.
    if (auto& backdrop = stageBackdrops[static_cast<size_t>(i)].found) backdrop->SetActive(i == index);
  }
}

void TYCDanceSchoolBgMachine::Press(const RSceneObject& pressed) {
  // The earlier release is dropped so that the newest button gets its full time. Pressed at 0 and
  // 0.3 seconds, both are let go at 0.8.
  CancelCalls("SetButtonsBack");
  ShowThing(pressed.found, true);
  CallLater("SetButtonsBack", 0.5f);
}

void TYCDanceSchoolBgMachine::SetButtonsBack() {
  for (auto* pressed : {&leftPressed, &rightPressed, &applyPressed}) {
    ShowThing(pressed->found, false);
  }
}

}
