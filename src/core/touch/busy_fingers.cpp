#include "core/touch/busy_fingers.h"

namespace Tillory::Core {

void IgnoreBusyFingers(SceneObject& screen) {
  constexpr double seconds = 1.5, most = 4;
  auto mark = screen.GetComponent<TYBusyFingers>();
  if (!mark) mark = screen.AddComponent<TYBusyFingers>();
  mark->until = Clock::Now() + seconds;
  mark->latest = Clock::Now() + most;
}

bool IgnoresFingers(const SceneObject& thing) {
  constexpr double rest = 1;
  for (const Transform* at = &thing.transform; at; at = at->ParentPointer()) {
    auto mark = at->GetComponent<TYBusyFingers>();
    if (!mark || Clock::Now() >= mark->until) continue;
    mark->until = std::min(std::max(mark->until, Clock::Now() + rest), mark->latest);
    return true;
  }
  return false;
}

}
