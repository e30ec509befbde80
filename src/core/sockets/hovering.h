#pragma once
#include "core/sockets/sensitive.h"
#include "core/toys/tags.h"

namespace Tillory::Core {

// A place that hears of toys held over it and never takes them: the mouth of a character. It notices those that carry
// its tag.
class TYHovering : public ISensitive {
 public:
  TYTagsDefinitions::SensitiveType hoverTag;

  // With the toy and the finger's place in the world.
  DelegatePositionedDraggable OnDraggableEnterRegion;
  DelegatePositionedDraggable OnDraggableHoldHover;  // each frame
  DelegatePositionedDraggable OnDragOverRegion;
  DelegatePositionedDraggable OnDraggableLeaveRegion;
  DelegatePositionedDraggable OnDraggableDropOverRegion;  // after it has left

  void DragOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) override;
  void HoldOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) override;
  void DropOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) override;
  void EnterRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) override;
  void LeaveRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) override;
  bool IsFor(const TYDraggableObject& draggable) const override;
};

}
