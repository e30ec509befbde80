#include "core/touch/reach.h"

namespace Tillory::Core {

void SetWithinReach(SceneObject& place, bool isWithinReach) {
  auto mark = place.GetComponent<TYOutOfReach>();
  if (!mark && !isWithinReach) mark = place.AddComponent<TYOutOfReach>();
  if (mark) mark->SetEnabled(!isWithinReach);
}

bool IsWithinReach(const SceneObject& thing) {
  for (const Transform* at = &thing.transform; at; at = at->ParentPointer()) {
    if (auto mark = at->GetComponent<TYOutOfReach>(); mark && mark->IsEnabled()) return false;
  }
  return true;
}

}
