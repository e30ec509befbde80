/*
 * Keeps bodies in fields of their own and lends the Box2D world only those that an awake body
 * could soon meet. A change to a body is written to these fields, wakes what touches it and, where
 * the library's copy no longer fits, destroys that copy. Step then gathers the surroundings
 * through the shape tree, creates what is lacking with Need and Enter, hands over velocities, lets
 * the library run, reads the results back and now and then puts still groups to rest. The lists
 * Awake, Changed and Within steer this, and each body records its places in them.
 */
#include "engine/physics/solver.h"

#include <box2d/box2d.h>

#include <cassert>
#include <cstring>
#include <utility>

namespace Tillory {

static constexpr int velocityRounds = 8, positionRounds = 3;
static constexpr uint32_t stepsBetweenSweeps = 50, stepsBetweenRests = 25;

static b2Vec2 ToLibrary(Vector2 v) { return {v.x, v.y}; }
static Vector2 FromLibrary(const b2Vec2& v) { return {v.x, v.y}; }
// Enter stores this pointer in each library shape, so a side must live for as long as its body is
// in the library.
static ContactSide& SideOf(b2Fixture* fixture) {
  return *reinterpret_cast<ContactSide*>(fixture->GetUserData().pointer);
}

static Vector2 Turned(Vector2 v, float angle) {
  float cosine = std::cos(angle), sine = std::sin(angle);
  return {cosine * v.x - sine * v.y, sine * v.x + cosine * v.y};
}

// The library's body has its origin here and not at `position`: Enter shifts all points by the
// centre, and ReadBack undoes it.
Vector2 SolverBody::CenterOfMass() const { return position + Turned(center, angle); }

// Answers the library's question who may meet and writes touches into the contact table. `layers`
// is a copy from the last step that ran, by which Step notices a change, and `ground` is the fixed
// end for bodies with a frozen axis.
struct Solver::World : b2ContactFilter, b2ContactListener {
  explicit World(ContactTable& contacts) : contacts(contacts), space({0, -9.81f}) {
    space.SetContactFilter(this);
    space.SetContactListener(this);
    b2BodyDef definition;
    ground = space.CreateBody(&definition);
    std::memcpy(layers, contacts.layers, sizeof layers);
  }

  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override { return contacts.MayMeet(SideOf(a), SideOf(b)); }

  // Called for all that touch, before the impact changes the velocities; for fast bodies once more within the step.
  void PreSolve(b2Contact* contact, const b2Manifold*) override {
    if (isPreparing) return;
    ContactPair& pair = contacts.See(SideOf(contact->GetFixtureA()), SideOf(contact->GetFixtureB()), false);
    b2WorldManifold manifold;
    contact->GetWorldManifold(&manifold);
    // A pair can come here several times in one step, as a side may have many pieces. Only the
    // first time counts for the velocity, which is side 1 minus side 0: if side 0 falls at (0, -3)
    // onto a resting side 1, it is (0, 3).
    if (pair.pointCount == 0) {
      Vector2 a = FromLibrary(contact->GetFixtureA()->GetBody()->GetLinearVelocity());
      Vector2 b = FromLibrary(contact->GetFixtureB()->GetBody()->GetLinearVelocity());
      pair.relativeVelocity = pair.sides[0] == &SideOf(contact->GetFixtureA()) ? b - a : a - b;
    }
    for (int i = 0; i < contact->GetManifold()->pointCount && pair.pointCount < 4; ++i) {
      pair.points[pair.pointCount++] = FromLibrary(manifold.points[i]);
    }
  }

