/*
 * Checks the two-dimensional physics as a game sees it: bodies and colliders on scene objects,
 * moved by stepping a clock and read back through transforms. Each test builds its props from
 * scratch, and Step runs the simulation a given number of times. Feelers on the objects write
 * contact and trigger notices into one shared list, which Feeler::Take() returns and empties, so
 * it must be called wherever earlier notices shouldn't count. Much of it deals with what happens
 * between steps: switching, scaling, moving or destroying things that are asleep, touching or in
 * the middle of a notice.
 */
#include <gtest/gtest.h>

#include "engine/objects/scene.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact_table.h"
#include "engine/physics/step.h"
#include "tests/props/contact_props.h"

namespace Tillory::Test {

class Bodies : public testing::Test {
 protected:
  Bodies() {
    // The members are already initialised here, so the scene that was current before is safely
    // noted down.
    Scene::SetCurrent(&scene);
    Feeler::Take();
  }
  ~Bodies() override { Scene::SetCurrent(before); }

  // References to one object and its parts. It may be copied, but must not be used once the object
  // has been destroyed and freed.
  struct Prop {
    SceneObject& object;
    BoxCollider& box;
    RigidBody& body;
    Transform& transform;
  };

  SceneObject& Make(const char* name, Vector2 at, SceneObject* parent = nullptr) {
    SceneObject& made = SceneObject::Create(name, parent ? &parent->transform : nullptr);
    // The depth of 5 means nothing to the physics; it is there so that tests can see it survive.
    made.transform.SetPosition({at, 5});
    made.AddComponent<Feeler>();
    return made;
  }
  BoxCollider& MakeBox(const char* name, Vector2 at, Vector2 size = {1, 1}, SceneObject* parent = nullptr) {
    // A collider without a body: it stands still and others can rest on it.
    auto& box = Make(name, at, parent).AddComponent<BoxCollider>();
    box.SetSize(size);
    return box;
  }
  Prop MakeProp(const char* name, Vector2 at, Vector2 size = {1, 1}, SceneObject* parent = nullptr) {
    BoxCollider& box = MakeBox(name, at, size, parent);
    return {box.object, box, box.object.AddComponent<RigidBody>(), box.transform};
  }
  // Its top is at 0.
  BoxCollider& MakeFloor(float thickness = 1) { return MakeBox("Floor", {0, -thickness / 2}, {20, thickness}); }

  // Moves the clock by a hair more than the step of 0.02 seconds, so that rounding can't make a
  // call pass without a step. The surplus of a billionth would need twenty million calls to add up
  // to an extra one.
  static void Step(int steps = 1) {
    for (int i = 0; i < steps; ++i) {
      Clock::Advance(0.020000001);  // one step each, however many went before
      StepPhysics();
    }
  }

