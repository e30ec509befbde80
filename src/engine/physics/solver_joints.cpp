/*
 * Ties pairs of solver bodies together with Box2D joints. Join records the pair and its settings
 * in the joint, in the solver's list and in both bodies, then wakes the two; Part undoes all of
 * that. The Box2D joint itself exists only while inner is set: Enter makes it, Leave destroys it,
 * and the record outlives both. Enter reads the inner body of both ends, so they must be in the
 * Box2D world before it runs.
 */
#include <box2d/box2d.h>

#include <utility>

#include "engine/physics/solver.h"

namespace Tillory {

static constexpr float wholeTurn = 2 * pi;
// Anchors closer than this are pinned: the library's rods have no direction there.
static constexpr float shortestRod = 0.01f;

// Box2D's body has its origin at the center of mass here, so an anchor at x = 2 with the center at
// x = 0.5 becomes 1.5.
static b2Vec2 AnchorWithin(Vector2 anchor, Vector2 center) { return {anchor.x - center.x, anchor.y - center.y}; }

float SolverJoint::Force() const { return inner ? inner->GetReactionForce(1 / Solver::stepSeconds).Length() : 0; }
float SolverJoint::Torque() const { return inner ? std::abs(inner->GetReactionTorque(1 / Solver::stepSeconds)) : 0; }

void Solver::Join(SolverJoint& joint, SolverBody& first, SolverBody& second, const JointSettings& settings) {
  bool isHeld = joint.bodies[0] == &first && joint.bodies[1] == &second;
  if (isHeld && joint.settings == settings) return;
  if (!isHeld) {
    Part(joint);
    joint.bodies[0] = &first;
    joint.bodies[1] = &second;
    joints.push_back(&joint);
    for (SolverBody* body : joint.bodies) {
      body->joints.push_back(&joint);
      body->needed = 0;  // whoever needs it needs the other one now
    }
  }
  // What may differ in every frame is told to the library; anything else makes it a new joint.
  const JointSettings& old = joint.settings;
  // Tune has no branch for rods, so any change to one makes it anew. The second anchor of a pull
  // may differ because Tune turns it into the new target.
  bool isLike = old.kind == settings.kind && settings.kind != JointSettings::Rod && old.canTouch == settings.canTouch &&
                old.hasLimits == settings.hasLimits && old.anchors[0] == settings.anchors[0] &&
                (old.anchors[1] == settings.anchors[1] || settings.kind == JointSettings::Pull);
  if (!isLike) Leave(joint);
  // old refers to this very object, so the comparison has to be done before.
  joint.settings = settings;
  if (joint.inner) Tune(joint);
  for (SolverBody* body : joint.bodies) Wake(*body);
}

void Solver::Part(SolverJoint& joint) {
  if (!joint.bodies[0]) return;
  Leave(joint);
  std::erase(joints, &joint);
  for (SolverBody*& body : joint.bodies) {
    std::erase(body->joints, &joint);
    Wake(*body);
    body = nullptr;
  }
}

void Solver::Enter(SolverJoint& joint) {
  auto& [first, second] = joint.bodies;
  const JointSettings& settings = joint.settings;
  b2Vec2 anchors[2] = {AnchorWithin(settings.anchors[0], first->center),
                       AnchorWithin(settings.anchors[1], second->center)};
  auto make = [&](b2JointDef& definition, b2Body* a, b2Body* b) {
    definition.bodyA = a;
    definition.bodyB = b;
    definition.collideConnected = settings.canTouch;
    joint.inner = a->GetWorld()->CreateJoint(&definition);
  };

  if (settings.kind == JointSettings::Pull) {
    b2MouseJointDef pull;
    // Box2D takes the first target as the point where it grips the pulled body. So it starts at
    // that body's own anchor, and Tune then moves it to the second one's.
    pull.target = first->inner->GetWorldPoint(anchors[0]);
    make(pull, second->inner, first->inner);
  } else if (settings.kind == JointSettings::Rod && settings.most > shortestRod) {
    b2DistanceJointDef rod;
    rod.localAnchorA = anchors[0];
    rod.localAnchorB = anchors[1];
    rod.minLength = settings.least;
    rod.length = rod.maxLength = settings.most;
    make(rod, first->inner, second->inner);
  } else {
    b2RevoluteJointDef pin;
    pin.localAnchorA = anchors[0];
    pin.localAnchorB = anchors[1];
    // Bodies may have turned many times.
    float angle = second->angle - first->angle;
    float middle = settings.hasLimits ? (settings.least + settings.most) / 2 : 0;
    // Whole turns go into the reference, so the joint's angle starts within half a turn of the
    // middle of its limits. Without limits, 13 radians apart gives 2 turns, or 12.57, and leaves
    // 0.43.
    pin.referenceAngle = wholeTurn * std::round((angle - middle) / wholeTurn);
    make(pin, first->inner, second->inner);
  }
  Tune(joint);
}

void Solver::Leave(SolverJoint& joint) {
  if (!joint.inner) return;
  // The world is reached through the joint before the exchange clears the pointer.
  joint.inner->GetBodyA()->GetWorld()->DestroyJoint(std::exchange(joint.inner, nullptr));
  joint.bodies[0]->hasNewPartners = true;  // the two may push each other from now on
}

void Solver::Tune(SolverJoint& joint) {
  const JointSettings& settings = joint.settings;
  if (settings.kind == JointSettings::Pin) {
    auto& pin = static_cast<b2RevoluteJoint&>(*joint.inner);
    pin.EnableLimit(settings.hasLimits);
    pin.SetLimits(settings.least, settings.most);
    pin.EnableMotor(settings.hasMotor);
    pin.SetMotorSpeed(settings.speed);
    pin.SetMaxMotorTorque(settings.strength);
  } else if (settings.kind == JointSettings::Pull) {
    auto& pull = static_cast<b2MouseJoint&>(*joint.inner);
    float stiffness, damping;
    b2LinearStiffness(stiffness, damping, settings.frequency, settings.damping, pull.GetBodyA(), pull.GetBodyB());
    pull.SetStiffness(stiffness);
    pull.SetDamping(damping);
    pull.SetMaxForce(settings.strength);
    pull.SetTarget(joint.bodies[1]->inner->GetWorldPoint(AnchorWithin(settings.anchors[1], joint.bodies[1]->center)));
  }
}

}
