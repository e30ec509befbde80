/*
 * Touch events note which arrow is pressed and begin the drive; OnFrame then calls Drive until
 * neither arrow counts, and ends it. A derived class has to call ListenToArrows first, or no press
 * arrives.
 */
#include "locations/hospital/arrows.h"

#include "engine/time/clock.h"

namespace Tillory::Custom::Hospital {

void ArrowDriven::ListenToArrows() {
  for (auto& arrow : {leftBut, rightBut}) {
    arrow->OnPointerDown.Add(*this, &ArrowDriven::HandleArrowDown);
    arrow->OnPointerHold.Add(*this, &ArrowDriven::HandleArrowHold);
  }
}

void ArrowDriven::HandleArrowDown(Sender arrow, Vector2) {
  Pressed(arrow).until = Clock::Now() + 1 / 3.;
  if (!std::exchange(isDriving, true)) BeginDrive();
}

void ArrowDriven::OnFrame() {
  if (!isDriving) return;
  bool goesOn = false;
  for (auto [arrow, way] : {std::pair{&left, -1}, {&right, 1}}) {
    // Reading a hold clears it, so the next frame needs a new one; a tap at 10.0 still counts
    // until about 10.33.
    if (!std::exchange(arrow->isHeld, false) && Clock::Now() >= arrow->until) continue;
    goesOn = true;
    Drive(way);
  }
  if (!goesOn) {
    isDriving = false;
    EndDrive();
  }
}

}
