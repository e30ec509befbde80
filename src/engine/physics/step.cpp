/*
 * Runs physics in fixed steps and carries places, shapes and contacts between the scene and the
 * solver. StepPhysics saves up frame time and spends it in steps; each one takes over what changed
 * in the scene, lets the solver move, writes the places back, looks for trigger contacts and then
 * tells the listeners. After the steps, Interpolate shows interpolated bodies somewhere between
 * their last two places. The world matrix in a body's state is the place last taken over or
 * written, so a transform that differs from it was moved by the game and not by physics.
 */
#include "engine/physics/step.h"

#include <tuple>

#include "engine/objects/passes.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/step_scene.h"

namespace Tillory {

// Less than anybody sees, more than what is lost when a place is worked out anew: it did not move.
static bool IsSamePlace(const Matrix2D& a, const Matrix2D& b) {
  auto isNear = [](Vector2 a, Vector2 b) {
    // The tolerance grows with the distance from the origin, as the rounding of floats does:
    // 0.0001 at the origin, 0.0011 at x = 1000. A coordinate that is no number is never near, so
    // such a place always counts as moved.
    float most = 1e-4f + 1e-6f * (std::abs(a.x) + std::abs(a.y));
    return std::abs(a.x - b.x) < most && std::abs(a.y - b.y) < most;
  };
  return isNear(a.origin, b.origin) && isNear(a.right, b.right) && isNear(a.up, b.up);
}

// A turn seen in the mirror goes the other way.
static float MirrorOf(const Transform& transform) {
  if (!transform.ParentPointer()) return 1;
  Vector3 scale = transform.ParentPointer()->Scale();
  // Two negative scales are a half turn and no mirror, hence the product: (-1, 1) gives -1, (-1,
  // -1) gives 1.
  return scale.x * scale.y < 0 ? -1 : 1;
}

// How far an object is turned in the picture plane, whatever its scale.
static float TurnOf(const Transform& transform) {
  Quaternion turn = transform.Rotation();
  // A turn about z alone can be read from z and w: both 0.7071 give 2 * pi / 4, a quarter turn. A
  // tilted object has no such angle, so the direction of its right axis in the plane is taken
  // instead.
  if (turn.x == 0 && turn.y == 0) return MirrorOf(transform) * 2 * std::atan2(turn.z, turn.w);
  Vector3 right = turn * Vector3{1, 0, 0};
  return MirrorOf(transform) * std::atan2(right.y, right.x);
}

static void WritePlace(Transform& transform, Vector2 position, float angle) {
  float depth = transform.LocalPosition().z;
  transform.SetPosition({position, transform.Position().z});
  // A parent without depth would take it away for good.
  if (transform.ParentPointer() && transform.ParentPointer()->Scale().z == 0) {
    transform.SetLocalPosition({transform.LocalPosition(), depth});
  }
  Quaternion turn = transform.Rotation();
  // A flat turn is set outright, so no error builds up over many steps. For a tilted one only the
  // difference is turned on top, which keeps the tilt: from 0.5 to 0.7 it adds 0.2 radians about
  // z.
  if (turn.x == 0 && turn.y == 0) {
    transform.SetRotation(Quaternion::Angle(MirrorOf(transform) * angle * radiansToDegrees));
  } else {
    transform.SetRotation(Quaternion::Angle(MirrorOf(transform) * (angle - TurnOf(transform)) * radiansToDegrees) *
                          turn);
  }
}

// A place as seen from a point that is turned.
static Matrix2D SeenFrom(Vector2 origin, float angle, const Matrix2D& place) {
  float cosine = std::cos(angle), sine = std::sin(angle);
  // Turns by minus the angle: at a quarter turn (0, 1) becomes (1, 0). The scale stays in the
  // result and so ends up in the shape, as the solver's bodies have none.
  auto turnBack = [&](Vector2 v) { return Vector2{cosine * v.x + sine * v.y, cosine * v.y - sine * v.x}; };
  return {turnBack(place.right), turnBack(place.up), turnBack(place.origin - origin)};
}

ColliderState::ColliderState(Collider& collider) : collider(collider) {
  side.id = collider.InstanceId();
  // News and other readers of contacts cast this back to ColliderState, so the state must keep its
  // address; the collider holds it by shared pointer.
  side.owner = this;
}

PhysicsScene& PhysicsScene::Get() {
  static PhysicsScene& scene = *std::unique_ptr<PhysicsScene>(new PhysicsScene).release();  // bodies may go after it
  return scene;
}

PhysicsScene::PhysicsScene() {
  Collider::whenDestroyed = [](Collider& collider) { Get().Forget(collider); };
}

ColliderState* PhysicsScene::StateOf(const Collider& collider) {
  // Null until MakeState has run for this collider, so callers have to check.
  return static_cast<ColliderState*>(const_cast<Collider&>(collider).Contacts().get());
}

ColliderState& PhysicsScene::MakeState(Collider& collider) {
  auto& held = collider.Contacts();
  if (!held) held = std::make_shared<ColliderState>(collider);
  return *static_cast<ColliderState*>(held.get());
}

void PhysicsScene::Renew(ColliderState& state) {
  // Makes the next TakeOver treat the solid as new even if place, shape and layer are the same.
  // Touching the transform marks it for the physics watcher.
  state.isRenewed = true;
  state.collider.transform.Touch(Transform::Watcher::Physics);
}

BodyState& PhysicsScene::StateOf(const RigidBody& body) { return *body.state; }

void PhysicsScene::Step() {
  ++step;
  contacts.BeginStep();
  // Comes before the loop below, so that a body the game has just moved is interpolated from its
  // new place and not from the old one.
  TakeOver();
  for (SolverBody* solid : solver.Awake()) {
    auto& body = *static_cast<RigidBody*>(solid->owner);
    if (!body.IsInterpolated()) continue;
    BodyState& state = StateOf(body);
    state.previousPosition = solid->Position();
    state.previousAngle = solid->Angle();
    // The flag says that the body is in the list already. Interpolate clears it when it takes the
    // body out, so nobody is in there twice.
    if (!std::exchange(state.isInterpolated, true)) interpolated.push_back(body);
  }
  solver.Step();
  // Must come before the search for triggers, which tests the shapes of the colliders where their
  // transforms are now.
  WriteBack();
  FindTriggerContacts();
  contacts.EndStep();

  Collect(contacts.ended, Notice::OnContactEnded, Notice::OnTriggerEnded);
  Collect(contacts.began, Notice::OnContactBegan, Notice::OnTriggerBegan);
  Collect(contacts.persisting, Notice::OnContactPersists, Notice::OnTriggerPersists);
  contacts.DropNews();
  // A listener may destroy a collider in here. Forget then marks entries of this list as told but
  // adds none, so the loop can go on.
  for (News& each : news) Tell(each);
  news.clear();
  BreakJoints();
}

// ---- From the scene to the solver

void PhysicsScene::TakeOver() {
  for (int i = 0; i < 32; ++i) contacts.layers[i] = static_cast<uint32_t>(Layers::MeetingWith(i).bits);
  ColliderIndex::TakeChanged(changed);
  touched.clear();
  renewed.clear();
  // Bodies first: their colliders are seen from them.
  for (auto& each : changed) {
    Transform* transform = each.Get();
    if (!transform) continue;
    for (auto& component : transform->object.Components()) {
      if (component->Class().IsA(ClassTable<RigidBody>::info)) TakeOver(static_cast<RigidBody&>(*component));
    }
  }
  for (auto& each : changed) {
    Transform* transform = each.Get();
    if (!transform) continue;
    for (auto& component : transform->object.Components()) {
      if (component->Class().IsA(ClassTable<Collider>::info)) TakeOver(MakeState(static_cast<Collider&>(*component)));
    }
  }
  // Waits until all changed colliders are in, so a body with several of them gets its solids once.
  // Joints come last, as they need to know which bodies are in the solver and where.
  for (RigidBody* body : renewed) UpdateSolids(*body);
  for (Joint* joint : joints) TakeOver(*joint);
}

void PhysicsScene::TakeOver(RigidBody& body) {
  BodyState& state = StateOf(body);
  SolverBody& solid = state.solid;
  if (const Transform* parent = body.transform.ParentPointer()) {
    // Lets WriteBack skip the search for dynamic bodies below a body that never had one there.
    if (auto above = parent->GetComponentAbove<RigidBody>()) StateOf(*above).hasBodiesBelow = true;
  }

  Matrix2D world = body.transform.Flat();
  bool isIn = body.TakesPart();
  bool hasMoved = !IsSamePlace(world, state.world);
  int frozen = static_cast<int>(body.Constraints());
  bool canSleep = body.Sleeping() != SleepMode::NeverSleeps;
  // Also set below when the body enters or leaves the solver. Either way its colliders must be
  // looked at again, since whether they are in depends on it.
  bool isRetyped = solid.type != body.Type();
  if (isRetyped || solid.isFrozenX != bool(frozen & 1) || solid.isFrozenY != bool(frozen & 2) ||
      solid.isFrozenTurn != bool(frozen & 4) || solid.canSleep != canSleep) {
    solid.type = body.Type();
    solid.isFrozenX = frozen & 1;
    solid.isFrozenY = frozen & 2;
    solid.isFrozenTurn = frozen & 4;
    solid.canSleep = canSleep;
    solver.Change(solid);
  }
  if (isIn != solid.IsAdded()) {
    if (isIn) {
      solver.Add(solid, world.origin, TurnOf(body.transform), body.Sleeping() == SleepMode::StartsAsleep);
    } else {
      solver.Remove(solid);
    }
    isRetyped = true;
  } else if (hasMoved) {
    solver.Place(solid, world.origin, TurnOf(body.transform));
  }
  // A move below the tolerance leaves the old matrix in place, so many tiny moves add up against
  // it and are noticed in the end.
  if (hasMoved) state.world = world;
  if (!isRetyped) return;
  // Goes through a copy, because TakeOver may attach a collider to another body and so change this
  // list.
  for (ColliderState* each : std::vector(state.colliders)) {
    each->isRenewed = true;
    TakeOver(*each);
  }
}

static Solid SolidOf(ColliderState& state) {
  Solid solid{&state.side, state.pieces, state.side.layer};
  if (auto material = state.collider.Material()) {
    // A friction or bounce that is no finite number leaves the default of Solid. A friction of -2
    // becomes 0, a bounce of 3 becomes 1.
    if (std::isfinite(material->friction)) solid.friction = std::max(material->friction, 0.f);
    if (std::isfinite(material->bounce)) solid.bounce = Clamp01(material->bounce);
  }
  return solid;
}

void PhysicsScene::TakeOver(ColliderState& state) {
  Collider& collider = state.collider;
  const Shape& whole = collider.WorldShape();
  bool isLive =
      collider.IsActiveAndEnabled() && !whole.IsNothing() && IsInReach(whole.Box().min) && IsInReach(whole.Box().max);
  // A collider that is not live stays with the body it had; it only stops being in, which makes
  // that body drop its solid.
  RigidBody* body = isLive ? collider.Body().Get() : state.body;
  bool hasChanged = body != state.body;
  if (hasChanged) Attach(state, body);
  Matrix2D world = collider.transform.Flat();
  if (!IsSamePlace(world, state.world)) {
    state.world = world;
    hasChanged = true;
  }

  bool isIn = isLive && (!body || StateOf(*body).solid.IsAdded());
  // The exchange stands first so that the flag is cleared whatever the other conditions say.
  bool isSolidNew = std::exchange(state.isRenewed, false) || state.isIn != isIn ||
                    state.isTrigger != collider.IsTrigger() || state.side.layer != collider.object.Layer();
  state.isIn = isIn;
  state.isTrigger = collider.IsTrigger();
  state.side.layer = collider.object.Layer();

  // Its shape as the body sees it is the same however the two move together.
  Vector2 origin = body ? body->transform.Flat().origin : world.origin;
  float angle = TurnOf(body ? body->transform : collider.transform);
  bool isRevised = false;
  if (isIn) {
    Matrix2D place = SeenFrom(origin, angle, world);
    if (state.version != collider.Version() || !IsSamePlace(place, state.place)) {
      // A new version sends the solid on even if its pieces are the same, because SolidOf reads
      // the material too. It is not added to touched for that, as its outline did not change.
      isRevised = state.version != collider.Version();
      state.version = collider.Version();
      // The old place is kept when the new one differs only by rounding; otherwise the pieces
      // would differ a little each time and be sent again.
      if (!IsSamePlace(place, state.place)) state.place = place;
      collider.BuildShape(state.place, shape);
      std::vector<ConvexPiece> pieces = shape.Pieces();
      if (!AreSame(pieces, state.pieces)) {
        state.pieces = std::move(pieces);
        isSolidNew = true;
      }
    }
  }
  if (hasChanged || isSolidNew) touched.push_back(&state);
  isSolidNew = isSolidNew || isRevised;

  bool isSolid = isIn && !state.isTrigger;
  if (body) {
    // hasNewSolids puts each body into the list once, however many of its colliders changed.
    // UpdateSolids clears it.
    if (isSolidNew && !std::exchange(StateOf(*body).hasNewSolids, true)) renewed.push_back(body);
  } else if (isSolid) {
    // Without a body a solid collider stands in the solver by itself, through its scenery. Place
    // after Add changes nothing, as the place is the same.
    if (!state.scenery.IsAdded()) solver.Add(state.scenery, origin, angle);
    if (hasChanged) solver.Place(state.scenery, origin, angle);
    if (isSolidNew) solver.SetSolids(state.scenery, {SolidOf(state)});
  } else {
    solver.Remove(state.scenery);
  }
}

void PhysicsScene::Attach(ColliderState& state, RigidBody* body) {
  // The body it leaves has to lose the solid, so it is queued as well. A collider that had no body
  // gives up its scenery instead, or it would stand in the solver twice.
  if (state.body) {
    std::erase(StateOf(*state.body).colliders, &state);
    if (!std::exchange(StateOf(*state.body).hasNewSolids, true)) renewed.push_back(state.body);
  } else {
    solver.Remove(state.scenery);
  }
  state.body = body;
  state.isRenewed = true;
  if (body) StateOf(*body).colliders.push_back(&state);
}

void PhysicsScene::UpdateSolids(RigidBody& body) {
  BodyState& state = StateOf(body);
  // Cleared even if the body is not in the solver, so that it can be queued again. When it enters,
  // TakeOver renews its colliders and brings it back here.
  state.hasNewSolids = false;
  if (!state.solid.IsAdded()) return;
  std::vector<Solid> solids;
  for (ColliderState* each : state.colliders) {
    if (each->isIn && !each->isTrigger) solids.push_back(SolidOf(*each));
  }
  solver.SetSolids(state.solid, std::move(solids));
}

void PhysicsScene::TakeOver(Joint& joint) {
  JointState& state = *joint.state;
  const RigidBody* own = joint.GetComponent<RigidBody>().Get();
  const RigidBody* other = joint.connectedBody.Get();
  JointSettings settings;
  // A partner that has gone is not the world.
  if (own && own != other && StateOf(*own).solid.IsAdded() && (other || joint.connectedBody.InstanceId() == 0)) {
    joint.Settle(settings,
                 std::exchange(state.joinedTo, joint.connectedBody.InstanceId()) != joint.connectedBody.InstanceId());
  }
  if (std::exchange(state.isRefused, !settings.IsFinite()) < state.isRefused) {
    LogWarning(joint.object, ": its joint can't hold what is no number");
  }
  // With no own body in the solver the kind is still None, so own can't be null after this.
  if (state.isRefused || settings.kind == JointSettings::None) {
    solver.Part(state.solid);
    return solver.Remove(state.held);
  }

  // The second end of a pull is a point in the world, even if the joint names a connected body.
  const RigidBody* ends[2] = {own, settings.kind == JointSettings::Pull ? nullptr : other};
  Vector2 origin;
  float angle = 0;
  for (int i = 0; i < 2; ++i) {
    Matrix2D world = ends[i] ? ends[i]->transform.Flat() : Matrix2D{};
    // After the loop origin and angle are those of the second end; held takes them below if no
    // added body stands there.
    origin = world.origin;
    angle = ends[i] ? TurnOf(ends[i]->transform) : 0;
    Matrix2D place = SeenFrom(origin, angle, world);
    // Keeping the old place against rounding keeps the anchors exactly equal from step to step.
    // Join compares them exactly and would otherwise make most joints anew.
    if (!IsSamePlace(place, state.places[i])) state.places[i] = place;
    settings.anchors[i] = state.places[i].Point(settings.anchors[i]);
  }
  settings.canTouch = joint.enableCollision;
  SolverBody* second = &state.held;
  if (ends[1] && StateOf(*ends[1]).solid.IsAdded()) {
    second = &StateOf(*ends[1]).solid;
    solver.Remove(state.held);
  } else {
    if (!state.held.IsAdded()) solver.Add(state.held, origin, angle);
    solver.Place(state.held, origin, angle);
  }
  solver.Join(state.solid, StateOf(*own).solid, *second, settings);
}

void PhysicsScene::Release(Joint& joint) {
  solver.Part(joint.state->solid);
  solver.Remove(joint.state->held);
  std::erase(joints, &joint);
}

void PhysicsScene::BreakJoints() {
  // Gathered first, since destroying a joint may take it out of the list being read. References
  // are needed because a listener may destroy another joint that is still waiting here.
  std::vector<Ref<Joint>> broken;
  for (Joint* joint : joints) {
    const SolverJoint& solid = joint->state->solid;
    if (solid.Force() > joint->breakForce || solid.Torque() > joint->breakTorque) broken.push_back(joint);
  }
  for (auto& joint : broken) {
    if (!joint) continue;
    Ref<SceneObject> object = joint->object;
    DestroyNow(joint);
    if (object) object->Tell("OnJointBroken");
  }
}

void PhysicsScene::Release(RigidBody& body) {
  BodyState& state = StateOf(body);
  solver.Remove(state.solid);
  for (ColliderState* each : state.colliders) {
    each->body = nullptr;
    // If the collider now has no body at all, TakeOver sees none before and none after. Only the
    // renewal makes it send the solid to its scenery.
    Renew(*each);
  }
  state.colliders.clear();
}

// ---- From the solver to the scene

static void AddDynamicBelow(const Transform& transform, std::vector<std::pair<int, RigidBody*>>& found) {
  for (Transform* child : transform.Children()) {
    auto body = child->object.GetComponent<RigidBody>();
    if (body && body->Type() == BodyType::Dynamic && PhysicsScene::StateOf(*body).solid.IsAdded()) {
      found.emplace_back(0, body.Get());
    }
    AddDynamicBelow(*child, found);
  }
}

// Parents before children: kinematic bodies follow, dynamic ones stay where the solver has them.
void PhysicsScene::WriteBack() {
  moved.clear();
  for (SolverBody* solid : solver.Moved()) moved.emplace_back(0, static_cast<RigidBody*>(solid->owner));
  // The count is fixed and the loop uses indexes, because the bodies found below are added to the
  // same vector.
  size_t count = moved.size();
  for (size_t i = 0; i < count; ++i) {
    if (StateOf(*moved[i].second).hasBodiesBelow) AddDynamicBelow(moved[i].second->transform, moved);
  }
  if (moved.size() > count) {
    for (auto& [depth, body] : moved) {
      for (const Transform* at = &body->transform; at; at = at->ParentPointer()) ++depth;
    }
    std::sort(moved.begin(), moved.end(), [](auto& a, auto& b) {
      return a.first != b.first ? a.first < b.first : a.second->InstanceId() < b.second->InstanceId();
    });
    // A dynamic body that moved and also stands below a moved one is in here twice. Both entries
    // have the same depth and id, so sorting puts them side by side.
    moved.erase(std::unique(moved.begin(), moved.end()), moved.end());
  }
  for (auto& [depth, body] : moved) {
    BodyState& state = StateOf(*body);
    WritePlace(body->transform, state.solid.Position(), state.solid.Angle());
    state.world = body->transform.Flat();
  }
}

void PhysicsScene::Interpolate(float share) {
  std::erase_if(interpolated, [&](const Ref<RigidBody>& ref) {
    RigidBody* body = ref.Get();
    if (!body) return true;
    BodyState& state = StateOf(*body);
    // Once the game has moved the body its transform is left alone, and the next TakeOver passes
    // that place to the solver.
    bool isMovedByGame = !state.solid.IsAdded() || !IsSamePlace(body->transform.Flat(), state.world);
    state.isInterpolated = state.solid.IsAwake() && !isMovedByGame;
    if (isMovedByGame) return true;
    // A body that fell asleep is put at its final place once and then leaves the list. For one
    // awake, a share of 0.25 between x = 1 and x = 2 shows 1.25.
    float part = state.isInterpolated ? share : 1;
    WritePlace(body->transform, Lerp(state.previousPosition, state.solid.Position(), part),
               Lerp(state.previousAngle, state.solid.Angle(), part));
    // Without this the next step would take the place shown for a move by the game and put the
    // body there.
    state.world = body->transform.Flat();
    return !state.isInterpolated;
  });
}

// ---- Contacts

void PhysicsScene::FindTriggerContacts() {
  // WriteBack has moved transforms since the step began, so the tree must catch up before it is
  // asked.
  ColliderIndex::Update();
  for (ColliderState* each : touched) FindTriggerContacts(*each);
  auto lookAround = [&](SolverBody* solid) {
    for (ColliderState* each : StateOf(*static_cast<RigidBody*>(solid->owner)).colliders) FindTriggerContacts(*each);
  };
  for (SolverBody* solid : solver.Awake()) lookAround(solid);
  for (SolverBody* solid : solver.Moved()) lookAround(solid);
}

void PhysicsScene::FindTriggerContacts(ColliderState& state) {
  if (std::exchange(state.lookedAt, step) == step) return;
  contacts.Check(state.side, true);
  if (!state.isIn) return;
  auto canNotice = [](const ColliderState& state) { return state.body && state.body->Type() != BodyType::Static; };
  const Shape& shape = state.collider.WorldShape();
  ColliderIndex::Tree().Query(shape.Box(), [&](int leaf) {
    ColliderState* other = StateOf(ColliderIndex::At(leaf));
    // Pairs without a trigger are left to the solver.
    if (!other || !other->isIn || (!state.isTrigger && !other->isTrigger)) return;
    if (other->lookedAt == step) return;  // it has seen this one, or is this one
    if (!contacts.MayMeet(state.side, other->side) || (state.body && state.body == other->body)) return;
    // Scenery and static bodies don't notice each other; at least one side needs a body that is
    // not static.
    if (!canNotice(state) && !canNotice(*other)) return;
    if (Touches(shape, other->collider.WorldShape())) contacts.See(state.side, other->side, true);
  });
}

static bool IsEnd(Notice notice) { return notice == Notice::OnContactEnded || notice == Notice::OnTriggerEnded; }

PhysicsScene::News::News(ContactPair& pair, Notice notice)
    : pair(&pair), notice(notice), relativeVelocity(pair.relativeVelocity) {
  // Held as references, so that Tell finds null for a collider that has been destroyed since.
  for (int i = 0; i < 2; ++i) sides[i] = static_cast<ColliderState*>(pair.sides[i]->owner)->collider;
  if (IsEnd(notice)) return;
  pointCount = pair.pointCount;
  std::copy(pair.points, pair.points + pair.pointCount, points);
}

void PhysicsScene::Collect(const std::vector<ContactPair*>& pairs, Notice solid, Notice trigger) {
  size_t first = news.size();
  for (ContactPair* pair : pairs) news.emplace_back(*pair, pair->isTrigger ? trigger : solid);
  // Sorts only what was just added, by instance ids. Ends stay ahead of beginnings, and the order
  // within each kind does not hang on how the contact table keeps its pairs.
  std::sort(news.begin() + static_cast<std::ptrdiff_t>(first), news.end(), [](const News& a, const News& b) {
    auto key = [](const News& news) {
      return std::tuple(news.sides[0].InstanceId(), news.sides[1].InstanceId(), news.notice);
    };
    return key(a) < key(b);
  });
}

void PhysicsScene::Tell(News& news, const Transform* deaf) {
  bool begins = news.notice == Notice::OnContactBegan || news.notice == Notice::OnTriggerBegan;
  for (int i = 0; i < 2; ++i) {
    // Read anew for each side, because a listener of the first may have destroyed either collider.
    Collider *own = news.sides[i].Get(), *other = news.sides[1 - i].Get();
    if (!own || !other || std::exchange(news.isTold[i], true)) continue;
    // A side hears that a contact persists or ends only if it was told of its beginning.
    if (begins) news.pair->isKnown[i] = true;
    if (news.pair->isKnown[i]) TellOne(*own, *other, news, i == 1, deaf);
  }
}

void PhysicsScene::TellOne(Collider& own, Collider& other, const News& news, bool isSecond, const Transform* deaf) {
  auto hears = [&](const SceneObject& object) {
    return std::any_of(object.Components().begin(), object.Components().end(),
                       [&](auto& component) { return component->Class().Hears(news.notice); });
  };
  Ref<RigidBody> body = own.Body();
  Ref<SceneObject> listeners[2] = {own.object, nullptr};
  if (body && &body->object != &own.object) listeners[1] = body->object;
  // Relies on the order of Notice: those of triggers come after those of contacts.
  bool isTrigger = news.notice >= Notice::OnTriggerBegan;
  Ref<Collider> ownRef = own, otherRef = other;
  for (auto& listener : listeners) {
    // Checked before each one, since the listener before it may have destroyed any of the three.
    if (!listener || !ownRef || !otherRef || !hears(*listener)) continue;
    if (deaf && listener->transform.IsBelow(*deaf)) continue;
    if (isTrigger) {
      listener->Send(news.notice, other);
      continue;
    }
    Ref<RigidBody> otherBody = other.Body();
    Contact contact{ownRef,
                    otherRef,
                    otherBody,
                    otherBody ? otherBody->object : other.object,
                    {news.points, news.points + news.pointCount},
                    isSecond ? -news.relativeVelocity : news.relativeVelocity};
    listener->Send(news.notice, Value::Borrow(contact));
  }
}

// A collider is about to go: all that know of a contact with it must hear of the end while it can still be read.
void PhysicsScene::Forget(Collider& collider) {
  ColliderState* state = StateOf(collider);
  if (!state) return;
  std::vector<News> last;
  for (News& each : news) {
    if (!IsEnd(each.notice) || (each.sides[0] != collider && each.sides[1] != collider)) continue;
    // Copied before the marks are set, so the copy still knows which sides have yet to hear, while
    // the loop in Step passes the original by.
    last.push_back(each);
    each.isTold[0] = each.isTold[1] = true;
  }
  for (ContactPair* pair : state->side.pairs) {
    last.emplace_back(*pair, pair->isTrigger ? Notice::OnTriggerEnded : Notice::OnContactEnded);
  }
  const Transform* going = nullptr;  // with all that is destroyed together with it
  for (const Transform* at = &collider.transform; at; at = at->ParentPointer()) {
    // There is no break, so the highest inactive object wins and listeners below it are not told.
    if (!at->object.IsActiveSelf()) going = at;
  }
  if (state->body) {
    BodyState& body = StateOf(*state->body);
    std::erase(body.colliders, state);
    state->isIn = false;
    // Done at once and not at the next step, so the body does not keep the solid of a collider
    // that is gone. The collider is out of the list by now, or it would be added again.
    UpdateSolids(*state->body);
    state->body = nullptr;
  }
  solver.Remove(state->scenery);
  contacts.Forget(state->side);
  // Last of all, since listeners may run any game code and should find the collider gone from the
  // solver.
  for (News& each : last) Tell(each, going);
}

// ---- The frame

void StepPhysics() {
  static double waiting = 0;
  waiting += Clock::FrameSeconds();
  // A frame of 0.05 s makes two steps and leaves 0.01 s, a share of 0.5. The small slack keeps
  // rounding from putting off a step that is due.
  while (waiting >= Solver::stepSeconds - 1e-6) {
    waiting -= Solver::stepSeconds;
    Passes::RunPhysicsStep();
    PhysicsScene::Get().Step();
    RunPhysicsStepRoutines();
  }
  PhysicsScene::Get().Interpolate(static_cast<float>(waiting / Solver::stepSeconds));
}

}
