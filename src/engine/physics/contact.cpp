/*
 * Answers who touches whom from the pairs the physics step keeps for a collider, and turns
 * contacts between two colliders off and on. Asking only reads those pairs, so a move since the
 * last step doesn't show.
 */
#include "engine/physics/contact.h"

#include "engine/physics/collider.h"
#include "engine/physics/step_scene.h"

namespace Tillory {

static Collider& OwnerOf(const ContactSide& side) { return static_cast<ColliderState*>(side.owner)->collider; }

// Trigger pairs count as well as solid ones.
bool AreTouching(const Collider& a, const Collider& b) {
  ColliderState* state = PhysicsScene::StateOf(a);
  if (!state) return false;
  return std::any_of(state->side.pairs.begin(), state->side.pairs.end(),
                     [&](const ContactPair* pair) { return &OwnerOf(pair->Other(state->side)) == &b; });
}

std::vector<Ref<Collider>> TouchedBy(const Collider& collider, const ContactFilter& filter) {
  std::vector<Ref<Collider>> touched;
  ColliderState* state = PhysicsScene::StateOf(collider);
  if (!state) return touched;
  for (const ContactPair* pair : state->side.pairs) {
    Collider& other = OwnerOf(pair->Other(state->side));
    // triggersToo concerns the other collider only: a trigger that asks still gets the solid ones.
    if (filter.layers.Has(other.object.Layer()) && (filter.triggersToo || !other.IsTrigger())) touched.push_back(other);
  }
  return touched;
}

bool IsTouching(const Collider& collider, const ContactFilter& filter) { return !TouchedBy(collider, filter).empty(); }

void IgnoreContacts(Collider& a, Collider& b, bool isIgnored) {
  ColliderState& state = PhysicsScene::MakeState(a);
  if (!PhysicsScene::Get().solver.Ignore(state.side, PhysicsScene::MakeState(b).side, isIgnored)) return;
  // Two that don't touch have nothing to renew when ignored, but may already overlap when that is
  // taken back.
  if (!isIgnored || AreTouching(a, b)) PhysicsScene::Renew(state);
}

bool AreContactsIgnored(const Collider& a, const Collider& b) {
  return PhysicsScene::Get().contacts.ignored.Has(a.InstanceId(), b.InstanceId());
}

}
