/*
 * Decides whether a spot inside a socket or hover region accepts a toy. The region first checks
 * through ShouldValidate that the spot serves its kind, then ValidateDraggable compares the number
 * or tag and measures the reach. A tagged spot also listens to its socket, so that it can clear
 * out earlier toys before a new one is received.
 */
#include "core/sockets/sensitive_target.h"

#include "core/reports/logging.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"

namespace Tillory::Core {

void TYSensitiveTargetBase::OnCreated() {
  if (!GetComponentAbove<ISensitive>()) TYCDebugLogDisplayer::OwnPrinter(*this, " needs a sensitive in parent!");
}

// Every bit of the asked kinds must be set in targets. Asking for Hover (2) of a spot with Socket
// (1) leaves bit 2 over and fails; with both set (3) nothing is left over.
bool TYSensitiveTargetBase::IsComppatibleWith(SensitiveTarget kinds) const {
  return (static_cast<int>(kinds) & ~static_cast<int>(targets)) == 0;
}

bool TYSensitiveTargetBase::ShouldValidate(const ISensitive& region) const {
  if (region.Class().IsA(ClassTable<TYSocket>::info)) return IsComppatibleWith(SensitiveTarget::Socket);
  return region.Class().IsA(ClassTable<TYHovering>::info) && IsComppatibleWith(SensitiveTarget::Hover);
}

std::vector<Ref<TYDraggableObject>> TYSensitiveTargetBase::DraggablesList() const {
  return GetComponentsBelow<TYDraggableObject>();
}

// A switched-off spot accepts nothing, not even with radius 0. Otherwise the toy's sweepType
// decides what is measured: its collider, its pivot, the finger or a box of its own.
bool TYSensitiveTargetBase::IsDraggableInRadius(TYDraggableObject& draggable, Vector2 pointerPosition) const {
  if (!IsActiveAndEnabled()) return false;
  if (radius == 0) return true;
  TYPhysics& physics = *draggable.Physics();
  switch (physics.sweepType) {
    case SweepType::PhysicsCast: {
      auto collider = physics.DraggableCollider();
      ShapeHit hit;
      // Tests a disc of the spot's radius against the collider's shape, so a big toy can reach the
      // spot with its edge. A collider that is off or on another layer doesn't count.
      return collider && collider->IsActiveAndEnabled() && collider->object.Layer() == PhysicsLayer::L_INTERACTIVE() &&
             collider->WorldShape().Cast(ConvexPiece::Disc(radius), Anchor(), {}, 0, hit);
    }
    case SweepType::RaycastFromPivot:
      return Distance(Anchor(), draggable.WorldPosition()) < radius;
    case SweepType::RaycastFromMouse:
      return Distance(Anchor(), pointerPosition) < radius;
    case SweepType::UseCustom:
      return Intersects(Anchor(), physics.boxSize, draggable.WorldPosition() + physics.boxOffset);
  }
  throw std::runtime_error("This should not happen!!!");
}

bool TYSensitiveTargetBase::Intersects(Vector2 circle, Vector2 boxSize, Vector2 box) const {
  float x = std::abs(circle.x - box.x) - boxSize.x / 2, y = std::abs(circle.y - box.y) - boxSize.y / 2;
  if (x > radius || y > radius) return false;
  return x <= 0 || y <= 0 || x * x + y * y <= radius * radius;
}

bool TYSimpleSensitiveTarget::ValidateDraggable(TYDraggableObject& draggable, Vector2 pointerPosition) {
  return ID == TYUtilities::GetIdentifier(draggable) && IsDraggableInRadius(draggable, pointerPosition);
}

void TYTaggedSensitiveTarget::OnCreated() {
  TYSensitiveTargetBase::OnCreated();
  if (auto socket = GetComponentAbove<TYSocket>()) {
    socket->OnBeforeReceivedObject.Add(*this, &TYTaggedSensitiveTarget::OnReceivedObject);
  }
}

bool TYTaggedSensitiveTarget::ValidateDraggable(TYDraggableObject& draggable, Vector2 pointerPosition) {
  // The tag counts only in a role that the spot serves: a toy that has it just as a hover tag is
  // refused by a spot for sockets alone.
  bool isWanted = (IsComppatibleWith(SensitiveTarget::Hover) && draggable.ContainsHoverTag(tagName)) ||
                  (IsComppatibleWith(SensitiveTarget::Socket) && draggable.ContainsSocketTag(tagName));
  return isWanted && IsDraggableInRadius(draggable, pointerPosition);
}

void TYTaggedSensitiveTarget::OnReceivedObject(TYSocket& socket, TYDraggableObject& draggable) {
  auto* data = socket.GetHoverData(draggable);
  // Only a toy that was hovering and aimed at this very spot clears it. One that arrives without a
  // hover record pushes nobody out.
  if (!discardLast || !data || data->activeTarget != *this) return;
  for (auto& other : DraggablesList()) {
    // What somebody here wears or holds falls with them.
    bool isAnothers = other && other->HaveASocketParent() && other->CurrentSocketParent() != socket;
    // The arriving toy may already be parked here and must not discard itself. The loop runs over
    // a separate list, so discarding doesn't disturb it.
    if (other && other != draggable && !isAnothers) socket.Discard(other);
  }
}

}
