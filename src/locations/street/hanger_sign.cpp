/*
 * Runs through a sign's pictures and back at a tap, one at a time, and then returns to the resting
 * pattern. A tap during a run starts nothing. A save ends the run early and restores that pattern,
 * so no half-finished state is stored.
 */
#include "locations/street/hanger_sign.h"

namespace Tillory::Custom::Street {

void TYCStreetHangerSign::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  if (!running.IsRunning()) running = StartRoutine(Animate());
}

Routine TYCStreetHangerSign::Animate() {
  size_t count = pictureObjects.size();
  for (size_t i = 0; i < count; ++i) {
    if (i > 0) Show(i - 1, false);
    Show(i, true);
    co_await Seconds(delay);
  }
  // The way back begins with the last picture, which has no follower to hide and so lasts for two
  // delays: three pictures run 0, 1, 2, 2, 1.
  for (size_t i = count - 1; i > 0; --i) {
    Show(i, true);
    if (i + 1 < count) Show(i + 1, false);
    co_await Seconds(delay);
  }
  Show(0, false);
  co_await Seconds(0.1f);
  StopAnimation();
}

void TYCStreetHangerSign::Show(size_t picture, bool isShown) {
  if (pictureObjects[picture]) pictureObjects[picture]->SetActive(isShown);
}

void TYCStreetHangerSign::StopAnimation() {
  for (size_t i = 0; i < pictureObjects.size(); ++i) Show(i, i % 2 == 0);
}

void TYCStreetHangerSign::OnBeforeSave() {
  if (!running.IsRunning()) return;
  StopRoutine(running);
  StopAnimation();
}

}
