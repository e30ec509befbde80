/*
 * Works out the sorting order anew in each frame from the object's lowest y. A draggable toy is
 * measured by its support collider, a plain picture by its drawn bounds.
 */
#include "locations/mall/update_order.h"

#include "core/reports/logging.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"

namespace Tillory::Costum::Mall {

void TYCMallUpdateOrder::OnFrame() {
  if (auto toy = GetComponent<TYDraggableObject>()) {
    auto foot = toy->Physics() ? toy->Physics()->SupportCollider() : nullptr;
    // A toy without a support collider keeps its order; it does not fall back to its picture.
    if (!Needs(foot, "support collider")) return;
    toy->SetSortingOrder(TYUtilities::GetOrderByY(foot->Bounds().Min().y));
    TYCDebugLogDisplayer::OwnPrinter(object.name, " TYDraggableObject updated!");
  } else if (auto picture = GetComponent<SpriteRenderer>()) {
    TYCDebugLogDisplayer::OwnPrinter(object.name, " SpriteRenderer updated!");
    picture->sortingOrder = TYUtilities::GetOrderByY(picture->Bounds().Min().y);
  } else {
    TYCDebugLogDisplayer::OwnPrinter(object.name, " has neither a TYDraggableObject nor a SpriteRenderer.");
  }
}

}