  ContactTable& contacts;
  b2World space;
  b2Body* ground;
  uint32_t layers[32];
  bool isPreparing = false;
};

Solver::Solver(ContactTable& contacts) : contacts(contacts), world(std::make_unique<World>(contacts)) {}
Solver::~Solver() = default;

void Solver::Put(SolverBody::List list, SolverBody& body) {
  if (body.places[list] >= 0) return;
  body.places[list] = static_cast<int>(lists[list].size());
  lists[list].push_back(&body);
}

// The last entry fills the gap, so taking is quick but changes the order: out of five, taking
// place 1 moves entry 4 there. Who takes from a list while going through it must go backwards or
// use a copy.
void Solver::Take(SolverBody::List list, SolverBody& body) {
  int place = std::exchange(body.places[list], -1);
  if (place < 0) return;
  SolverBody* last = lists[list].back();
  lists[list].pop_back();
  if (last == &body) return;
  lists[list][static_cast<size_t>(place)] = last;
  last->places[list] = place;
}

void Solver::Add(SolverBody& body, Vector2 position, float angle, bool maySleep) {
  assert(!body.isAdded);
  // Being new lasts until the end of the next step. New bodies don't wake each other in Arrive,
  // and one that may sleep does so right after that step if it stands on something.
  body.isAdded = body.isNew = true;
  body.position = position;
  body.angle = angle;
  UpdateMass(body);
  Put(SolverBody::Changed, body);
  body.maySleep = maySleep;
  Wake(body);
}

void Solver::Remove(SolverBody& body) {
  if (!body.isAdded) return;
  while (!body.joints.empty()) Part(*body.joints.back());
  SetSolids(body, {});
  Leave(body);
  // SetSolids may just have put the body into both lists again, so they are cleared after it.
  for (auto list : {SolverBody::Awake, SolverBody::Changed}) Take(list, body);
  body.force = {};
  body.torque = 0;
  body.isAdded = false;
  // These are plain pointers, and one of them may be this body, so the whole report of the last
  // step is dropped.
  moved.clear();
}

void Solver::Change(SolverBody& body) {
  if (!body.isAdded) return;
  WakeTouching(body);
  Leave(body);
  UpdateMass(body);
  Put(SolverBody::Changed, body);
  if (body.type == BodyType::Static) {
    body.velocity = {};
    body.angularVelocity = 0;
  }
  if (body.type != BodyType::Dynamic) {
    body.force = {};
    body.torque = 0;
  }
  // Wake turns away static bodies and kinematic ones that stand still. Taking the body out first
  // means that it comes back only if its new type belongs in the list.
  Take(SolverBody::Awake, body);
  Wake(body);
}

bool AreSame(const std::vector<ConvexPiece>& a, const std::vector<ConvexPiece>& b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](const ConvexPiece& a, const ConvexPiece& b) {
    // Points beyond `count` play no part in the piece and are left out.
    return a.count == b.count && a.radius == b.radius && std::equal(a.points, a.points + a.count, b.points);
  });
}

static bool AreSame(const std::vector<Solid>& a, const std::vector<Solid>& b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](const Solid& a, const Solid& b) {
    return a.side == b.side && a.layer == b.layer && a.friction == b.friction && a.bounce == b.bounce &&
           AreSame(a.pieces, b.pieces);
  });
}

void Solver::SetSolids(SolverBody& body, std::vector<Solid> solids) {
  uint32_t layers = 0;
  // Each solid sets the bit of its layer, which must lie between 0 and 31: layers 0 and 3 give 1 +
  // 8 = 9.
  for (const Solid& solid : solids) layers |= 1u << solid.layer;
  // Equal solids in the same order end here, so setting them again neither wakes anything nor
  // loses contacts.
  if (AreSame(body.solids, solids)) return;

  // These steps go through the old solids and their pairs, so they must come before the new ones
  // are moved in.
  WakeTouching(body);
  CheckContacts(body);
  Leave(body);
  // A side may be in the old and in the new list. Clearing first leaves it with this body; the
  // other way round it would end up with none.
  for (const Solid& solid : body.solids) solid.side->body = nullptr;
  body.solids = std::move(solids);
  for (const Solid& solid : body.solids) solid.side->body = &body;
  body.layers = layers;
  UpdateMass(body);
  if (body.solids.empty()) {
    if (body.leaf >= 0) tree.Remove(std::exchange(body.leaf, -1));
    body.box = {};
    Put(SolverBody::Changed, body);
  } else {
    Arrive(body);
  }
  Wake(body);
}

// The angle is kept within half a turn of the old one by adding whole turns: at 6.2, a request for
// 0 becomes about 6.28, a turn of 0.08 instead of -6.2.
void Solver::Place(SolverBody& body, Vector2 position, float angle) {
  if (!body.isAdded || (position == body.position && angle == body.angle)) return;
  assert(IsFinite(position) && std::isfinite(angle));
  // It didn't turn right round just because its angle is told another way; what is joined to it would.
  angle += 2 * pi * std::round((body.angle - angle) / (2 * pi));
  WakeTouching(body);
  body.position = position;
  body.angle = angle;
  if (body.isFrozenX || body.isFrozenY) {
    Leave(body);  // it hangs on the place where it entered
  } else if (body.inner) {
    body.inner->SetTransform(ToLibrary(body.CenterOfMass()), angle);
  }
  if (!body.solids.empty()) Arrive(body);
  Wake(body);
}

