/*
 * Each tap shows the next scene on the computer and the photo screen together, and starts again
 * after the last.
 */
#include "locations/beauty_contest/computer_screen.h"

namespace Tillory::Custom::BeautyContest {

void TYCBeautyContestComputerScreen::OnPointerDown(Sender, Vector2) {
  PlaySound(tapSound, {.is3D = true, .target = photoScreen ? photoScreen->transform : transform});
  Show(currentBackgroundIndex + 1);
}

void TYCBeautyContestComputerScreen::Show(int32_t index) {
  auto scenes = static_cast<int32_t>(std::min(computerBGs.size(), photoScreenBGs.size()));
  if (!Needs(scenes, "a scene for both displays")) return;
  // Of three scenes, 2 is the last: the next tap asks for 3 and gets 0. So does an index below
  // zero.
  currentBackgroundIndex = index >= 0 && index < scenes ? index : 0;
  auto scene = static_cast<size_t>(currentBackgroundIndex);
  if (computerScreen) computerScreen->sprite = computerBGs[scene];
  if (photoScreen) photoScreen->sprite = photoScreenBGs[scene];
}

}
