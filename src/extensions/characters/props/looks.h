#pragma once
#include "core/toys/physics_link.h"

namespace Tillory::Extensions {

// A toy that shows another picture is touched where that is, and stands on its lower edge.
inline void FitToNewLook(const Component& toy) {
  auto physics = toy.GetComponent<Core::TYPhysics>();
  if (!physics) return;
  physics->UpdateDragCollider();
  physics->UpdateSupportCollider();
}

}