 private:
  Scene* before = &Scene::Current();
  Scene scene{"Test"};
};

// At 100 units a second a thing covers 2 units in one step, far more than its own size, and the
// floor is a mere line. Each shape must come to rest on it from every speed.
TEST_F(Bodies, NothingFastPassesThinFloors) {
  auto box = [](SceneObject& object) { object.AddComponent<BoxCollider>().SetSize({0.3f, 0.3f}); };
  auto circle = [](SceneObject& object) { object.AddComponent<CircleCollider>().SetRadius(0.15f); };
  auto capsule = [](SceneObject& object) { object.AddComponent<CapsuleCollider>().SetSize({0.3f, 0.6f}); };
  auto edge = [](SceneObject& object) {
    object.AddComponent<EdgeCollider>().SetPoints({{-0.2f, -0.1f}, {0, 0.1f}, {0.2f, -0.1f}});
  };
  // The plus turns each lambda into a plain function pointer, which gives the list one common
  // type.
  for (void (*fall)(SceneObject&) : {+box, +circle, +capsule, +edge}) {
    for (float radius : {0.f, 0.05f}) {
      for (float speed : {0.f, 20.f, 100.f}) {
        // Lowered by the radius of its edge, so that its upper side is at 0 in both cases.
        SceneObject& floor = Make("Floor", {0, -radius});
        auto& line = floor.AddComponent<EdgeCollider>();
        line.SetPoints({{-9, 0}, {0, 0}, {9, 0}});
        line.SetEdgeRadius(radius);
        SceneObject& thing = Make("Thing", {0.3f, 3});
        fall(thing);
        auto& body = thing.AddComponent<RigidBody>();
        body.SetVelocity({0, -speed});
        Step(150);
        EXPECT_NEAR(thing.GetComponent<Collider>()->Bounds().Min().y, 0, 0.03f) << speed;
        // Exactly zero, not merely small: a body that has gone to sleep has no velocity left.
        EXPECT_EQ(body.Velocity(), Vector2());
        EXPECT_FALSE(body.IsAwake());
        DestroyNow(&thing);
        DestroyNow(&floor);
      }
    }
  }
}

// A cup stands on a book and the book on a kinematic table, all asleep. Whatever is done to the
// table, the book has to wake up and fall.
TEST_F(Bodies, WakeWhenWhatTheyRestOnGoes) {
  struct {
    const char* what;
    void (*take)(Prop& table);
  } cases[] = {
      {"moved",
       [](Prop& table) {
         table.transform.SetPosition({0, -3, 0});
       }},
      {"moved with its parent",
       [](Prop& table) {
         // The table isn't touched itself; the change reaches it through its parent.
         table.transform.ParentPointer()->SetPosition({0, -3, 0});
       }},
      {"shrunk",
       [](Prop& table) {
         table.transform.SetLocalScale({0, 0, 0});
       }},
      {"switched off", [](Prop& table) { table.box.SetEnabled(false); }},
      {"deactivated", [](Prop& table) { table.object.SetActive(false); }},
      {"destroyed", [](Prop& table) { DestroyNow(&table.object); }},
      {"a trigger", [](Prop& table) { table.box.SetTrigger(true); }},
      {"on another layer", [](Prop& table) { table.object.SetLayer(Layers::Find("L_INTERACTIVE")); }},
      {"not simulated", [](Prop& table) { table.body.SetSimulated(false); }},
      {"falling", [](Prop& table) { table.body.SetType(BodyType::Dynamic); }},
  };
  // Whatever the moment: now and then the physics looks for what may rest.
  for (int delay = 0; delay < 25 * static_cast<int>(std::size(cases)); ++delay) {
    auto& each = cases[delay % std::size(cases)];
    SCOPED_TRACE(each.what);
    SceneObject& room = Make("Room", {});
    Prop table = MakeProp("Table", {0, 0}, {3, 1}, &room);
    table.body.SetType(BodyType::Kinematic);
    Prop book = MakeProp("Book", {0, 1}), cup = MakeProp("Cup", {0, 2});
    for (Prop* prop : {&book, &cup}) prop->object.SetLayer(Layers::Find("L_INTERACTIVE"));
    // Only the book stays on the other layer. When the table joins it there, the two must stop
    // colliding.
    cup.object.SetLayer(0);
    Step(100 + delay / static_cast<int>(std::size(cases)));
    // Without sleeping bodies the test would say nothing about waking them.
    ASSERT_FALSE(book.body.IsAwake());
    ASSERT_NEAR(cup.transform.Position().y, 2, 0.05f);
    each.take(table);
    // Half a second of free fall is more than a unit, plenty to bring the book from 1 to below
    // 0.5.
    Step(25);
    EXPECT_LT(book.transform.Position().y, 0.5f);
    for (Prop* prop : {&book, &cup}) DestroyNow(&prop->object);
    // Takes the table along, which hangs below the room.
    DestroyNow(&room);
  }
}

TEST_F(Bodies, ObeyForcesAsTheyAreSet) {
  Prop ball = MakeProp("Ball", {0, 0});
  ball.body.SetGravityScale(0);
  ball.body.SetAngularDrag(0);
  // Forces add up until the next step: 500 for 0.02 seconds on a mass of 1 gives a velocity of 10.
  ball.body.AddForce({300, 0});
  ball.body.AddForce({200, 0});
  Step();
  EXPECT_NEAR(ball.body.Velocity().x, 10, 1e-4f) << "all of one frame together";
  Step();
  EXPECT_NEAR(ball.body.Velocity().x, 10, 1e-4f) << "for one step only";
  // A step with drag divides the velocity by 1 + 5 * 0.02.
  ball.body.SetDrag(5);
  Step();
  EXPECT_NEAR(ball.body.Velocity().x, 10 / 1.1f, 1e-4f);

  ball.body.SetMass(4);
  ball.box.SetSize({3, 3});
  Step();
  ball.body.SetVelocity({});
  // An impulse changes the velocity at once, without waiting for a step: 4 / 4 = 1.
  ball.body.AddForce({4, 0}, ForceMode::Impulse);
  EXPECT_FLOAT_EQ(ball.body.Velocity().x, 1) << "at once, by the mass that was set";
  // The inertia of a box is mass * (width² + height²) / 12, here 4 * 18 / 12 = 6, so the body
  // turns by one radian a second.
  ball.body.AddTorque(6, ForceMode::Impulse);
  EXPECT_NEAR(ball.body.AngularVelocity(), radiansToDegrees, 0.1f) << "a square of 3 and mass 4 has an inertia of 6";

  ball.body.SetVelocity({});
  for (auto lose : {+[](RigidBody& body) { body.SetType(BodyType::Kinematic); },
                    +[](RigidBody& body) { body.SetSimulated(false); }}) {
    lose(ball.body);
    // Neither push may be saved up for the time when the body can move again.
    ball.body.AddForce({500, 0});
    ball.body.AddForce({500, 0}, ForceMode::Impulse);
    Step();
    // Sets both back, whichever of the two the case has changed.
    ball.body.SetType(BodyType::Dynamic);
    ball.body.SetSimulated(true);
    Step();
    EXPECT_EQ(ball.body.Velocity().x, 0);
  }
  // Neither zero nor something that isn't a number may become the mass, since the velocity is
  // worked out by dividing by it.
  ball.body.SetMass(0);
  ball.body.SetMass(NAN);
  EXPECT_GT(ball.body.Mass(), 0);
}

// A thing is made, put somewhere and pushed in one go, before any step knows of it.
TEST_F(Bodies, CanBePushedAtOnce) {
  Prop box = MakeProp("Box", {100, 5}, {3, 3});
  box.body.SetGravityScale(0);
  box.body.SetAngularDrag(0);
  // The point is the middle of the box, so it mustn't turn. The box is far from the origin: a body
  // that didn't know its place yet would take this for a long lever and spin.
  box.body.AddForceAt({0, 1}, {100, 5}, ForceMode::Impulse);
  Step();
  EXPECT_EQ(box.body.Velocity(), Vector2(0, 1));
  EXPECT_EQ(box.body.AngularVelocity(), 0) << "pushed in the middle";
  // The inertia must be right both before the first step and after it: 1 * 18 / 12 = 1.5, so this
  // torque gives one radian a second.
  for (bool isNew : {true, false}) {
    Prop wheel = MakeProp("Wheel", {isNew ? 0.f : 9.f, 50}, {3, 3});
    wheel.body.SetAngularDrag(0);
    if (!isNew) Step();
    wheel.body.AddTorque(1.5f, ForceMode::Impulse);
    Step();
    EXPECT_NEAR(wheel.body.AngularVelocity(), radiansToDegrees, 0.1f);
  }
}

// The wish to start asleep is granted only to bodies that something holds up from below. Touching
// a wall isn't enough, and a neighbour that sleeps on the floor will do.
TEST_F(Bodies, SleepFromTheStartOnlyWhereTheyStand) {
  MakeFloor();
  MakeBox("Wall", {-5, 5}, {1, 10});
  struct {
    const char* where;
    Vector2 at;
    bool sleeps;
  } cases[] = {{"on the floor", {0, 0.5f}, true},
               {"on another", {0, 1.5f}, true},
               {"in the air", {2, 5}, false},
               {"at a wall", {-4, 7}, false},
               {"at its other side", {-6, 7}, false}};
  std::vector<RigidBody*> bodies;
  for (auto& each : cases) {
    bodies.push_back(&MakeProp(each.where, each.at).body);
    bodies.back()->SetSleeping(SleepMode::StartsAsleep);
  }
  // One step is enough to decide who may sleep.
  Step();
  for (size_t i = 0; i < bodies.size(); ++i) EXPECT_EQ(!bodies[i]->IsAwake(), cases[i].sleeps) << cases[i].where;
}

// Each body starts with a velocity of 1 to the right under normal gravity; the settings decide
// which of the two motions is left after 50 steps, one second.
TEST_F(Bodies, MoveByTheirSettings) {
  struct {
    const char* what;
    void (*set)(RigidBody& body);
    Vector2 way;  // after a second: -1 down or left, 1 up or right
  } cases[] = {
      {"plain", [](RigidBody&) {}, {1, -1}},
      {"balloon", [](RigidBody& body) { body.SetGravityScale(-1); }, {1, 1}},
      {"rail", [](RigidBody& body) { body.SetConstraints(BodyConstraints::FreezeY); }, {1, 0}},
      {"rope", [](RigidBody& body) { body.SetConstraints(BodyConstraints::FreezeX); }, {0, -1}},
      {"nailed", [](RigidBody& body) { body.SetConstraints(BodyConstraints::FreezePosition); }, {0, 0}},
      {"kinematic", [](RigidBody& body) { body.SetType(BodyType::Kinematic); }, {1, 0}},
      {"static", [](RigidBody& body) { body.SetType(BodyType::Static); }, {0, 0}},
  };
  for (auto& each : cases) {
    // A body without any collider has to move just the same.
    for (bool hasShape : {true, false}) {
      SCOPED_TRACE(each.what);
      SceneObject& object = Make("Thing", {3, 3});
      if (hasShape) object.AddComponent<BoxCollider>();
      auto& body = object.AddComponent<RigidBody>();
      each.set(body);
      body.SetVelocity({1, 0});
      Step(50);
      Vector2 moved = Vector2(object.transform.Position()) - Vector2{3, 3};
      EXPECT_EQ(moved.x > 0.5f ? 1 : 0, each.way.x);
      EXPECT_EQ(moved.y > 0.5f ? 1 : moved.y < -0.5f ? -1 : 0, each.way.y);
      // A blocked direction must not drift at all, so this compares exactly and not by the
      // threshold of 0.5.
      if (each.way.x == 0) EXPECT_EQ(moved.x, 0);
      if (each.way.y == 0) EXPECT_EQ(moved.y, 0);
      DestroyNow(&object);
    }
  }
}

// The material is changed on a floor that is already in use, so the change has to reach colliders
// that exist. Going back to none in the fourth case must restore the plain behaviour.
TEST_F(Bodies, BounceAndSlideByTheirMaterial) {
  BoxCollider& floor = MakeFloor();
  auto rubber = New<PhysicsMaterial>(), ice = New<PhysicsMaterial>();
  auto odd = New<PhysicsMaterial>();
  rubber->bounce = 0.8f;
  ice->friction = 0;
  // Values that aren't numbers must count as ordinary ones: this floor neither bounces nor slides.
  odd->bounce = odd->friction = NAN;
  Prop ball = MakeProp("Ball", {0, 0.5f});
  // Without turning, the box can't tumble along, so the distance depends on friction and bounce.
  ball.body.SetConstraints(BodyConstraints::FreezeRotation);
  Step(5);
  struct {
    Ref<PhysicsMaterial> material;
    bool bounces, slides;
  } cases[] = {{nullptr, false, false},
               {*rubber, true, false},
               {*ice, false, true},
               {nullptr, false, false},
               {*odd, false, false}};
  for (auto& each : cases) {
    floor.SetMaterial(each.material);
    // The lower side starts 2 above the floor, with a speed of 3 to the right.
    ball.transform.SetPosition({-9, 2.5f, 0});
    ball.body.SetVelocity({3, 0});
    // Falling 2 units takes about 0.64 seconds or 32 steps, so the first impact is over before the
    // height is measured.
    Step(40);
    float highest = 0;
    for (int step = 0; step < 60; ++step) {
      Step();
      highest = std::max(highest, ball.transform.Position().y - 0.5f);
    }
    EXPECT_EQ(highest > 0.5f, each.bounces) << highest;
    // All 100 steps are 2 seconds, so without friction it gets from -9 to about -3; friction stops
    // it well before -4.
    EXPECT_EQ(ball.transform.Position().x > -4, each.slides) << ball.transform.Position().x;
  }
}

TEST_F(Bodies, ChangeOnlyTheirPlaceInThePicture) {
  MakeFloor();
  Prop thing = MakeProp("Thing", {0, 3});
  // Mirrored, squeezed and, on the next line, turned around its upright axis: the physics must
  // read the shape through all this and write back nothing but place and angle.
  thing.transform.SetLocalScale({-2, 0.5f, 3});
  thing.transform.SetEulerAngles({0, 180, 30});
  Step(200);
  EXPECT_EQ(thing.transform.Position().z, 5);
  EXPECT_EQ(thing.transform.LocalScale(), Vector3(-2, 0.5f, 3));
  EXPECT_NEAR(thing.transform.EulerAngles().y, 180, 0.1f);
  EXPECT_NEAR(thing.box.Bounds().Min().y, 0, 0.03f);
  // It lands tilted and settles on its long side, 1 * 0.5 high.
  EXPECT_NEAR(thing.box.Bounds().size.y, 0.5f, 0.02f) << "it lies flat";

  thing.transform.SetPosition({5, 4, 5});
  thing.body.SetVelocity({0, 2});
  // The second move comes after the velocity was set and must not wipe it out.
  thing.transform.SetPosition({6, 4, 5});
  EXPECT_EQ(thing.body.Velocity(), Vector2(0, 2)) << "moving it keeps the velocity";
  Step();
  // Gravity acts on the velocity before the body moves: 4 + (2 - 9.81 * 0.02) * 0.02 = 4.036.
  EXPECT_NEAR(thing.transform.Position().y, 4.036f, 0.001f);
}

// Under a mirrored parent the local angle runs the other way round, while the angular velocity is
// meant as it is seen in the world.
TEST_F(Bodies, TurnTheRightWayInAMirror) {
  MakeFloor();
  SceneObject& mirror = Make("Mirror", {1, 0});
  mirror.transform.SetLocalScale({-1, 1, 1});
  Prop book = MakeProp("Book", {0, 2}, {1.6f, 0.4f}, &mirror);
  book.transform.SetAngle(30);
  // The direction to the right in the world, kept from before the turn to compare with.
  Vector2 right = book.transform.Flat().right;
  book.body.SetAngularVelocity(90);
  Step(10);
  // Ten steps at 90 degrees a second are 18 degrees; the cross product is then about 0.3, and its
  // sign gives the sense of the turn.
  EXPECT_GT(Cross(right, book.transform.Flat().right), 0.1f) << "counter-clockwise as seen";
  Step(200);
  EXPECT_NEAR(book.box.Bounds().Min().y, 0, 0.03f);
  EXPECT_FALSE(book.body.IsAwake());
}

// A frame of 1/30 second holds one or two steps of 0.02. Without interpolation the ball therefore
// jumps by 0.02 or 0.04; with it, each frame shows the same 0.033.
TEST_F(Bodies, MayBeShownBetweenSteps) {
  for (bool isInterpolated : {false, true}) {
    Prop ball = MakeProp("Ball", {0, 0});
    ball.body.SetInterpolated(isInterpolated);
    ball.body.SetGravityScale(0);
    ball.body.SetVelocity({1, 0});
    float most = 0, least = 1, before = 0;
    for (int frame = 0; frame < 30; ++frame) {
      Clock::Advance(1 / 30.0);
      StepPhysics();
      // The distance since the last frame; the exchange also keeps the new position for the next
      // one.
      float way = ball.transform.Position().x - std::exchange(before, ball.transform.Position().x);
      // The first frames are left out, as there is nothing yet to blend from.
      if (frame < 2) continue;
      most = std::max(most, way);
      least = std::min(least, way);
    }
    EXPECT_EQ(most - least < 0.001f, isInterpolated) << least << " " << most;
    // A position set by the game has to show at once, not blended with where the ball was before.
    ball.transform.SetPosition({5, 0, 0});
    Clock::Advance(0.001);
    StepPhysics();
    EXPECT_NEAR(ball.transform.Position().x, 5, 0.03f) << "the game moves it as ever";
    DestroyNow(&ball.object);
  }
}

// Bodies below other bodies: a dynamic child has its own motion and must not be carried along by
// its parent as well, whereas a kinematic one follows.
TEST_F(Bodies, NestWithoutMovingTwice) {
  MakeFloor();
  Prop cart = MakeProp("Cart", {0, 6});
  Prop slot = MakeProp("Slot", {0.25f, 6}, {0.2f, 0.2f}, &cart.object);
  slot.body.SetType(BodyType::Kinematic);
  // It sits inside the cart, so as a solid box it would push the cart away.
  slot.box.SetTrigger(true);
  Prop ball = MakeProp("Ball", {3, 6}, {1, 1}, &cart.object);
  Prop still = MakeProp("Still", {-3, 0.5f}, {1, 1}, &cart.object);
  // After 0.4 seconds the cart has fallen about 0.8 and is still far above the floor.
  Step(20);
  float fallen = 6 - cart.transform.Position().y;
  EXPECT_GT(fallen, 0.5f);
  EXPECT_NEAR(slot.transform.Position().y, 6 - fallen, 1e-3f) << "a kinematic child follows";
  // Counting the parent's fall too would bring it down twice as far.
  EXPECT_NEAR(ball.transform.Position().y, 6 - fallen, 1e-3f) << "a dynamic child falls by itself, not with it";
  EXPECT_NEAR(still.transform.Position().y, 0.5f, 0.02f) << "or rests where it is";
  // A move by the game differs from one by the physics: it takes every child along, even the one
  // resting on the floor.
  cart.transform.SetPosition({0, 9, 5});
  EXPECT_GT(still.transform.Position().y, 3) << "the game moves all that hangs on an object";
}

// Tweens hide things by shrinking them, or the room around them, to nothing.
TEST_F(Bodies, KeepTheirPlaceWhileTheyAreShrunk) {
  SceneObject& room = Make("Room", {});
  Prop toy = MakeProp("Toy", {3, 4}, {1, 1}, &room);
  Step();
  // Read after a first step, so the toy has already begun to fall.
  Vector3 before = toy.transform.LocalPosition();
  for (Transform* shrunk : {&room.transform, &toy.transform}) {
    shrunk->SetLocalScale({0, 0, 0});
    for (int i = 0; i < 50; ++i) {
      toy.body.AddForce({100, 0});
      Step();
    }
    shrunk->SetLocalScale({1, 1, 1});
    EXPECT_EQ(toy.transform.LocalPosition(), before);
  }
  Step();
  // Any force kept from the shrunken time would have moved it sideways; gravity alone acts on it
  // again.
  EXPECT_EQ(toy.transform.Position().x, 3);
  EXPECT_LT(toy.transform.Position().y, 4);

  room.transform.SetLocalScale({2, 2});
  Step();
  room.transform.SetLocalScale({1, 1, 1});
  EXPECT_EQ(toy.transform.Position().z, 5) << "nobody means the depth with a flat scale";
}

// The foot has a collider but no body, so it belongs to the body of the ball. Both the foot and
// the ball hear of its contacts, while the floor hears of the foot alone.
TEST_F(Bodies, TellBothSidesOfSolidContacts) {
  MakeFloor();
  Prop ball = MakeProp("Ball", {0, 2});
  // The foot reaches down to 1.2 and the ball's own box only to 1.5, so the foot is what lands.
  SceneObject& foot = Make("Foot", {0, 1.4f}, &ball.object);
  foot.AddComponent<CircleCollider>().SetRadius(0.2f);
  Step(60);
  EXPECT_EQ(Feeler::Take(), "Floor began Foot, Foot began Floor, Ball began Floor");
  const Contact& heard = ball.object.GetComponent<Feeler>()->last;
  // The collider is one's own side of the contact, even if it sits on a child; the other object is
  // the one that was hit.
  EXPECT_EQ(heard.collider, foot.GetComponent<Collider>());
  EXPECT_EQ(heard.otherObject->name, "Floor");
  ASSERT_FALSE(heard.points.empty());
  EXPECT_NEAR(heard.points[0].y, 0, 0.02f);
  // The speed after falling 1.2 units, about 4.85. After the impact there would be hardly any left
  // to report.
  EXPECT_NEAR(heard.relativeVelocity.y, std::sqrt(2 * 9.81f * 1.2f), 0.3f) << "before the impact";

  EXPECT_TRUE(ball.body.IsTouching());
  ball.body.SetVelocity({0, 5});
  Step(5);
  EXPECT_EQ(Feeler::Take(), "Floor ended Foot, Foot ended Floor, Ball ended Floor");
  EXPECT_FALSE(ball.body.IsTouching());
}

// A trigger is noticed if at least one of the two has a body that isn't static. The first collider
// is a trigger in each case.
TEST_F(Bodies, NoticeTriggersUnlessBothStand) {
  // Means no body at all, so it must differ from the values of BodyType, which share the same
  // field.
  enum { None = 3 };
  auto make = [&](const char* name, int type, bool isTrigger) -> Collider& {
    BoxCollider& box = MakeBox(name, {0, 0});
    box.SetTrigger(isTrigger);
    if (type != None) {
      auto& body = box.object.AddComponent<RigidBody>();
      body.SetType(static_cast<BodyType>(type));
      // Keeps the dynamic ones from falling out of the overlap.
      body.SetGravityScale(0);
    }
    return box;
  };
  const int kinematic = static_cast<int>(BodyType::Kinematic), fixed = static_cast<int>(BodyType::Static);
  struct {
    int a, b;
    bool isTriggerB, notice;
  } cases[] = {{None, None, true, false},      {None, fixed, true, false},         {None, kinematic, true, true},
               {kinematic, None, false, true}, {kinematic, kinematic, true, true}, {0, None, false, true},
               {0, kinematic, false, true},    {fixed, fixed, false, false}};
  for (auto& each : cases) {
    SCOPED_TRACE(testing::Message() << each.a << " " << each.b);
    Collider& a = make("A", each.a, true);
    Collider& b = make("B", each.b, each.isTriggerB);
    Step(2);
    EXPECT_EQ(Feeler::Take(), each.notice ? "A sees B, B sees A" : "");
    EXPECT_EQ(AreTouching(a, b), each.notice);
    // The end is told during the destruction, without a step. Only the one that stays hears of it,
    // and destroying that one later brings no more news.
    DestroyNow(&a.object);
    EXPECT_EQ(Feeler::Take(), each.notice ? "B lost A" : "") << "while it can still be read";
    DestroyNow(&b.object);
    Step();
    EXPECT_EQ(Feeler::Take(), "");
  }
}

// Each case is tried twice: ended and restored between two steps, which nobody may notice, and
// ended for a whole step, which both must hear about.
TEST_F(Bodies, HearTheEndWhateverEndsIt) {
  struct {
    const char* what;
    void (*end)(Prop& a, Prop& b);
    void (*restore)(Prop& a, Prop& b);
  } cases[] = {
      {"moved",
       [](Prop& a, Prop&) {
         a.transform.SetPosition({9, 0, 0});
       },
       [](Prop& a, Prop&) {
         a.transform.SetPosition({0, 0, 0});
       }},
      {"off", [](Prop& a, Prop&) { a.box.SetEnabled(false); }, [](Prop& a, Prop&) { a.box.SetEnabled(true); }},
      {"inactive", [](Prop& a, Prop&) { a.object.SetActive(false); }, [](Prop& a, Prop&) { a.object.SetActive(true); }},
      {"not simulated", [](Prop& a, Prop&) { a.body.SetSimulated(false); },
       [](Prop& a, Prop&) { a.body.SetSimulated(true); }},
      {"ignored", [](Prop& a, Prop& b) { IgnoreContacts(a.box, b.box); },
       [](Prop& a, Prop& b) { IgnoreContacts(b.box, a.box, false); }},
      {"layer", [](Prop& a, Prop&) { a.object.SetLayer(Layers::Find("L_SOCKET")); },
       [](Prop& a, Prop&) { a.object.SetLayer(0); }},
      {"scale",
       [](Prop& a, Prop&) {
         a.transform.SetLocalScale({0, 1, 1});
       },
       [](Prop& a, Prop&) {
         a.transform.SetLocalScale({1, 1, 1});
       }},
  };
  for (bool isTrigger : {true, false}) {
    for (auto& each : cases) {
      SCOPED_TRACE(each.what);
      // The boxes overlap by 0.01, enough to touch and little enough to rest quietly.
      Prop a = MakeProp("A", {0, 0}), b = MakeProp("B", {0, 0.99f});
      for (Prop* prop : {&a, &b}) {
        // Makes lasting contacts speak up too, so that their silence once both are at rest can be
        // checked.
        prop->object.GetComponent<Feeler>()->tellsPersisting = true;
        prop->object.SetLayer(Layers::Find("L_SOCKET"));
        prop->body.SetType(BodyType::Kinematic);
      }
      // Only b stays on the socket layer. The layer case puts a there as well, where the two no
      // longer meet.
      a.object.SetLayer(0);
      a.box.SetTrigger(isTrigger);
      // A solid contact needs a body that can be pushed, so here b rests on top of a by its
      // weight.
      if (!isTrigger) b.body.SetType(BodyType::Dynamic);
      Step(100);
      Feeler::Take();

      each.end(a, b);
      each.restore(a, b);
      Step();
      std::string heard = Feeler::Take();
      // Lines about lasting contacts may appear here, so the text is searched for the words that
      // would be news.
      EXPECT_EQ(heard.find("ended"), std::string::npos) << "what is put back between two steps is no news: " << heard;
      EXPECT_EQ(heard.find("lost"), std::string::npos) << heard;
      EXPECT_EQ(heard.find("began"), std::string::npos) << heard;

      // Gives them time to fall asleep again after being disturbed.
      Step(100);
      Feeler::Take();
      Step(10);
      EXPECT_EQ(Feeler::Take(), "") << "nothing persists at rest";
      each.end(a, b);
      Step();
      EXPECT_EQ(Feeler::Take(), isTrigger ? "A lost B, B lost A" : "A ended B, B ended A");
      each.restore(a, b);
      Step(2);
      heard = Feeler::Take();
      if (isTrigger) {
        // Looks at the beginning only, because the second step may add lines about the lasting
        // contact.
        EXPECT_TRUE(heard.starts_with("A sees B, B sees A")) << heard;
      }
      DestroyNow(&a.object);
      DestroyNow(&b.object);
      Step();
      Feeler::Take();
    }
  }
}

// Within one step the endings are told first, then the beginnings, then what lasts, and within a
// group the collider made earlier comes first.
TEST_F(Bodies, TellOfEndingsThenBeginningsThenTheRest) {
  BoxCollider& last = MakeBox("Last", {2, 0});
  BoxCollider& both = MakeBox("Both", {1, 0});
  BoxCollider& first = MakeBox("First", {0, 0});
  // Reaches from -0.75 to 0.75 and so touches First and Both. Moved to 2 it reaches from 1.25 to
  // 2.75: First is lost, Last is new and Both stays.
  Prop hand = MakeProp("Hand", {0, 0}, {1.5f, 0.5f});
  hand.body.SetType(BodyType::Kinematic);
  hand.box.SetTrigger(true);
  // Leaves the hand as the only one that reports.
  for (BoxCollider* box : {&last, &both, &first}) DestroyNow(box->object.GetComponent<Feeler>());
  Step();
  EXPECT_EQ(Feeler::Take(), "Hand sees Both, Hand sees First") << "the older collider first";
  hand.object.GetComponent<Feeler>()->tellsPersisting = true;
  hand.transform.SetPosition({2, 0, 0});
  Step();
  EXPECT_EQ(Feeler::Take(), "Hand lost First, Hand sees Last, Hand still sees Both");
}

// Counters and effects need an end for every beginning, and none without it.
TEST_F(Bodies, HearOfEveryEndThatTheyKnowTheBeginningOf) {
  enum Part { Collider, Object, Foot };
  struct {
    const char* what;
    Part destroyed;
    const char* heard;
  } cases[] = {{"only the collider", Collider, "A lost B, B lost A"},
               {"the object", Object, "A lost B"},
               {"a part of it", Foot, "A lost Foot, B lost A"}};
  for (auto& each : cases) {
    SCOPED_TRACE(each.what);
    Prop a = MakeProp("A", {0, 0}), b = MakeProp("B", {0, 0}, {0.1f, 0.1f});
    BoxCollider& foot = MakeBox("Foot", {0, 0}, {1, 1}, &b.object);
    for (Prop* prop : {&a, &b}) prop->body.SetType(BodyType::Kinematic);
    a.box.SetTrigger(true);
    (each.destroyed == Foot ? b.box : foot).SetEnabled(false);
    // One of b's two colliders is switched off, so a touches either its own box or its foot, never
    // both.
    Step(2);
    Feeler::Take();
    if (each.destroyed == Collider) DestroyNow(&b.box);
    if (each.destroyed == Object) DestroyNow(&b.object);
    if (each.destroyed == Foot) DestroyNow(&foot.object);
    // Read without another step: the endings come with the destruction itself.
    EXPECT_EQ(Feeler::Take(), each.heard);
    DestroyNow(&a.object);
    // In the object case b is already gone.
    if (each.destroyed != Object) DestroyNow(&b.object);
    Feeler::Take();
  }
  for (bool destroysItself : {true, false}) {
    Prop a = MakeProp("A", {0, 0}), b = MakeProp("B", {0, 0});
    a.box.SetTrigger(true);
    // A destroys somebody as soon as it notices B, before B has had its turn. B then hears neither
    // a beginning nor an end, while A hears the end if it survives.
    a.object.GetComponent<Feeler>()->destroy = destroysItself ? a.object : b.object;
    Step(2);
    EXPECT_EQ(Feeler::Take(), destroysItself ? "A sees B" : "A sees B, A lost B");
    DestroyNow(destroysItself ? &b.object : &a.object);
  }
}

// A lands on the floor and, in the middle of that notice, destroys the floor, itself or a
// bystander. The step must come through each of them.
TEST_F(Bodies, ListenersMayDestroyAnything) {
  for (int who = 0; who < 3; ++who) {
    SCOPED_TRACE(who);
    SceneObject& floor = MakeFloor().object;
    Prop a = MakeProp("A", {0, 0.5f}), b = MakeProp("B", {3, 0.5f});
    SceneObject* all[] = {&floor, &a.object, &b.object};
    // References tell afterwards who is left; the plain pointers can't be asked once their objects
    // are gone.
    Ref<SceneObject> refs[] = {floor, a.object, b.object};
    a.object.GetComponent<Feeler>()->destroy = *all[who];
    Step(3);
    EXPECT_FALSE(refs[who]);
    for (auto& each : refs) {
      if (each) DestroyNow(each);
    }
    Feeler::Take();
  }
}

// Room and toy are scaled by the same number, so their product leaves the range of a float: 1e38
// squared becomes infinite and 1e-38 squared becomes 0.
TEST_F(Bodies, SurviveAnyScale) {
  SceneObject& room = Make("Room", {});
  Prop toy = MakeProp("Toy", {0, 3}, {1, 1}, &room);
  BoxCollider& floor = MakeBox("Floor", {0, 0}, {20, 1}, &room);
  for (float scale : {1e10f, 1e38f, 1e-38f, 0.f, -1.f, 1.f}) {
    room.transform.SetLocalScale({scale, scale, 1});
    toy.transform.SetLocalScale({scale, scale, 1});
    Step(3);
  }
  // Back at scale 1, the toy gets a fresh start. Landing on the floor shows that none of the
  // extreme scales has left lasting damage.
  toy.transform.SetPosition({0, 3, 0});
  toy.body.SetVelocity({});
  Step(100);
  EXPECT_TRUE(AreTouching(toy.box, floor));
}

// Balls are shot through heaps that sleep in a box of thin walls; whatever is hit must find its surroundings.
TEST_F(Bodies, HeapsRestAndNothingEscapes) {
  // Floor, ceiling, two sides and a partition half as high in the middle, each just 0.05 thick.
  for (auto [at, size] : {std::pair{Vector2{0, 0}, Vector2{20, 0.05f}},
                          {{0, 12}, {20, 0.05f}},
                          {{-10, 6}, {0.05f, 12}},
                          {{10, 6}, {0.05f, 12}},
                          {{0, 3}, {0.05f, 6}}}) {
    MakeBox("Wall", at, size);
  }
  std::vector<Prop> toys;
  for (int i = 0; i < 120; ++i) {
    // Rows of 19 from -9 to 9, each 1.2 above the last because i / 19 is a whole number; three
    // different heights and many angles keep the heaps irregular.
    Prop toy = MakeProp("Toy", {-9.f + i % 19, 1 + i / 19 * 1.2f}, {0.5f, 0.3f + i % 3 * 0.2f});
    toy.transform.SetAngle(i * 17.f);
    toys.push_back(toy);
  }
  auto awake = [&] { return std::count_if(toys.begin(), toys.end(), [](Prop& toy) { return toy.body.IsAwake(); }); };
  Step(1000);
  EXPECT_EQ(awake(), 0);
  for (int shot = 0; shot < 30; ++shot) {
    Prop& toy = toys[static_cast<size_t>(shot) * 4];
    // Every fourth toy is shot left or right in turn, at 1.8 units a step sideways, which is 36
    // times the thickness of a wall.
    toy.body.SetVelocity({shot % 2 ? 90.f : -90.f, shot % 3 * 30.f});
    Step(20);
  }
  // Half a minute for the heaps to settle; a body that never came to rest would still be awake.
  Step(1500);
  EXPECT_EQ(awake(), 0);
  for (Prop& toy : toys) {
    Vector2 at = toy.transform.Position();
    EXPECT_TRUE(std::abs(at.x) < 10 && at.y > 0 && at.y < 12) << at.x << " " << at.y;
  }
}

// A pair is the same in either order, and adding it again returns false. The 300 ids make 44850
// pairs, enough to show trouble with crowding and with gaps left by removals.
TEST(IgnoredPairs, HoldManyAndForgetTheDead) {
  IgnoredPairs pairs;
  const int count = 300;
  for (int a = 1; a <= count; ++a) {
    for (int b = a + 1; b <= count; ++b) {
      ASSERT_TRUE(pairs.Add(b, a));
      ASSERT_FALSE(pairs.Add(a, b));
    }
  }
  for (int a = 1; a <= count; a += 3) {
    // Removes the pairs whose smaller id is 1, 4, 7 and so on; all others must still be found
    // among the gaps.
    for (int b = a + 1; b <= count; ++b) ASSERT_TRUE(pairs.Remove(a, b));
  }
  for (int a = 1; a <= count; ++a) {
    for (int b = a + 1; b <= count; ++b) ASSERT_EQ(pairs.Has(a, b), a % 3 != 1) << a << " " << b;
  }
  size_t before = pairs.Count();
  for (int a = 1; a <= count; ++a) pairs.Forget(a);
  for (int i = 0; i < 100000; ++i) pairs.Add(1000 + i, 2000000);
  // Had the forgotten pairs all been kept, the count would be the old one plus 100000.
  EXPECT_LT(pairs.Count(), 100000 + before);
  // Asked in the opposite order from the one in which it was added.
  EXPECT_TRUE(pairs.Has(2000000, 1000));
}

}
