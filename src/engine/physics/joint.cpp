/*
 * Turns the public fields of the joints into the JointSettings that say how to hold, and keeps a
 * joint entered in the physics scene while it is enabled. Settle lets a new joint work out its
 * automatic fields first and stores them in the joint itself, so that later calls reuse them. The
 * hinge and the distance joint run the anchored version before their own part, since the distance
 * is measured from the anchors settled there.
 */
#include "engine/physics/joint.h"

#include "engine/physics/body.h"
#include "engine/physics/step_scene.h"

namespace Tillory {

// Stronger is no different.
static float Strength(float value) { return Clamp(value, 0.f, 1e9f); }

// Constructor and destructor stand here because unique_ptr needs the complete JointState to make
// and delete it.
Joint::Joint() : state(std::make_unique<JointState>()) {}
Joint::~Joint() { PhysicsScene::Get().Release(*this); }
void Joint::OnEnabled() { PhysicsScene::Get().Add(*this); }
void Joint::OnDisabled() { PhysicsScene::Get().Release(*this); }

void AnchoredJoint::Settle(JointSettings& settings, bool isNew) {
  if (isNew && autoConfigureConnectedAnchor) {
    connectedAnchor = transform.Flat().Point(anchor);
    if (connectedBody) {
      const Transform& other = connectedBody->transform;
      // Kept as the other body sees it, so the anchor travels with that body; without one it stays
      // a place in the world.
      connectedAnchor = other.ToLocal({connectedAnchor, other.Position().z});
    }
  }
  settings.anchors[0] = anchor;
  settings.anchors[1] = connectedAnchor;
}

void HingeJoint::Settle(JointSettings& settings, bool isNew) {
  AnchoredJoint::Settle(settings, isNew);
  settings.kind = JointSettings::Pin;
  // Who looks into the mirror bends his arm the other way.
  Matrix2D place = transform.Flat();
  float sign = Cross(place.right, place.up) < 0 ? -degreesToRadians : degreesToRadians;
  settings.hasLimits = useLimits;
  // A mirrored place swaps the ends: limits of 10 and 40 degrees become -10 and -40, so they are
  // sorted again.
  if (useLimits) std::tie(settings.least, settings.most) = std::minmax({limits.min * sign, limits.max * sign});
  settings.hasMotor = useMotor;
  if (!useMotor) return;
  settings.speed = motor.motorSpeed * sign;
  settings.strength = Strength(motor.maxMotorTorque);
}

void DistanceJoint::Settle(JointSettings& settings, bool isNew) {
  AnchoredJoint::Settle(settings, isNew);
  if (isNew && autoConfigureDistance) {
    Vector2 end = connectedBody ? connectedBody->transform.Flat().Point(connectedAnchor) : connectedAnchor;
    distance = Distance(transform.Flat().Point(anchor), end);
  }
  settings.kind = JointSettings::Rod;
  settings.most = std::max(distance, 0.f);
  settings.least = maxDistanceOnly ? 0 : settings.most;
}

void TargetJoint::Settle(JointSettings& settings, bool isNew) {
  if (isNew && autoConfigureTarget && target == Vector2{}) target = transform.Flat().Point(anchor);
  settings.anchors[0] = anchor;
  settings.anchors[1] = target;
  if (frequency <= 0) return;
  settings.kind = JointSettings::Pull;
  settings.strength = Strength(maxForce);
  settings.frequency = frequency;
  settings.damping = std::max(dampingRatio, 0.f);
}

}