// Something solid is now somewhere else: what slept there must notice.
void Solver::Arrive(SolverBody& body) {
  UpdateBox(body);
  Put(SolverBody::Changed, body);
  uint32_t meets = Meets(body);
  tree.Query(body.box.Grown(0.02f), [&](int leaf) {
    SolverBody& other = *byLeaf[static_cast<size_t>(leaf)];
    if (other.IsAwake() || other.type != BodyType::Dynamic || &other == &body || (other.isNew && body.isNew)) return;
    // The tree answers by leaf boxes, which have a margin, so the exact box is asked too: a gap of
    // 0.05 can pass the tree but fails here.
    if ((meets & other.layers) && other.box.Overlaps(body.box.Grown(0.02f))) Wake(other);
  });
}

void Solver::Wake(SolverBody& body) {
  if (!body.isAdded || body.type == BodyType::Static) return;
  if (body.type == BodyType::Kinematic && !body.IsMoving()) return;
  if (body.inner) body.inner->SetAwake(true);
  body.restPosition = {INFINITY, INFINITY};  // the time that it has to lie still begins anew
  if (body.IsAwake()) return;
  // An empty reach can't hold the grown box of a body with solids, so the next step looks for its
  // surroundings at once.
  body.reach = {};
  Put(SolverBody::Awake, body);
}

void Solver::Sleep(SolverBody& body) {
  // The library isn't told here; Step puts its copy to sleep when it finds the two in
  // disagreement.
  body.velocity = {};
  body.angularVelocity = 0;
  Take(SolverBody::Awake, body);
}

void Solver::WakeTouching(SolverBody& body) {
  for (SolverJoint* joint : body.joints) Wake(joint->Other(body));
  for (const Solid& solid : body.solids) {
    for (ContactPair* pair : solid.side->pairs) {
      if (!pair->isTrigger && pair->Other(*solid.side).body) Wake(*pair->Other(*solid.side).body);
    }
  }
}

void Solver::CheckContacts(SolverBody& body) {
  for (const Solid& solid : body.solids) contacts.Check(*solid.side, false);
}

// Something holds it from below, not from the side.
bool Solver::IsStanding(const SolverBody& body) const {
  for (const Solid& solid : body.solids) {
    for (const ContactPair* pair : solid.side->pairs) {
      if (pair->isTrigger || pair->pointCount == 0) continue;
      Vector2 touch;
      for (int i = 0; i < pair->pointCount; ++i) touch += pair->points[i] / static_cast<float>(pair->pointCount);
      // From the middle of the touching points to the centre of mass, steeper than 45 degrees.
      // With the centre at (0, 1), a touch at (0.5, 0) gives (-0.5, 1) and stands; one at (0.5,
      // 0.8) gives (-0.5, 0.2) and doesn't.
      Vector2 up = body.CenterOfMass() - touch;
      if (up.y > std::abs(up.x)) return true;
    }
  }
  return false;
}

void Solver::SetVelocity(SolverBody& body, Vector2 velocity, float angularVelocity) {
  if (velocity == body.velocity && angularVelocity == body.angularVelocity) return;
  body.velocity = velocity;
  body.angularVelocity = angularVelocity;
  // Enter makes a kinematic body static or kinematic by whether it is awake, so one that starts or
  // stops must be created anew. The Changed list brings it back in the next step that runs.
  if (body.type == BodyType::Kinematic && body.IsMoving() != body.IsAwake()) {
    Leave(body);  // the library takes one that doesn't move for a static one
    Take(SolverBody::Awake, body);
    if (body.isAdded) Put(SolverBody::Changed, body);
  }
  Wake(body);
}

void Solver::AddForce(SolverBody& body, Vector2 force, float torque) {
  body.force += force;
  body.torque += torque;
  Wake(body);
}

