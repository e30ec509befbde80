/*
 * Follows which hover region lies under a toy's tip. Each hold call looks for the region anew and
 * compares it with the remembered one, raising exit and enter on a change and hold otherwise;
 * dragging only reports the remembered one.
 */
#include "core/sockets/hovering_detect.h"

#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"

namespace Tillory::Core {

// Whether something that can be touched lies over a region and does not belong to it.
static bool HidesRegion(IRequireOrderAndLayerUpdate& front, ISensitive& region) {
  // Parts of the region, toys sitting in a socket and whatever shares the region's parent do not
  // hide it.
  if (!TYUtilities::IsAInFront(front.SortingGroup(), region.SortingGroup())) return false;
  if (front.transform.IsBelow(region.transform)) return false;
  auto toy = FromObject<TYDraggableObject>(&front);
  if (toy && toy->HaveASocketParent()) return false;
  Transform* parent = region.transform.ParentPointer();
  return !parent || !front.transform.IsBelow(*parent);
}

void TYHoverDetect::OnPointerHold(Sender, Vector2 position) {
  auto toy = Draggable();
  if (!toy || !targetPoint) return;
  TYPhysics& physics = *toy->Physics();
  Vector2 tip = targetPoint->Position();
  auto regions = physics.GetSensitivesUnderMe(tip, true, castRadius);
  std::erase_if(regions, [&](auto& region) { return !region->IsFor(*toy); });
  auto region = ISensitive::GetSensitive(*toy, tip, regions);
  // Regions are sought at the tip, but what might cover them is sought under the finger.
  auto inputs = physics.IsOverIInputs(position);
  if (region && !inputs.empty() && HidesRegion(*inputs.front(), *region)) region = nullptr;

  auto hovering = region.As<TYHovering>();
  if (hovering != currentHovering) {
    hoverTime = 0;
    // The new region is stored before exit is raised, so listeners already find the new state.
    OnOverHoverExit(*this, std::exchange(currentHovering, hovering));
    if (region) OnOverHoverEnter(*this, hovering);
  } else if (hovering) {
    hoverTime += Clock::FrameSeconds();
    OnOverHoverHold(*this, hovering);
  }
}

void TYHoverDetect::OnPointerDrag(Sender, Vector2) {
  if (currentHovering) OnOverHoverDrag(*this, currentHovering);
}

}
