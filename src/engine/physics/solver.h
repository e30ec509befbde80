#pragma once
#include <memory>
#include <vector>

#include "engine/physics/body_type.h"
#include "engine/physics/contact_table.h"
#include "engine/physics/shape.h"
#include "engine/physics/shape_tree.h"

class b2Body;
class b2Joint;

namespace Tillory {

bool AreSame(const std::vector<ConvexPiece>& a, const std::vector<ConvexPiece>& b);

// The solid shape of one collider, as seen from its body.
struct Solid {
  ContactSide* side;
  std::vector<ConvexPiece> pieces;
  int layer = 0;
  float friction = 0.4f;
  float bounce = 0;
};

// How two bodies hold together. The anchors are as each of the two sees them; angles are those of the second as seen
// from the first.
struct JointSettings {
  enum Kind : uint8_t {
    None,
    Pin,   // turns about its anchors, between least and most if it has limits, driven if it has a motor
    Rod,   // keeps them between least and most apart
    Pull,  // draws the first one's anchor to the second one's
  };
  Kind kind = None;
  bool canTouch = false, hasLimits = false, hasMotor = false;
  Vector2 anchors[2];
  float least = 0, most = 0;
  float speed = 0, strength = 0;  // of the motor; strength is also that of the pull
  float frequency = 0, damping = 0;

  bool operator==(const JointSettings&) const = default;
  bool IsFinite() const {
    return Tillory::IsFinite(anchors[0]) && Tillory::IsFinite(anchors[1]) &&
           std::isfinite(least + most + speed + strength + frequency + damping);
  }
};

class SolverJoint {
 public:
  // What it had to hold in the last step.
  float Force() const;
  float Torque() const;

 private:
  friend class Solver;
  SolverBody& Other(const SolverBody& body) const { return *bodies[bodies[0] == &body]; }
  bool IsDriven() const { return settings.hasMotor || settings.kind == JointSettings::Pull; }

  SolverBody* bodies[2] = {};
  JointSettings settings;
  b2Joint* inner = nullptr;
};

// What falls, pushes and is stood on. Turns are in radians here. After a change of the settings that say so, call
// Solver::Change.
class SolverBody {
 public:
  BodyType type = BodyType::Static;                                 // Change
  bool isFrozenX = false, isFrozenY = false, isFrozenTurn = false;  // Change
  bool canSleep = true;                                             // Change
  float mass = 1, drag = 0, angularDrag = 0, gravityScale = 1;
  void* owner = nullptr;

  Vector2 Position() const { return position; }
  float Angle() const { return angle; }
  Vector2 Velocity() const { return velocity; }
  float AngularVelocity() const { return angularVelocity; }
  Vector2 CenterOfMass() const;
  bool IsAdded() const { return isAdded; }
  bool IsAwake() const { return places[Awake] >= 0; }

 private:
  friend class Solver;
  enum List { Awake, Within, Changed };
  bool IsMoving() const { return velocity != Vector2{} || angularVelocity != 0; }

  std::vector<Solid> solids;
  std::vector<SolverJoint*> joints;
  uint32_t layers = 0;  // of all its solids
  Vector2 position, velocity, force;
  float angle = 0, angularVelocity = 0, torque = 0;
  Vector2 center;        // of mass, seen from the body
  float inertia = 0.1f;  // for a mass of 1

  FlatBox box;    // of its solids in the world
  FlatBox reach;  // while it is awake: the library knows all that stands in there
  int leaf = -1;
  int places[3] = {-1, -1, -1};  // in the solver's lists
  uint32_t needed = 0, seen = 0;
  Vector2 restPosition;  // where it was when rest was last looked for
  float restAngle = 0;
  b2Body* inner = nullptr;
  bool isAdded = false, isNew = false, maySleep = false, hasNewPartners = false;
};

// Makes solid bodies fall, bump and come to rest. A step costs what is awake and no more: the library knows only
// those bodies and what stands around them; the rest waits in a tree.
class Solver {
 public:
  static constexpr float stepSeconds = 0.02f;
  static constexpr float smallestMass = 0.0001f;

  explicit Solver(ContactTable& contacts);
  ~Solver();

  // The body must stay where it is in memory until it is removed. One that may sleep does so after its first step if it
  // stands on something.
  void Add(SolverBody& body, Vector2 position, float angle, bool maySleep = false);
  void Remove(SolverBody& body);
  void Change(SolverBody& body);
  // All its shapes at once. The same again changes nothing.
  void SetSolids(SolverBody& body, std::vector<Solid> solids);
  // Moves it at once, with the velocity that it has. The same place again changes nothing.
  void Place(SolverBody& body, Vector2 position, float angle);
  void Wake(SolverBody& body);
  void Sleep(SolverBody& body);

  void SetVelocity(SolverBody& body, Vector2 velocity, float angularVelocity);
  // For dynamic bodies.
  void AddForce(SolverBody& body, Vector2 force, float torque = 0);              // during the next step
  void AddImpulse(SolverBody& body, Vector2 impulse, float angularImpulse = 0);  // at once

  // Both bodies must be there; when one is removed the joint lets go. The same again changes nothing.
  void Join(SolverJoint& joint, SolverBody& first, SolverBody& second, const JointSettings& settings);
  void Part(SolverJoint& joint);

  // The two no longer meet, or meet again; false when that is nothing new.
  bool Ignore(ContactSide& a, ContactSide& b, bool isIgnored);

  // Between the contact table's BeginStep and EndStep.
  void Step();
  const std::vector<SolverBody*>& Awake() const { return lists[SolverBody::Awake]; }
  // Whose place the last step changed. Read it before anything else.
  const std::vector<SolverBody*>& Moved() const { return moved; }

 private:
  struct World;

  void Put(SolverBody::List list, SolverBody& body);
  void Take(SolverBody::List list, SolverBody& body);
  uint32_t Meets(const SolverBody& body) const;
  void UpdateBox(SolverBody& body);
  void UpdateMass(SolverBody& body);
  void Arrive(SolverBody& body);
  void WakeTouching(SolverBody& body);
  void CheckContacts(SolverBody& body);
  bool IsStanding(const SolverBody& body) const;
  void GatherSurroundings();
  void Need(SolverBody& body);
  void NeedAround(SolverBody& body, const FlatBox& box, bool onlyStanding);
  void Enter(SolverBody& body);
  void SetMass(SolverBody& body);
  void Leave(SolverBody& body);
  static void Enter(SolverJoint& joint);
  static void Leave(SolverJoint& joint);
  static void Tune(SolverJoint& joint);
  void ReadBack();
  void PutToRest();

  ContactTable& contacts;
  std::unique_ptr<World> world;
  ShapeTree tree;
  std::vector<SolverBody*> byLeaf;
  std::vector<SolverBody*> lists[3], moved, spreading, group;
  std::vector<SolverJoint*> joints;
  uint32_t round = 1, steps = 0;
  bool haveSleepersEntered = false;
};

}