// Inertia is kept per unit of mass, hence the product: with mass 2 and inertia 0.5, an angular
// impulse of 3 adds 3 to the turning speed, and an impulse of (4, 0) adds (2, 0) to the velocity.
void Solver::AddImpulse(SolverBody& body, Vector2 impulse, float angularImpulse) {
  float mass = std::max(body.mass, smallestMass);
  SetVelocity(body, body.velocity + impulse / mass, body.angularVelocity + angularImpulse / (mass * body.inertia));
}

// Returns whether anything changed. The flag on one of the two bodies is enough, because Step then
// refilters all its shapes and the library asks ShouldCollide again for their contacts.
bool Solver::Ignore(ContactSide& a, ContactSide& b, bool isIgnored) {
  if (&a == &b) return false;
  if (!(isIgnored ? contacts.ignored.Add(a.id, b.id) : contacts.ignored.Remove(a.id, b.id))) return false;
  a.isIgnoring = b.isIgnoring = true;
  if (!a.body || !b.body) return true;
  // Only what lies on the other side must notice.
  for (ContactPair* pair : a.pairs.size() < b.pairs.size() ? a.pairs : b.pairs) {
    if (pair->isTrigger || (pair->sides[0] != &b && pair->sides[1] != &b) ||
        (pair->sides[0] != &a && pair->sides[1] != &a)) {
      continue;
    }
    Wake(*a.body);
    Wake(*b.body);
  }
  (a.body->type == BodyType::Dynamic ? a.body : b.body)->hasNewPartners = true;
  return true;
}

// Joins the masks of all layers that the body has. This is a coarse test for whole bodies;
// ShouldCollide still decides for each pair of shapes.
uint32_t Solver::Meets(const SolverBody& body) const {
  uint32_t meets = 0;
  for (int layer = 0; layer < 32; ++layer) {
    if (body.layers >> layer & 1) meets |= contacts.layers[layer];
  }
  return meets;
}

void Solver::UpdateBox(SolverBody& body) {
  float cosine = std::cos(body.angle), sine = std::sin(body.angle);
  // Starts inside out, so that the first point replaces it. Callers come here only for bodies with
  // solids.
  FlatBox box{{INFINITY, INFINITY}, {-INFINITY, -INFINITY}};
  for (const Solid& solid : body.solids) {
    for (const ConvexPiece& piece : solid.pieces) {
      for (int i = 0; i < piece.count; ++i) {
        Vector2 p = piece.points[i];
        Vector2 at = body.position + Vector2{cosine * p.x - sine * p.y, sine * p.x + cosine * p.y};
        box = box.With(FlatBox{at, at}.Grown(piece.radius));
      }
    }
  }
  body.box = box;
  if (body.leaf >= 0) {
    tree.Move(body.leaf, box);
    return;
  }
  body.leaf = tree.Add(box);
  // A leaf keeps its number when it moves, so this entry is written only when the leaf is new; a
  // number used again overwrites the old owner.
  if (byLeaf.size() <= static_cast<size_t>(body.leaf)) byLeaf.resize(static_cast<size_t>(body.leaf) + 1);
  byLeaf[static_cast<size_t>(body.leaf)] = &body;
}

// Where the weight lies and how hard the body is to turn; its shapes are all of one stuff.
void Solver::UpdateMass(SolverBody& body) {
  body.center = {};
  body.inertia = 0.1f;  // something small hangs on it
  if (body.type != BodyType::Dynamic) return;
  // Sums are taken about the body's origin and moved to the centre at the end. Two discs of radius
  // 1 at x = 0 and x = 2 have 0.5 each of their own: (0.5 + 4.5) / 2 = 2.5 on average, less 1 for
  // the centre at x = 1, gives 1.5.
  double area = 0, x = 0, y = 0, inertia = 0;
  auto add = [&](double part, double atX, double atY, double own) {
    area += part;
    x += part * atX;
    y += part * atY;
    inertia += part * (own + atX * atX + atY * atY);
  };
  for (const Solid& solid : body.solids) {
    for (const ConvexPiece& piece : solid.pieces) {
      // A line without radius would have no area and so no weight; it counts as 0.02 thick.
      double radius = std::max(piece.radius, 0.01f);
      const Vector2* p = piece.points;
      if (piece.count == 1) {
        add(pi * radius * radius, p[0].x, p[0].y, radius * radius / 2);
      } else if (piece.count == 2) {
        double length = Distance(p[0], p[1]);
        // The round ends count as half the area of a disc each, placed at the end points, and the
        // part between them as a rectangle.
        for (int i = 0; i < 2; ++i) add(pi * radius * radius / 2, p[i].x, p[i].y, radius * radius / 2);
        add(length * radius * 2, (p[0].x + p[1].x) / 2, (p[0].y + p[1].y) / 2,
            (length * length + 4 * radius * radius) / 12);
      }
      for (int i = 2; i < piece.count; ++i) {
        // Polygons are cut into triangles that share the first point. Counter-clockwise order
        // keeps each area positive; the rounding of the corners adds no weight.
        Vector2 a = p[i - 1] - p[0], b = p[i] - p[0];
        double cx = (a.x + b.x) / 3, cy = (a.y + b.y) / 3;
        add(Cross(a, b) / 2, p[0].x + cx, p[0].y + cy, (Dot(a, a) + Dot(a, b) + Dot(b, b)) / 6 - cx * cx - cy * cy);
      }
    }
  }
  if (area < 1e-6) return;
  x /= area;
  y /= area;
  body.center = {static_cast<float>(x), static_cast<float>(y)};
  body.inertia = std::max(static_cast<float>(inertia / area - x * x - y * y), 1e-5f);
}

