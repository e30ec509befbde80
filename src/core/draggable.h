#pragma once
#include "core/input.h"
#include "core/sorting.h"

namespace Tillory::Core {

// Something that can be picked up. So far it only goes where the finger goes, and falls when it is let go.
class TYDraggableObject : public IRequireOrderAndLayerUpdate, public IInput {
 public:
  void PointerDown(Vector2 position) final;
  void PointerUp(Vector2 position) final;
  bool PointerHold(Vector2 position, int pointerIndex) final;
  void PointerDrag(Vector2 position, Vector2 delta) final;

  bool IsMoving() const { return isMoving; }
  bool HaveASocketParent() const { return false; }
  void BeginDrop();

 private:
  Vector2 pointerOffset;
  bool isMoving = false;
};

}
