/*
 * Passes what a held toy does over the region on to listeners, and keeps the hover records of the
 * base class up to date.
 */
#include "core/sockets/hovering.h"

#include "core/toys/draggable.h"

namespace Tillory::Core {

void TYHovering::DragOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) {
  OnDragOverRegion(sender, draggable, position);
}
// The base adds this frame's time first, so listeners read the current hover time.
void TYHovering::HoldOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) {
  ISensitive::HoldOverRegion(sender, draggable, position);
  OnDraggableHoldHover(sender, draggable, position);
}
void TYHovering::DropOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) {
  OnDraggableDropOverRegion(sender, draggable, position);
}
void TYHovering::EnterRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) {
  ISensitive::EnterRegion(sender, draggable, position);
  OnDraggableEnterRegion(sender, draggable, position);
}
// The base has erased the toy's record before listeners hear of it, so GetHoverData gives them
// nullptr.
void TYHovering::LeaveRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) {
  ISensitive::LeaveRegion(sender, draggable, position);
  OnDraggableLeaveRegion(sender, draggable, position);
}

bool TYHovering::IsFor(const TYDraggableObject& draggable) const { return draggable.ContainsHoverTag(hoverTag); }

}
