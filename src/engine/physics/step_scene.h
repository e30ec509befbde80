#pragma once
#include <memory>
#include <vector>

#include "engine/objects/registry.h"
#include "engine/physics/solver.h"

namespace Tillory {

class Collider;
class Joint;
class RigidBody;
class SceneObject;
class Transform;

// What is farther away is lost for good, and no number to reckon with.
inline bool IsInReach(Vector2 point) { return std::abs(point.x) < 1e6f && std::abs(point.y) < 1e6f; }

// What the physics step remembers of a collider, as the last step took it over.
struct ColliderState {
  explicit ColliderState(Collider& collider);

  Collider& collider;
  ContactSide side;
  RigidBody* body = nullptr;
  SolverBody scenery;     // what holds its shape while it is solid and has no body
  Matrix2D world, place;  // place: as seen from its body
  std::vector<ConvexPiece> pieces;
  uint32_t version = 0;
  uint32_t lookedAt = 0;  // the step that looked for its trigger contacts
  bool isIn = false, isTrigger = false;
  bool isRenewed = false;  // to be taken over again, whatever it looks like
};

// And of a body.
struct BodyState {
  SolverBody solid;
  Matrix2D world;
  std::vector<ColliderState*> colliders;
  bool hasBodiesBelow = false, hasNewSolids = false;
  bool isInterpolated = false;  // it is shown between its steps, and was here before the last one:
  Vector2 previousPosition;
  float previousAngle = 0;
};

// And of a joint.
struct JointState {
  SolverJoint solid;
  SolverBody held;     // what it holds on to when that is no body of the solver: the world, or an object in its place
  Matrix2D places[2];  // of the objects at both ends, as seen from their bodies
  int32_t joinedTo = -1;  // which body; 0 is the world
  bool isRefused = false;
};

// Keeps the solver's view of the scene and the scene itself alike, and tells who touches whom.
class PhysicsScene {
 public:
  static PhysicsScene& Get();

  ContactTable contacts;
  Solver solver{contacts};

  void Step();
  // Shows those bodies that want it at a share of their way from the step before the last one to the last.
  void Interpolate(float share);

  static ColliderState* StateOf(const Collider& collider);
  static ColliderState& MakeState(Collider& collider);
  static BodyState& StateOf(const RigidBody& body);
  static void Renew(ColliderState& state);
  // The body leaves the simulation at once; its colliders look for another one in the next step.
  void Release(RigidBody& body);
  void Add(Joint& joint) { joints.push_back(&joint); }
  void Release(Joint& joint);

 private:
  struct News {
    News(ContactPair& pair, Notice notice);

    Ref<Collider> sides[2];
    bool isTold[2] = {};
    ContactPair* pair;  // good until the next step
    Notice notice;
    int pointCount = 0;
    Vector2 points[4];
    Vector2 relativeVelocity;
  };

  PhysicsScene();
  void TakeOver();
  void TakeOver(RigidBody& body);
  void TakeOver(ColliderState& state);
  void TakeOver(Joint& joint);
  void BreakJoints();
  void Attach(ColliderState& state, RigidBody* body);
  void UpdateSolids(RigidBody& body);
  void WriteBack();
  void FindTriggerContacts();
  void FindTriggerContacts(ColliderState& state);
  void Collect(const std::vector<ContactPair*>& pairs, Notice solid, Notice trigger);
  // What lies below the deaf one isn't told.
  static void Tell(News& news, const Transform* deaf = nullptr);
  static void TellOne(Collider& own, Collider& other, const News& news, bool isSecond, const Transform* deaf);
  void Forget(Collider& collider);

  uint32_t step = 0;
  std::vector<Ref<Transform>> changed;
  std::vector<ColliderState*> touched;  // colliders that moved or changed since the last step
  std::vector<RigidBody*> renewed;
  std::vector<Joint*> joints;
  std::vector<std::pair<int, RigidBody*>> moved;
  std::vector<Ref<RigidBody>> interpolated;
  std::vector<News> news;  // while they are told
  Shape shape;
};

}
