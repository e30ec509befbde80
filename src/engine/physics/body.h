#pragma once
#include <memory>

#include "engine/objects/component.h"
#include "engine/physics/body_type.h"
#include "engine/physics/contact.h"

namespace Tillory {

class Collider;
struct BodyState;

// Bits of what stands still whatever pushes.
enum class BodyConstraints {
  None = 0,
  FreezeX = 1,
  FreezeY = 2,
  FreezePosition = 3,
  FreezeRotation = 4,
  FreezeAll = 7
};
enum class SleepMode { NeverSleeps, StartsAwake, StartsAsleep };
enum class CollisionDetection { Discrete, Continuous };
enum class ForceMode { Force, Impulse };

// Lets its object fall, be pushed and move with a velocity. All colliders on the object and below it belong to the
// body, as far as no other body comes between.
//
// Not simulated, it and its colliders are out of queries and contacts, and nothing else changes.
class RigidBody : public Component {
 public:
  [[property(mass, Mass, SetMass)]] float Mass() const;
  void SetMass(float value);
  [[property(drag, Drag, SetDrag)]] float Drag() const;
  void SetDrag(float value);
  [[property(angularDrag, AngularDrag, SetAngularDrag)]] float AngularDrag() const;
  void SetAngularDrag(float value);
  [[property(gravityScale, GravityScale, SetGravityScale)]] float GravityScale() const;
  void SetGravityScale(float value);  // less than 0 lets it rise
  [[property(bodyType, Type, SetType)]] BodyType Type() const { return type; }
  void SetType(BodyType value);
  [[property(useFullKinematicContacts, UsesFullKinematicContacts, SetFullKinematicContacts)]]  // only stored
  bool
  UsesFullKinematicContacts() const {
    return usesFullKinematicContacts;
  }
  void SetFullKinematicContacts(bool value) { usesFullKinematicContacts = value; }
  [[property(freezeRotation, IsRotationFrozen, SetRotationFrozen)]] bool IsRotationFrozen() const;
  void SetRotationFrozen(bool value);
  [[property(constraints, Constraints, SetConstraints)]] BodyConstraints Constraints() const { return constraints; }
  void SetConstraints(BodyConstraints value);
  [[property(simulated, IsSimulated, SetSimulated)]] bool IsSimulated() const { return isSimulated; }
  void SetSimulated(bool value);
  [[property(sleepMode, Sleeping, SetSleeping)]] SleepMode Sleeping() const { return sleepMode; }
  void SetSleeping(SleepMode value);
  // Nothing fast passes through what stands, whatever this says.
  [[property(collisionDetectionMode, Detection, SetDetection)]] CollisionDetection Detection() const {
    return detection;
  }
  void SetDetection(CollisionDetection value) { detection = value; }
  // Shows it between its last two steps, which looks smoother and lags a little.
  [[not_saved, property(interpolated, IsInterpolated, SetInterpolated)]] bool IsInterpolated() const {
    return isInterpolated;
  }
  void SetInterpolated(bool value) { isInterpolated = value; }

  bool IsKinematic() const { return type == BodyType::Kinematic; }

  // Units a second, and degrees a second; exactly 0 when it rests.
  Vector2 Velocity() const;
  void SetVelocity(Vector2 value);
  float AngularVelocity() const;
  void SetAngularVelocity(float value);

  // A force acts during the next step, all of one frame together; an impulse changes the velocity at once. Only dynamic
  // bodies that are simulated feel them.
  void AddForce(Vector2 force, ForceMode mode = ForceMode::Force);
  void AddForceAt(Vector2 force, Vector2 worldPoint, ForceMode mode = ForceMode::Force);
  void AddTorque(float torque, ForceMode mode = ForceMode::Force);

  bool IsAwake() const;
  void Wake();
  void Sleep();

  // Whether one of its colliders touched something in the last step.
  bool IsTouching(const Collider& other) const;
  bool IsTouching(const ContactFilter& filter = {}) const;

  RigidBody();
  ~RigidBody() override;

 private:
  friend class PhysicsScene;
  void OnEnabled();
  void OnDisabled();
  bool IsUsable(bool isFinite, std::string_view what) const;
  bool TakesPart() const;
  bool FeelsForces() const;
  void Changed();

  std::unique_ptr<BodyState> state;
  BodyType type = BodyType::Dynamic;
  BodyConstraints constraints = BodyConstraints::None;
  SleepMode sleepMode = SleepMode::StartsAwake;
  CollisionDetection detection = CollisionDetection::Discrete;
  bool usesFullKinematicContacts = false;
  bool isSimulated = true;
  bool isInterpolated = false;
};

}
