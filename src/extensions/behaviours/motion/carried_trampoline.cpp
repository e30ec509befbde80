/*
 * Drops the bouncers of a carried trampoline: LeaveBehind switches the mat off and starts their
 * fall, and the finger's release switches it on again.
 */
#include "extensions/behaviours/motion/carried_trampoline.h"

#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/motion/jump.h"

namespace Tillory::Extensions {

void CarriedTrampoline::LeaveBehind(const Ref<SceneObject>& floor) {
  auto mat = col ? col->GetComponent<EdgeCollider>() : nullptr;
  if (!mat || !mat->IsEnabled()) return;
  // The mat being off also marks the work as done, so that repeated calls return early until the
  // release.
  SwitchOff(*mat);
  for (auto& toy : col->transform.GetComponentsBelow<TYDraggableObject>()) {
    if (toy->transform.Parent() != col->transform) continue;  // somebody's hat
    if (floor) TYUtilities::SetParent(*toy, floor->transform);
    toy->BeginDrop();
  }
  if (auto jumping = GetComponentBelow<Custom::TYCHomeJump>()) jumping->items.clear();
}

void CarriedTrampoline::OnPointerUp(Sender, Vector2) {
  if (auto mat = col ? col->GetComponent<EdgeCollider>() : nullptr) SwitchOn(*mat);
}

}
