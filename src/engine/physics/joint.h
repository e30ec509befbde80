#pragma once
#include <memory>

#include "engine/objects/component.h"

namespace Tillory {

class RigidBody;
struct JointSettings;
struct JointState;

// Holds the body of its object to another one, or to a place in the world. A body that isn't simulated holds as it
// stands, so limbs hang from a figure in the child's hand. Anchors are places as the two objects see them.
class Joint : public Behaviour {
 public:
  Ref<RigidBody> connectedBody;  // none is the world
  bool enableCollision = false;  // the two push each other as well
  // What it can hold. Beyond that it breaks: it is destroyed, and its object hears "OnJointBroken".
  [[not_saved]] float breakForce = INFINITY, breakTorque = INFINITY;

  ~Joint() override;

 protected:
  Joint();

 private:
  friend class PhysicsScene;
  // Tells the solver how to hold, with the anchors as the two objects see them. A new joint first finds out what it is
  // to find out by itself.
  virtual void Settle(JointSettings& settings, bool isNew) = 0;
  void OnEnabled();
  void OnDisabled();

  std::unique_ptr<JointState> state;
};

// Has an anchor at both ends. By itself it holds nothing.
class AnchoredJoint : public Joint {
 public:
  Vector2 anchor;
  Vector2 connectedAnchor;
  bool autoConfigureConnectedAnchor = true;  // is where the anchor is when the two are joined

 protected:
  void Settle(JointSettings& settings, bool isNew) override;
};

// Angles in degrees, of the connected body as seen from the joint's own: a negative speed turns the own one
// counter-clockwise.
struct JointMotor {
  float motorSpeed = 0;
  float maxMotorTorque = 10000;
};
struct JointAngleLimits {
  float min = 0, max = 0;
};

// Lets its body turn about the anchor.
class HingeJoint : public AnchoredJoint {
 public:
  bool useMotor = false;
  bool useLimits = false;
  JointMotor motor;
  JointAngleLimits limits;

 private:
  void Settle(JointSettings& settings, bool isNew) override;
};

// Keeps its anchors apart, or no farther apart than that: a rod or a string.
class DistanceJoint : public AnchoredJoint {
 public:
  bool autoConfigureDistance = true;  // is how far apart they are when joined
  float distance = 0;
  bool maxDistanceOnly = false;

 private:
  void Settle(JointSettings& settings, bool isNew) override;
};

// Pulls its anchor towards a place in the world, like a finger on a rubber band.
class TargetJoint : public Joint {
 public:
  Vector2 anchor;
  Vector2 target;
  bool autoConfigureTarget = true;  // begins where the anchor is, if nobody has set it
  float maxForce = 10000;
  float dampingRatio = 1;
  float frequency = 5;  // swings a second

 private:
  void Settle(JointSettings& settings, bool isNew) override;
};

enum class EffectorTarget { RigidBody, Collider };

// Only stored.
class AreaEffector : public Behaviour {
 public:
  float forceAngle = 0;
  bool useGlobalAngle = false;
  float forceMagnitude = 0;
  float forceVariation = 0;
  float drag = 0;
  float angularDrag = 0;
  EffectorTarget forceTarget = EffectorTarget::RigidBody;
  bool useColliderMask = true;
  LayerMask colliderMask{-1};
};

}