// Everything that an awake body could bump into during this step must be known to the library.
void Solver::GatherSurroundings() {
  // A sweep begins a new round, which makes all earlier marks in `needed` old. What isn't marked
  // again by the end leaves the library; between sweeps nothing is dropped for being far away.
  // `steps` counts only steps in which something is awake.
  bool isSweep = ++steps % stepsBetweenSweeps == 0;
  if (isSweep) ++round;
  for (SolverBody* body : lists[SolverBody::Changed]) {
    if (!body->solids.empty()) Need(*body);
  }
  for (SolverBody* body : lists[SolverBody::Awake]) {
    Need(*body);
    if (body->solids.empty()) continue;
    Vector2 way = body->velocity * stepSeconds;
    // A corner can move by about the angle times the diagonal, with the angle capped at one
    // radian.
    float turn = std::min(std::abs(body->angularVelocity) * stepSeconds, 1.f) * body->box.Size().Length();
    auto along = [&](float steps) {
      return body->box.With({body->box.min + way * steps, body->box.max + way * steps}).Grown(turn + 0.1f);
    };
    if (!isSweep && body->reach.Contains(along(1))) continue;
    // Looking ahead saves questions to the tree. A box from 0 to 1 that moves 0.2 a step without
    // turning gets a reach from -0.5 to 3.1, while one step needs only 1.3 at first, so about
    // eight more steps pass before it asks again.
    body->reach = along(8).Grown(0.4f);
    NeedAround(*body, body->reach, false);
  }
  // Who sleeps nearby may be woken during the step, so what it touches and what stands beside it must be there too.
  while (!spreading.empty()) {
    // Need may add further sleepers to this list, so a sleeping heap comes in whole, from contact
    // to contact.
    SolverBody& sleeper = *spreading.back();
    spreading.pop_back();
    for (const Solid& solid : sleeper.solids) {
      for (ContactPair* pair : solid.side->pairs) {
        if (!pair->isTrigger && pair->Other(*solid.side).body) Need(*pair->Other(*solid.side).body);
      }
    }
    NeedAround(sleeper, sleeper.box.Grown(0.5f), true);
  }
  if (isSweep) {
    auto& within = lists[SolverBody::Within];
    // Backwards, because Leave fills the gap with the last entry, which has been looked at
    // already.
    for (size_t i = within.size(); i-- > 0;) {
      if (within[i]->needed != round) Leave(*within[i]);
    }
  }
}

void Solver::NeedAround(SolverBody& body, const FlatBox& box, bool onlyStanding) {
  uint32_t meets = Meets(body);
  tree.Query(box, [&](int leaf) {
    SolverBody& other = *byLeaf[static_cast<size_t>(leaf)];
    if (!(meets & other.layers) || (onlyStanding && other.type == BodyType::Dynamic)) return;
    if (other.box.Overlaps(box)) Need(other);
  });
}

void Solver::Need(SolverBody& body) {
  if (body.inner && body.needed == round) return;
  // Marked and entered before its joints are followed, so that a ring of joined bodies comes to an
  // end.
  body.needed = round;
  if (!body.inner) Enter(body);
  if (body.type == BodyType::Dynamic && !body.IsAwake()) spreading.push_back(&body);
  for (SolverJoint* joint : body.joints) Need(joint->Other(body));
}

