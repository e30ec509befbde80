#pragma once
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"

namespace Tillory::Extensions {

// For a toy that shows another picture: it is touched where that is, and stands on its lower edge.
inline void RefitToPictures(TYDraggableObject& toy) {
  toy.Physics()->UpdateDragCollider();
  toy.Physics()->UpdateSupportCollider();
}

}
