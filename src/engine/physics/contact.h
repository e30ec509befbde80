#pragma once
#include <vector>

#include "engine/math.h"
#include "engine/objects/object.h"

// Who touches whom. Components hear of it by name:
//
//   void OnContactBegan(const Contact& contact);   two solid colliders, one of them of a dynamic body
//   void OnTriggerBegan(Collider& other);          one of the two is a trigger, one has a body that isn't static
//
// and likewise ...Persists, once a step while one of the two is awake or moves, and ...Ended. Both sides are told: the
// collider's own object, and that of its body. They may do anything.
namespace Tillory {

class Collider;
class RigidBody;
class SceneObject;

// A solid contact as one side sees it.
struct Contact {
  Ref<Collider> collider;  // its own
  Ref<Collider> other;
  Ref<RigidBody> otherBody;
  Ref<SceneObject> otherObject;  // the body's, or the collider's if it has none
  std::vector<Vector2> points;   // none when it has ended
  Vector2 relativeVelocity;      // of the other side, before the impact
};

// Which contacts count.
struct ContactFilter {
  LayerMask layers{-1};
  bool triggersToo = true;
};

// As the last step found it.
bool AreTouching(const Collider& a, const Collider& b);
bool IsTouching(const Collider& collider, const ContactFilter& filter = {});
std::vector<Ref<Collider>> TouchedBy(const Collider& collider, const ContactFilter& filter = {});

// Until it is taken back or one of the two is destroyed, they pass through each other and notice nothing. Queries see
// both as ever.
void IgnoreContacts(Collider& a, Collider& b, bool isIgnored = true);
bool AreContactsIgnored(const Collider& a, const Collider& b);

}