// Calls use() with the library's shapes for one piece.
template <class Use>
static void ForEachLibraryShape(const ConvexPiece& piece, Vector2 center, bool canMove, Use use) {
  // Straight-sided shapes get at least the library's own skin; a disc keeps its exact radius.
  float radius = std::max(piece.radius, b2_polygonRadius);
  auto disc = [&](Vector2 at) {
    b2CircleShape shape;
    shape.m_p = ToLibrary(at - center);
    shape.m_radius = piece.radius;
    use(shape);
  };
  auto polygon = [&](const Vector2* points, int count, float radius) {
    // The fields are filled directly and not through the library's Set(), so nothing here sorts or
    // checks the points: they must already be convex, counter-clockwise and apart, or the normals
    // and the centroid fail.
    b2PolygonShape shape;
    shape.m_count = count;
    shape.m_radius = radius;
    Vector2 middle;
    float area = 0;
    for (int i = 0; i < count; ++i) {
      Vector2 along = (points[(i + 1) % count] - points[i]);
      shape.m_vertices[i] = ToLibrary(points[i] - center);
      // Points outwards for counter-clockwise order: the lower side runs along (1, 0) and gets (0,
      // -1).
      shape.m_normals[i] = ToLibrary(Vector2{along.y, -along.x} / along.Length());
      if (i < 2) continue;
      float part = Cross(points[i - 1] - points[0], points[i] - points[0]);
      area += part;
      middle += (points[i - 1] + points[i] - points[0] * 2) * (part / 3);
    }
    shape.m_centroid = ToLibrary(points[0] + middle / area - center);
    use(shape);
  };

  if (piece.count == 1) {
    disc(piece.points[0]);
  } else if (piece.count > 2) {
    polygon(piece.points, piece.count, radius);
  } else if (!canMove) {
    b2EdgeShape shape;
    shape.SetTwoSided(ToLibrary(piece.points[0] - center), ToLibrary(piece.points[1] - center));
    shape.m_radius = radius;
    use(shape);
  } else {
    // Two lines of the library never meet, so what moves has a body.
    Vector2 a = piece.points[0], b = piece.points[1], along = (b - a) / Distance(a, b);
    // The skin is taken off the half width, since the library adds it again: with a skin of 0.01,
    // a rod of radius 0.25 gets corners 0.24 from its axis. A thin one keeps 0.005, so that the
    // polygon has an area.
    Vector2 side = Vector2{-along.y, along.x} * std::max(radius - b2_polygonRadius, 0.005f);
    Vector2 corners[4] = {a - side, b - side, b + side, a + side};
    polygon(corners, 4, b2_polygonRadius);
    if (piece.radius > 2 * b2_polygonRadius) {
      disc(a);
      disc(b);
    }
  }
}

void Solver::Enter(SolverBody& body) {
  bool isDynamic = body.type == BodyType::Dynamic;
  b2BodyDef definition;
  definition.type = isDynamic ? b2_dynamicBody : body.IsAwake() ? b2_kinematicBody : b2_staticBody;
  definition.position = ToLibrary(body.CenterOfMass());
  definition.angle = body.angle;
  definition.linearVelocity = ToLibrary(body.velocity);
  definition.angularVelocity = body.angularVelocity;
  definition.fixedRotation = body.isFrozenTurn;
  definition.allowSleep = body.canSleep;
  body.inner = world->space.CreateBody(&definition);
  for (const Solid& solid : body.solids) {
    b2FixtureDef fixture;
    fixture.userData.pointer = reinterpret_cast<uintptr_t>(solid.side);
    fixture.friction = solid.friction;
    fixture.restitution = solid.bounce;
    for (const ConvexPiece& piece : solid.pieces) {
      ForEachLibraryShape(piece, body.center, isDynamic, [&](const b2Shape& shape) {
        // The shape lives only during this call; CreateFixture makes its own copy.
        fixture.shape = &shape;
        body.inner->CreateFixture(&fixture);
      });
    }
  }
  Put(SolverBody::Within, body);
  if (!isDynamic) return;

  // The shapes have no density, so the weight comes from here alone.
  SetMass(body);
  if (!body.IsAwake()) haveSleepersEntered = true;
  if (body.isFrozenX && body.isFrozenY) {
    // The joint holds the centre of mass where it is now: a revolute joint leaves only turning, a
    // wheel joint also the axis that isn't frozen.
    b2RevoluteJointDef joint;
    joint.Initialize(world->ground, body.inner, body.inner->GetPosition());
    world->space.CreateJoint(&joint);
  } else if (body.isFrozenX || body.isFrozenY) {
    b2WheelJointDef joint;
    joint.Initialize(world->ground, body.inner, body.inner->GetPosition(),
                     body.isFrozenX ? b2Vec2(0, 1) : b2Vec2(1, 0));
    world->space.CreateJoint(&joint);
  }
}

