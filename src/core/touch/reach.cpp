/*
 * Marks places as shut or concealed, and answers for a thing by searching it and its parents for
 * an enabled mark.
 */
#include "core/touch/reach.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"

namespace Tillory::Core {

void SetWithinReach(SceneObject& place, bool isWithinReach) {
  auto mark = place.GetComponent<TYOutOfReach>();
  if (!mark && !isWithinReach) mark = place.AddComponent<TYOutOfReach>();
  // The mark is switched off rather than removed, and used again next time. A place that was never
  // shut gets none.
  if (mark) mark->SetEnabled(!isWithinReach);
}

void SetConcealed(TYSocket& place, bool isConcealed) {
  SetWithinReach(place.object, !isConcealed);
  // Comes after the call above, which adds the mark when it is needed.
  if (auto mark = place.GetComponent<TYOutOfReach>()) mark->conceals = isConcealed;
  for (auto& toy : place.Toys()) {
    if (auto pictures = toy->Sprites()) pictures->SetActive(!isConcealed);
  }
}

static bool IsMarked(const SceneObject& thing, bool isConcealed) {
  for (const Transform* at = &thing.transform; at; at = at->ParentPointer()) {
    auto mark = at->GetComponent<TYOutOfReach>();
    // A mark that only shuts counts for reach but not for concealment; one that conceals counts
    // for both.
    if (mark && mark->IsEnabled() && (mark->conceals || !isConcealed)) return true;
  }
  return false;
}

bool IsWithinReach(const SceneObject& thing) { return !IsMarked(thing, false); }
bool IsConcealed(const SceneObject& thing) { return IsMarked(thing, true); }

}
