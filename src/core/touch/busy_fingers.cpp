/*
 * Marks a screen with a time until which it ignores fingers, lets further presses push that time
 * back, and looks for such marks from a thing up through its parents.
 */
#include "core/touch/busy_fingers.h"

#include "core/rooms/camera_manager.h"

namespace Tillory::Core {

void IgnoreBusyFingers(SceneObject& screen, double mostSeconds) {
  constexpr double seconds = 1.5;
  auto mark = screen.GetComponent<TYBusyFingers>();
  if (!mark) mark = screen.AddComponent<TYBusyFingers>();
  mark->until = Clock::Now() + seconds;
  mark->latest = Clock::Now() + mostSeconds;
}

void TYBusyFingers::OnCreated() { TYCameraManager::Instance()->onPointerDown.Add(*this, &TYBusyFingers::GoOn); }

// Also beside the screen: moles pop up there.
void TYBusyFingers::GoOn() {
  constexpr double rest = 1;
  // With at most 5 seconds, a press at 1.2 moves the end from 1.5 to 2.2, and none moves it past
  // 5. Once the time is over, a press doesn't start it again.
  if (Clock::Now() < until) until = std::min(std::max(until, Clock::Now() + rest), latest);
}

bool IgnoresFingers(const SceneObject& thing) {
  for (const Transform* at = &thing.transform; at; at = at->ParentPointer()) {
    auto mark = at->GetComponent<TYBusyFingers>();
    if (mark && Clock::Now() < mark->until) return true;
  }
  return false;
}

}