void Solver::SetMass(SolverBody& body) {
  float mass = std::max(body.mass, smallestMass);
  b2MassData weight{mass, {0, 0}, mass * body.inertia};
  body.inner->SetMassData(&weight);
}

void Solver::Leave(SolverBody& body) {
  if (!body.inner) return;
  for (SolverJoint* joint : body.joints) {
    joint->inner = nullptr;  // it goes with the body
    // The body at the other end loses its mark, so that the next Need goes through its joints
    // again and can bring this one back.
    joint->Other(body).needed = 0;
  }
  world->space.DestroyBody(std::exchange(body.inner, nullptr));
  Take(SolverBody::Within, body);
}

void Solver::Step() {
  moved.clear();
  auto& awake = lists[SolverBody::Awake];
  auto& changed = lists[SolverBody::Changed];
  for (SolverBody* body : changed) CheckContacts(*body);
  // With nothing awake the library stands still, but changed bodies are still checked and cleared.
  if (!awake.empty()) {
    for (SolverBody* body : awake) CheckContacts(*body);
    GatherSurroundings();
    // Only after gathering, as a joint needs both its bodies in the library.
    for (SolverJoint* joint : joints) {
      if (!joint->inner && joint->bodies[0]->inner && joint->bodies[1]->inner) Enter(*joint);
    }
    bool haveLayersChanged = std::memcmp(world->layers, contacts.layers, sizeof world->layers) != 0;
    std::memcpy(world->layers, contacts.layers, sizeof world->layers);
    for (SolverBody* body : lists[SolverBody::Within]) {
      // The exchange stands first so that the flag is cleared even when changed layers refilter
      // everything anyway.
      if (!std::exchange(body->hasNewPartners, false) && !haveLayersChanged) continue;
      for (auto* fixture = body->inner->GetFixtureList(); fixture; fixture = fixture->GetNext()) fixture->Refilter();
    }
    // A step without time finds out what the sleepers touch.
    if (std::exchange(haveSleepersEntered, false)) {
      // The library doesn't update contacts between two sleepers, so this comes before the loop
      // below puts them to sleep. PreSolve records nothing meanwhile.
      world->isPreparing = true;
      world->space.Step(0, 0, 0);
      world->isPreparing = false;
    }
    for (SolverBody* body : lists[SolverBody::Within]) {
      b2Body& inner = *body->inner;
      if (!body->IsAwake()) {
        if (inner.IsAwake()) inner.SetAwake(false);
        continue;
      }
      float mass = std::max(body->mass, smallestMass);
      if (inner.GetType() == b2_dynamicBody && inner.GetMass() != mass) SetMass(*body);
      // Forces count for one step and are emptied here: 10 on a mass of 2 during 0.02 seconds
      // would add 0.1.
      body->velocity += std::exchange(body->force, {}) * (stepSeconds / mass);
      body->angularVelocity += std::exchange(body->torque, 0) * stepSeconds / (mass * body->inertia);
      // Only real changes: each one begins the half second before sleep anew.
      if (inner.GetLinearVelocity() != ToLibrary(body->velocity)) inner.SetLinearVelocity(ToLibrary(body->velocity));
      if (inner.GetAngularVelocity() != body->angularVelocity) inner.SetAngularVelocity(body->angularVelocity);
      inner.SetLinearDamping(body->drag);
      inner.SetAngularDamping(body->angularDrag);
      inner.SetGravityScale(body->isFrozenY ? 0 : body->gravityScale);
    }
    world->space.Step(stepSeconds, velocityRounds, positionRounds);
    ReadBack();
    if (steps % stepsBetweenRests == 0) PutToRest();
  }
  for (SolverBody* body : changed) {
    // Must follow the step, which is what gives a new body's pairs their points.
    if (body->isNew && body->maySleep && IsStanding(*body)) Sleep(*body);
    body->isNew = false;
    body->places[SolverBody::Changed] = -1;
  }
  changed.clear();
}

