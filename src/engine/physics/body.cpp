/*
 * Lets game code steer a body of the physics solver. Mass, drag and gravity scale go straight into
 * the solid in its state, while velocities and forces go through the solver. Type, constraints,
 * simulation and sleep mode are only kept here, and Changed() puts the transform on the physics
 * list so that the next step takes them over. Numbers that are not finite are refused with a
 * warning.
 */
#include "engine/physics/body.h"

#include "engine/physics/collider.h"
#include "engine/physics/step_scene.h"

namespace Tillory {

static Solver& GetSolver() { return PhysicsScene::Get().solver; }

RigidBody::RigidBody() : state(std::make_unique<BodyState>()) {
  state->solid.type = type;
  state->solid.angularDrag = 0.05f;
  state->solid.owner = this;
}

// A body that was disabled before has been through Release() already, so that call has to bear
// being repeated.
RigidBody::~RigidBody() { PhysicsScene::Get().Release(*this); }

void RigidBody::OnEnabled() {
  // Watching lists the transform at once, so a body that never moves is noticed too.
  transform.Watch(Transform::Watcher::Physics);
  // What lies below may now belong to this one.
  for (auto& collider : GetComponentsBelow<Collider>(true)) collider->transform.Touch(Transform::Watcher::Physics);
}

void RigidBody::OnDisabled() { PhysicsScene::Get().Release(*this); }

// The next step takes over what is different by then.
void RigidBody::Changed() { transform.Touch(Transform::Watcher::Physics); }

bool RigidBody::IsUsable(bool isFinite, std::string_view what) const {
  if (!isFinite) LogWarning(object, ": the ", what, " of its body can't be what is no number");
  return isFinite;
}

float RigidBody::Mass() const { return state->solid.mass; }
void RigidBody::SetMass(float value) {
  if (IsUsable(std::isfinite(value), "mass")) state->solid.mass = std::max(value, Solver::smallestMass);
}

float RigidBody::Drag() const { return state->solid.drag; }
void RigidBody::SetDrag(float value) {
  if (IsUsable(std::isfinite(value), "drag")) state->solid.drag = std::max(value, 0.f);
}

float RigidBody::AngularDrag() const { return state->solid.angularDrag; }
void RigidBody::SetAngularDrag(float value) {
  if (IsUsable(std::isfinite(value), "angular drag")) state->solid.angularDrag = std::max(value, 0.f);
}

float RigidBody::GravityScale() const { return state->solid.gravityScale; }
void RigidBody::SetGravityScale(float value) {
  if (!IsUsable(std::isfinite(value), "gravity scale") || value == state->solid.gravityScale) return;
  state->solid.gravityScale = value;
  // A sleeping body would otherwise not react to its new gravity. Setting the same value again
  // returns early and wakes nothing.
  Wake();
}

void RigidBody::SetType(BodyType value) {
  if (value < BodyType::Dynamic || value > BodyType::Static) return LogWarning(object, ": no such type of body");
  type = value;
  Changed();
}

bool RigidBody::IsRotationFrozen() const { return static_cast<int>(constraints) & 4; }
void RigidBody::SetRotationFrozen(bool value) {
  // Bit 4 is the rotation, and 3 keeps the other two bits: 1 becomes 5 when frozen and 1 again
  // when released.
  int others = static_cast<int>(constraints) & 3;
  SetConstraints(static_cast<BodyConstraints>(value ? others | 4 : others));
}

void RigidBody::SetConstraints(BodyConstraints value) {
  constraints = static_cast<BodyConstraints>(static_cast<int>(value) & 7);
  Changed();
}

void RigidBody::SetSimulated(bool value) {
  isSimulated = value;
  Changed();
}

void RigidBody::SetSleeping(SleepMode value) {
  sleepMode = value;
  Changed();
}

Vector2 RigidBody::Velocity() const { return state->solid.Velocity(); }
void RigidBody::SetVelocity(Vector2 value) {
  if (type == BodyType::Static || !IsUsable(IsFinite(value), "velocity")) return;
  // The solver takes both velocities together, so the one that stays is handed back unchanged.
  GetSolver().SetVelocity(state->solid, value, state->solid.AngularVelocity());
}

float RigidBody::AngularVelocity() const { return state->solid.AngularVelocity() * radiansToDegrees; }
void RigidBody::SetAngularVelocity(float value) {
  if (type == BodyType::Static || !IsUsable(std::isfinite(value), "angular velocity")) return;
  GetSolver().SetVelocity(state->solid, state->solid.Velocity(), value * degreesToRadians);
}

// What has shrunk to nothing rests until it grows again.
bool RigidBody::TakesPart() const {
  Matrix2D place = transform.Flat();
  // The cross product is the signed area of the scaled axes: 6 for a scale of (2, 3), negative
  // when mirrored, 0 when an axis has collapsed.
  return isSimulated && IsActiveAndEnabled() && IsInReach(place.origin) && Cross(place.right, place.up) != 0;
}

bool RigidBody::FeelsForces() const { return type == BodyType::Dynamic && TakesPart(); }

void RigidBody::AddForce(Vector2 force, ForceMode mode) {
  if (!FeelsForces() || !IsUsable(IsFinite(force), "force")) return;
  mode == ForceMode::Force ? GetSolver().AddForce(state->solid, force) : GetSolver().AddImpulse(state->solid, force);
}

void RigidBody::AddForceAt(Vector2 force, Vector2 worldPoint, ForceMode mode) {
  // The force acts on the center of mass and its lever becomes a torque: 3 upwards, applied 2 to
  // the right of the center, adds 6. With the solid at 0, its center at 1 and the transform
  // already moved to 5, the center counts as 6.
  AddForce(force, mode);
  // The solver may not know yet where it is.
  Vector2 center = transform.Flat().origin + state->solid.CenterOfMass() - state->solid.Position();
  AddTorque(Cross(worldPoint - center, force), mode);
}

void RigidBody::AddTorque(float torque, ForceMode mode) {
  if (!FeelsForces() || IsRotationFrozen() || !IsUsable(std::isfinite(torque), "torque")) return;
  // A solid that is not added yet gets the impulse as a force over one step, divided by the step's
  // length. If a step took 0.02 seconds, an impulse of 1 would become a force of 50.
  if (mode == ForceMode::Impulse && state->solid.IsAdded()) return GetSolver().AddImpulse(state->solid, {}, torque);
  // How hard it is to turn is known in its first step.
  GetSolver().AddForce(state->solid, {}, mode == ForceMode::Impulse ? torque / Solver::stepSeconds : torque);
}

bool RigidBody::IsAwake() const { return state->solid.IsAwake(); }
void RigidBody::Wake() { GetSolver().Wake(state->solid); }
void RigidBody::Sleep() { GetSolver().Sleep(state->solid); }

bool RigidBody::IsTouching(const Collider& other) const {
  for (ColliderState* own : state->colliders) {
    if (AreTouching(own->collider, other)) return true;
  }
  return false;
}

bool RigidBody::IsTouching(const ContactFilter& filter) const {
  for (ColliderState* own : state->colliders) {
    // The member function hides the free one of the same name, hence the namespace in front.
    if (Tillory::IsTouching(own->collider, filter)) return true;
  }
  return false;
}

}
