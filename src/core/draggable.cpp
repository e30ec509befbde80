/*
 * While a finger holds it, the object has no parent and takes no part in the physics; it follows
 * at a constant distance and falls again when let go.
 */
#include "core/draggable.h"

#include "engine/physics/body.h"

namespace Tillory::Core {

void TYDraggableObject::PointerDown(Vector2 position) {
  // Grabbed at 3 while it stands at 5, it stays 2 ahead.
  pointerOffset = WorldPosition() - position;
  isMoving = true;
  transform.SetParent(nullptr);
  if (auto body = GetComponent<RigidBody>()) {
    body->SetType(BodyType::Kinematic);
    body->SetSimulated(false);
  }
}

bool TYDraggableObject::PointerHold(Vector2 position, int pointerIndex) {
  SetWorldPosition(position + pointerOffset);
  UpdateSorting(pointerIndex, SpriteLayer::S_DRAGGABLE);
  return true;
}

void TYDraggableObject::PointerDrag(Vector2, Vector2) {}

void TYDraggableObject::PointerUp(Vector2) {
  isMoving = false;
  BeginDrop();
}

void TYDraggableObject::BeginDrop() {
  if (auto body = GetComponent<RigidBody>()) {
    body->SetSimulated(true);
    body->SetType(BodyType::Dynamic);
  }
}

}
