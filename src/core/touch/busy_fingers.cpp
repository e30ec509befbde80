#include "core/touch/busy_fingers.h"

namespace Tillory::Core {

void IgnoreBusyFingers(SceneObject& screen) {
  constexpr double seconds = 1.5;
  auto mark = screen.GetComponent<TYBusyFingers>();
  if (!mark) mark = screen.AddComponent<TYBusyFingers>();
  mark->until = Clock::Now() + seconds;
}

bool IgnoresFingers(const SceneObject& thing) {
  for (const Transform* at = &thing.transform; at; at = at->ParentPointer()) {
    auto mark = at->GetComponent<TYBusyFingers>();
    if (mark && Clock::Now() < mark->until) return true;
  }
  return false;
}

}
