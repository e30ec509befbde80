/*
 * Gives toys and other behaviours flat, two-dimensional ways to move and turn. Positions keep the
 * object's own depth, and turning changes one angle while the other two stay. The collider and
 * identifier helpers allow for objects that have none.
 */
#include "core/behaviour.h"

#include "core/pool/identifier.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"

namespace Tillory::Core {

void TYBehaviour::SetWorldPosition(Vector2 position) {
  // A position with a NaN in it is dropped whole, and the object stays where it was.
  if (std::isnan(position.x) || std::isnan(position.y)) return;
  transform.SetPosition({position, WorldPositionZ()});
}

void TYBehaviour::SetLocalRotation(float degrees) {
  Vector3 angles = transform.LocalEulerAngles();
  transform.SetLocalEulerAngles({angles.x, angles.y, degrees});
}

void TYBehaviour::SetMirrorAngle(float degrees) {
  Vector3 angles = transform.LocalEulerAngles();
  transform.SetLocalEulerAngles({angles.x, degrees, angles.z});
}

// `degrees` is the angle to end at, not a step: from a local rotation of 30, asking for 90 turns
// by 60. The same turn is applied to the offset from the pivot and to the object, so it keeps its
// distance.
void TYBehaviour::RotateAround(Vector2 pivot, float degrees) {
  Quaternion turn = Quaternion::Angle(degrees - LocalRotation());
  Vector3 center{pivot, WorldPositionZ()};
  transform.SetPosition(center + turn * (transform.Position() - center));
  transform.SetRotation(turn * transform.Rotation());
}

void TYBehaviour::SwitchCollider(Collider& collider, bool enabled) { collider.SetEnabled(enabled); }

void TYBehaviour::SetCollider(bool enabled) {
  if (auto collider = GetComponent<Collider>()) collider->SetEnabled(enabled);
}

void TYBehaviour::SetColliders(bool enabled) {
  SetColliders(enabled, [](Collider&) { return true; });
}

Ref<TYIdentifier> TYBehaviour::Identifier() const { return TYUtilities::GetIdentifier(*this); }

int32_t TYBehaviour::IdentifierID() const {
  auto identifier = GetComponent<TYIdentifier>();
  // 0 stands for an object without an identifier.
  return identifier ? identifier->ID : 0;
}

}