void Solver::ReadBack() {
  for (SolverBody* body : lists[SolverBody::Within]) {
    b2Body& inner = *body->inner;
    // Goes on if either side is awake: the library may have woken a sleeper, or let one fall
    // asleep that is still in the Awake list.
    if (inner.GetType() == b2_staticBody || (!inner.IsAwake() && !body->IsAwake())) continue;
    body->velocity = FromLibrary(inner.GetLinearVelocity());
    body->angularVelocity = inner.GetAngularVelocity();
    if (body->isFrozenX) body->velocity.x = 0;
    if (body->isFrozenY) body->velocity.y = 0;

    float angle = inner.GetAngle();
    Vector2 position = FromLibrary(inner.GetPosition()) - Turned(body->center, angle);
    // Here the position can't move along a frozen axis, so the old value removes the solver's
    // small errors. A body that turns about a centre elsewhere does shift its position and keeps
    // the new one.
    if (body->isFrozenTurn || body->center == Vector2{}) {
      if (body->isFrozenX) position.x = body->position.x;
      if (body->isFrozenY) position.y = body->position.y;
    }
    if (position != body->position || angle != body->angle) {
      body->position = position;
      body->angle = angle;
      if (!body->solids.empty()) UpdateBox(*body);
      moved.push_back(body);
    }
    if (inner.IsAwake()) {
      if (!body->IsAwake()) {
        body->reach = {};
        body->restPosition = {INFINITY, INFINITY};
      }
      Put(SolverBody::Awake, *body);
    } else {
      Take(SolverBody::Awake, *body);
    }
  }
}

// The library keeps a heap awake for as long as something in it is squeezed. One that has not moved to the eye since
// the last look rests, as a whole.
void Solver::PutToRest() {
  auto isStill = [](const SolverBody& body) {
    return body.type == BodyType::Dynamic && body.canSleep &&
           (body.position - body.restPosition).SquareLength() < 0.02f * 0.02f &&
           std::abs(body.angle - body.restAngle) < 0.05f;
  };
  // What swings is back where it was whenever it turns.
  auto isSlow = [](const SolverBody& body) {
    return body.velocity.SquareLength() < 0.04f * 0.04f && std::abs(body.angularVelocity) < 0.1f;
  };
  // A copy, since Sleep takes bodies out of the list during the loop.
  std::vector<SolverBody*> all = Awake();
  for (SolverBody* first : all) {
    if (first->seen == steps) continue;
    first->seen = steps;
    group.assign(1, first);
    bool rests = true, isHeld = false;
    // The group grows while it is read, by way of joints and contacts, hence the index. It is
    // gathered to its end even when it can't rest, so that each member is marked as seen and gets
    // a new rest position.
    for (size_t i = 0; i < group.size(); ++i) {
      rests = rests && isStill(*group[i]);
      for (const SolverJoint* joint : group[i]->joints) {
        SolverBody& other = joint->Other(*group[i]);
        isHeld = true;
        rests = rests && isSlow(*group[i]) && !joint->IsDriven();
        if (other.IsAwake() && std::exchange(other.seen, steps) != steps) group.push_back(&other);
      }
      for (const Solid& solid : group[i]->solids) {
        for (const ContactPair* pair : solid.side->pairs) {
          SolverBody* other = pair->Other(*solid.side).body;
          if (pair->isTrigger || !other) continue;
          // A static or sleeping partner counts as a hold but isn't followed. A body without
          // contact or joint doesn't rest here, however slowly it drifts.
          isHeld = true;
          if (!other->IsAwake() || std::exchange(other->seen, steps) == steps) continue;
          group.push_back(other);
        }
      }
    }
    for (SolverBody* body : group) {
      if (rests && isHeld) Sleep(*body);
      // The next look measures from here. Wake sets an infinite position, which fails the first
      // look, so a body rests at the second one at the earliest, 25 steps later.
      body->restPosition = body->position;
      body->restAngle = body->angle;
    }
  }
}

}
