/*
 * Swaps two looks against each other and switches or re-measures a toy's colliders; a toy without
 * physics, or without a drag collider to switch, is left as it is.
 */
#include "locations/mall/stores/machine_parts.h"

#include "core/optional_parts.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

void ShowOnOrOff(bool isOn, const RSceneObject& on, const RSceneObject& off) {
  ShowThing(on, isOn);
  ShowThing(off, !isOn);
}

void LetFingersTake(Component& toy, bool mayBeTaken) {
  auto physics = toy.GetComponent<TYPhysics>();
  if (physics && physics->DraggableCollider()) physics->DraggableCollider()->SetEnabled(mayBeTaken);
}

void RefitToPicture(Component& toy) {
  auto physics = toy.GetComponent<TYPhysics>();
  if (!physics) return;
  physics->UpdateDragCollider();
  physics->UpdateSupportCollider();
}

}
