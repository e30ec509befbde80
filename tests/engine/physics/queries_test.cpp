/*
 * Asks rays, casts and overlaps about small scenes and checks which colliders they meet, in which
 * order and with what details. The fixture makes a fresh scene current, Make fills it, and Names
 * and At turn the hits into one string, so that a single comparison covers both the set and its
 * order. No test here steps the simulation, so what a query sees comes straight from the objects
 * as they are at that moment. Two static switches on Physics are shared by all queries and are set
 * back after each test. The last two tests need no scene: they check the order of saved fields and
 * the layer table.
 */
#include "engine/physics/queries.h"

#include <gtest/gtest.h>

#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/scene.h"
#include "engine/physics/body.h"

namespace Tillory {

namespace {

// Everything that a test makes is gone after it.
class Queries : public testing::Test {
 protected:
  // Runs before the members are destroyed, so `scene` is no longer current when it goes. The
  // switches are static and would otherwise carry over into the next test.
  void TearDown() override {
    Scene::SetCurrent(outer);
    Physics::queriesHitTriggers = Physics::queriesStartInColliders = true;
  }

  template <class T = BoxCollider>
  T& Make(std::string_view name, Vector3 at, Transform* parent = nullptr) {
    SceneObject& made = SceneObject::Create(name, parent);
    made.transform.SetPosition(at);
    return made.AddComponent<T>();
  }

  static std::string Names(const std::vector<RaycastHit>& hits) {
    std::string names;
    for (auto& hit : hits) names += (names.empty() ? "" : " ") + hit.collider->object.name;
    return names;
  }
  // A ray without direction tests the point itself, so this lists what covers the point, front to
  // back.
  static std::string At(Vector2 point, LayerMask mask = Layers::all) {
    return Names(Physics::RaycastAll(point, {}, Physics::unlimited, mask));
  }

 private:
  Scene* outer = &Scene::Current();
  Scene scene{"Test"};

 protected:
  // The comma expression makes the new scene current while the members are being set up. It must
  // stay below `outer` and `scene`: the first has to note the old scene before the switch, and the
  // second has to exist.
  Scene& current = (Scene::SetCurrent(&scene), scene);
};

void ExpectAt(Vector2 a, Vector2 b) {
  EXPECT_NEAR(a.x, b.x, 1e-3f);
  EXPECT_NEAR(a.y, b.y, 1e-3f);
}

}

// Each change is seen by the very next query, and changing it back as well.
TEST_F(Queries, SeeEveryChangeAtOnce) {
  SceneObject& room = SceneObject::Create("Room");
  BoxCollider& ball = Make("Ball", {5, 5}, &room.transform);
  RigidBody& body = ball.object.AddComponent<RigidBody>();
  SceneObject& elsewhere = SceneObject::Create("Elsewhere");
  elsewhere.transform.SetPosition({100, 0});
  auto& collider = ball;
  // Each change must take the ball away from the probed point and each way back must return it,
  // since the next case starts from there.
  struct {
    const char* what;
    void (*change)(BoxCollider&, RigidBody&, SceneObject& room, SceneObject& elsewhere);
    void (*back)(BoxCollider&, RigidBody&, SceneObject& room, SceneObject& elsewhere);
  } cases[] = {
      {"moved",
       [](auto& c, auto&, auto&, auto&) {
         c.transform.SetPosition({8, 5});
       },
       [](auto& c, auto&, auto&, auto&) {
         c.transform.SetPosition({5, 5});
       }},
      {"parent moved",
       [](auto&, auto&, auto& room, auto&) {
         room.transform.SetPosition({0, 2});
       },
       [](auto&, auto&, auto& room, auto&) { room.transform.SetPosition({}); }},
      {"other parent", [](auto& c, auto&, auto&, auto& other) { c.transform.SetParent(&other.transform, false); },
       [](auto& c, auto&, auto& room, auto&) { c.transform.SetParent(&room.transform, false); }},
      {"shrunk to nothing",
       [](auto& c, auto&, auto&, auto&) {
         c.transform.SetLocalScale({0, 0, 0});
       },
       [](auto& c, auto&, auto&, auto&) {
         c.transform.SetLocalScale({1, 1, 1});
       }},
      {"smaller",
       [](auto& c, auto&, auto&, auto&) {
         c.SetSize({.2f, .2f});
       },
       [](auto& c, auto&, auto&, auto&) {
         c.SetSize({1, 1});
       }},
      {"other offset",
       [](auto& c, auto&, auto&, auto&) {
         c.SetOffset({0, 3});
       },
       [](auto& c, auto&, auto&, auto&) { c.SetOffset({}); }},
      {"disabled", [](auto& c, auto&, auto&, auto&) { c.SetEnabled(false); },
       [](auto& c, auto&, auto&, auto&) { c.SetEnabled(true); }},
      {"inactive parent", [](auto&, auto&, auto& room, auto&) { room.SetActive(false); },
       [](auto&, auto&, auto& room, auto&) { room.SetActive(true); }},
      {"not simulated", [](auto&, auto& body, auto&, auto&) { body.SetSimulated(false); },
       [](auto&, auto& body, auto&, auto&) { body.SetSimulated(true); }},
      {"other layer", [](auto& c, auto&, auto&, auto&) { c.object.SetLayer(2); },
       [](auto& c, auto&, auto&, auto&) { c.object.SetLayer(0); }},
  };
  // All layers but 2, so moving the ball to layer 2 hides it from these queries.
  LayerMask seen{~Layers::Mask(2).bits};
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    // The ball covers 4.5 to 5.5. The point is chosen near its edge, so that a box shrunk to 0.2,
    // which ends at 5.1, no longer reaches it.
    EXPECT_EQ(At({5.4f, 5}, seen), "Ball");
    c.change(collider, body, room, elsewhere);
    EXPECT_EQ(At({5.4f, 5}, seen), "");
    // A ray with a direction crosses the same spot from 5.2 down to 4.8, so both ways of asking
    // have to notice the change.
    EXPECT_FALSE(Physics::Raycast({5.4f, 5.2f}, {0, -1}, .4f, seen));
    c.back(collider, body, room, elsewhere);
    EXPECT_EQ(At({5.4f, 5}, seen), "Ball");
  }
  DestroyNow(&ball.object);
  EXPECT_EQ(At({5.4f, 5}), "");
}

// The states add up: not simulated, then disabled as well, then inactive as well. Bounds must
// follow place, size and angle in all of them, although by then queries can't meet the collider.
TEST_F(Queries, BoundsHoldInEveryState) {
  BoxCollider& tool = Make("Tool", {5, 5, 7});
  tool.SetEdgeRadius(.25f);
  RigidBody& body = tool.object.AddComponent<RigidBody>();
  auto expectBounds = [&](Vector2 center, Vector2 size) {
    ExpectAt(tool.Bounds().center, center);
    ExpectAt(tool.Bounds().size, size);
    EXPECT_EQ(tool.Bounds().center.z, 7);
  };
  // The edge radius counts on both sides: 1 + 2 * 0.25 = 1.5. The depth comes from the transform.
  expectBounds({5, 5}, {1.5f, 1.5f});
  body.SetSimulated(false);
  tool.transform.SetPosition({6, 5, 7});
  expectBounds({6, 5}, {1.5f, 1.5f});
  tool.SetEnabled(false);
  tool.SetSize({2, 1});
  expectBounds({6, 5}, {2.5f, 1.5f});
  tool.object.SetActive(false);
  tool.transform.SetAngle(90);
  // A quarter turn swaps the sides of 2.5 by 1.5.
  expectBounds({6, 5}, {1.5f, 2.5f});
  // The point is in the middle of the bounds, yet an inactive collider contains nothing and has no
  // separation from another.
  EXPECT_FALSE(tool.Contains({6, 5}));
  EXPECT_FALSE(tool.SeparationFrom(Make("Other", {6, 5})).isValid);
}

TEST_F(Queries, HitsTellWhatWasMetAndWhere) {
  SceneObject& car = SceneObject::Create("Car");
  Ref<RigidBody> body = car.AddComponent<RigidBody>();
  BoxCollider& door = Make("Door", {10, 0}, &car.transform);
  // The direction's length of 2 must not matter. The door's near face is at 9.5 and the circle's
  // radius is 0.5, so its centre travels 9, and 9 of 20 is a fraction of 0.45.
  RaycastHit hit = Physics::CircleCast({0, 0}, .5f, {2, 0}, 20);
  // The hit's object is the one with the body, here the car, although the collider sits on its
  // child.
  EXPECT_TRUE(hit.collider == door && hit.body == body && hit.object == car);
  ExpectAt(hit.point, {9.5f, 0});
  ExpectAt(hit.centroid, {9, 0});
  ExpectAt(hit.normal, {-1, 0});
  EXPECT_NEAR(hit.distance, 9, 1e-3f);
  EXPECT_NEAR(hit.fraction, .45f, 1e-3f);

  // The line begins inside the door, which reaches from 9.5 to 10.5. Such a hit lies at the start,
  // with no distance, and its normal points against the direction.
  hit = Physics::Linecast({10.25f, 0}, {10.25f, 5});
  EXPECT_TRUE(hit.collider == door);
  EXPECT_EQ(hit.point, (Vector2{10.25f, 0}));
  EXPECT_EQ(hit.normal, (Vector2{0, -1}));
  EXPECT_EQ(hit.distance + hit.fraction, 0);

  hit = Physics::Raycast({0, 5}, {1, 0});
  EXPECT_FALSE(hit || hit.body || hit.object);
  EXPECT_EQ(hit.point, Vector2{});

  car.SetLayer(5);
  SceneObject& scenery = Make("Scenery", {-10, 0}).object;
  // Turned by 90 degrees, the box is 1 wide along the way, so it travels 10 - 0.5 - 0.5 = 9;
  // unturned it would be 8.5. Scenery has no body, so the hit names the collider's own object.
  hit = Physics::BoxCast({0, 0}, {2, 1}, 90, {-1, 0});
  EXPECT_TRUE(hit.object == scenery && !hit.body);
  EXPECT_NEAR(hit.distance, 9, 1e-3f);
}

// Whatever the length says, without a direction the place itself is tested.
TEST_F(Queries, WithoutDirectionTestThePlace) {
  Make("A", {0, 0});
  Make("B", {.6f, 0});
  Make("C", {3, 0});
  // A reaches from -0.5 to 0.5, B from 0.1 to 1.1 and C from 2.5 to 3.5. The circle at 1.5 ends at
  // 1 and meets just B; the one at 1.8 spans 0.9 to 2.7 and meets both B and C.
  for (float distance : {0.f, 1.f, 100.f, Physics::unlimited}) {
    EXPECT_EQ(Names(Physics::RaycastAll({.3f, 0}, {}, distance)), "A B");
    EXPECT_EQ(Names(Physics::CircleCastAll({1.5f, 0}, .5f, {}, distance)), "B");
    EXPECT_EQ(Names(Physics::CircleCastAll({1.8f, 0}, .9f, {}, distance)), "B C");
    // The turn matters: the box is 2 wide only after it, from 0.8 to 2.8. Unturned it would fit
    // into the gap between B and C.
    EXPECT_EQ(Names(Physics::BoxCastAll({1.8f, 0}, {.1f, 2}, 90, {}, distance)), "B C");
  }
  // A length of zero with a direction is the same as no direction.
  EXPECT_EQ(Names(Physics::RaycastAll({.3f, 0}, {1, 0}, 0)), "A B");
  RaycastHit hit = Physics::Raycast({.3f, .1f}, {});
  EXPECT_EQ(hit.point, (Vector2{.3f, .1f}));
}

TEST_F(Queries, SwitchesLeaveOutTriggersAndWhatTheyStartIn) {
  Make("Trigger", {0, 0}).SetTrigger(true);
  Make("Solid", {0, 0});
  Make("Next", {3, 0});
  auto ray = [] { return Names(Physics::RaycastAll({0, 0}, {1, 0})); };
  {
    // Leaves out triggers as long as it lives; the same ray after the block finds them again.
    SolidsOnly filter;
    EXPECT_EQ(ray(), "Solid Next");
  }
  EXPECT_EQ(ray(), "Trigger Solid Next");
  Physics::queriesHitTriggers = false;
  EXPECT_EQ(ray(), "Solid Next");
  Physics::queriesStartInColliders = false;
  EXPECT_EQ(ray(), "Next");
  EXPECT_EQ(At({0, 0}), "");
  // Overlaps have no start, so that switch doesn't touch them, but they do obey the one for
  // triggers.
  EXPECT_TRUE(Physics::OverlapPoint({0, 0})->object.name == "Solid");
  Physics::queriesHitTriggers = true;
  // The trigger is back in play but still dropped, because the ray starts inside it too.
  EXPECT_EQ(ray(), "Next");
}

TEST_F(Queries, NearestFirstThenNearestToTheViewer) {
  Make("Far", {4, 0});
  Make("Old", {2, 0, 1});
  Make("New", {2, 0, 1});
  Make("Front", {2, 0, -1});
  // Distance comes first. At equal distance the smaller z is in front, and at equal z the one made
  // first.
  EXPECT_EQ(Names(Physics::RaycastAll({0, 0}, {1, 0})), "Front Old New Far");
  EXPECT_EQ(Physics::Raycast({0, 0}, {1, 0}).object->name, "Front");
  EXPECT_EQ(Physics::Raycast({6, 0}, {-1, 0}).object->name, "Far");
  // At a single point all distances are zero, so depth alone decides.
  EXPECT_EQ(At({2, 0}), "Front Old New");
}

// At one place the child sees the thing whose group lies in front, and in a group the picture that does.
TEST_F(Queries, MeetWhatIsDrawnInFront) {
  auto draw = [](Collider& collider, int order) -> Collider& {
    collider.object.AddComponent<SpriteRenderer>().sortingOrder = order;
    return collider;
  };
  auto group = [](Collider& collider, int order) -> Collider& {
    collider.object.AddComponent<SortingGroup>().sortingOrder = order;
    return collider;
  };
  Make("Zone", {0, 0, 1});
  Collider& toaster = group(draw(Make("Toaster", {0, 0}), 0), 3);
  draw(Make("Lever", {0, 0}, &toaster.transform), 100);
  draw(Make("Slot", {0, 0}, &toaster.transform), -100);
  Collider& cup = group(draw(Make("Cup", {0, 0}), 0), 4);
  draw(Make("Wall", {0, 0, -5}), -1);
  draw(Make("Poster", {0, 0}), 5);
  // Poster has 5, the groups of Cup and Toaster 4 and 3. Within the toaster the lever's 100 and
  // the slot's -100 count only among its own parts. Zone has no picture and ranks as 0, and Wall
  // comes last for its -1 although its z is nearest.
  EXPECT_EQ(At({0, 0}), "Poster Cup Lever Toaster Slot Zone Wall");
  EXPECT_EQ(Physics::Raycast({0, 0}, {}).object->name, "Poster");
  cup.GetComponent<SortingGroup>()->sortingOrder = 2000000000;
  toaster.GetComponent<SortingGroup>()->SetEnabled(false);
  // Without its group the toaster's parts stand on their own: Lever's 100 beats Poster's 5 and
  // Slot's -100 falls behind Wall. Toaster and Zone both rank as 0, so z puts Toaster first.
  EXPECT_EQ(At({0, 0}), "Cup Lever Poster Toaster Zone Wall Slot");
}

TEST_F(Queries, NewCollidersTakeTheShapeOfTheSprite) {
  auto sprite = New<Sprite>();
  sprite->vertices = {{0, 0}, {2, 0}, {0, 1}};
  sprite->triangles = {0, 1, 2};
  sprite->outlines = {sprite->vertices};
  sprite->UpdateBox();
  SceneObject& flag = SceneObject::Create("Flag");
  auto& picture = flag.AddComponent<SpriteRenderer>();
  picture.sprite = *sprite;
  picture.flipX = true;
  // The flip is part of what is shown, so the outline is mirrored to negative x.
  EXPECT_EQ(flag.AddComponent<PolygonCollider>().Points(), (std::vector<Vector2>{{0, 0}, {-2, 0}, {0, 1}}));
  BoxCollider& box = flag.AddComponent<BoxCollider>();
  // The sprite goes before the size is read, which shows that the box took its measure when it was
  // added.
  picture.sprite = nullptr;
  ExpectAt(box.Size(), {2, 1});
  ExpectAt(box.Bounds().center, {-1, .5f});

  // A template in data names no size either, and its collider may come first.
  SceneObject& prefab = SceneObject::CreateInactive("Prefab");
  prefab.AddComponent<BoxCollider>().SetOffset({0, 3});
  // With no sprite yet the box is 1 by 1. Reading that must not fix it, as the copy is to take its
  // size from the sprite that comes later.
  ExpectAt(prefab.GetComponent<BoxCollider>()->Bounds().size, {1, 1});
  prefab.AddComponent<SpriteRenderer>().sprite = *sprite;
  SceneObject& copy = Copy(prefab);
  copy.SetActive(true);
  ExpectAt(copy.GetComponent<BoxCollider>()->Bounds().size, {2, 1});
  // The offset was set by hand and is kept; only the size, which nobody set, is taken from the
  // sprite.
  ExpectAt(copy.GetComponent<BoxCollider>()->Bounds().center, {0, 3});

  // Without a sprite of its own an object is as large as all that is shown below it.
  SceneObject& toy = SceneObject::CreateInactive("Toy");
  toy.AddComponent<BoxCollider>();
  // Unturned, the part covers x 1 to 5 and y 0 to 1. Turned, it covers x 0 to 1 and y 0 to 4.
  // Together that is 5 by 4 around {2.5, 2}.
  for (float turn : {0.f, 90.f}) {
    SceneObject& part = SceneObject::Create("Part", &toy.transform);
    part.AddComponent<SpriteRenderer>().sprite = *sprite;
    part.transform.SetLocalPosition({1, 0});
    part.transform.SetLocalAngle(turn);
    part.transform.SetLocalScale({2, 1, 1});
  }
  toy.SetActive(true);
  ExpectAt(toy.GetComponent<BoxCollider>()->Size(), {5, 4});
  ExpectAt(toy.GetComponent<BoxCollider>()->Offset(), {2.5f, 2});
}

TEST_F(Queries, SettingsThatAreNoNumbersAreRefused) {
  float none = std::numeric_limits<float>::quiet_NaN();
  PolygonCollider& shape = Make<PolygonCollider>("Shape", {0, 0});
  shape.SetPoints({{0, 0}, {1, 0}, {0, 1}});
  // One bad coordinate refuses the whole list, so the points set before stay.
  shape.SetPoints({{0, 0}, {none, 0}, {0, 1}});
  shape.SetOffset({Physics::unlimited, 0});
  EXPECT_EQ(shape.Points()[1], (Vector2{1, 0}));
  EXPECT_EQ(shape.Offset(), Vector2{});
  // No paths at all is a valid setting, unlike the ones above: it empties the shape until points
  // are set again.
  shape.SetPathCount(0);
  EXPECT_TRUE(shape.Points().empty());
  EXPECT_EQ(At({.1f, .1f}), "");
  shape.SetPoints({{0, 0}, {1, 0}, {0, 1}});
  EXPECT_EQ(At({.1f, .1f}), "Shape");
  EXPECT_FALSE(Physics::Raycast({none, 0}, {1, 0}));
}

// Saves hold the names in this order.
TEST(Colliders, SettingsAreSavedInTheOrderOfStoredFiles) {
  std::pair<const ClassInfo&, std::string_view> cases[] = {
      {ClassInfo::Of<BoxCollider>(),
       "size edgeRadius autoTiling isTrigger usedByEffector usedByComposite offset sharedMaterial enabled "},
      {ClassInfo::Of<CapsuleCollider>(),
       "size direction isTrigger usedByEffector usedByComposite offset sharedMaterial enabled "},
      {ClassInfo::Of<CircleCollider>(), "radius isTrigger usedByEffector offset sharedMaterial enabled "},
      {ClassInfo::Of<EdgeCollider>(), "edgeRadius points isTrigger usedByEffector offset sharedMaterial enabled "},
      {ClassInfo::Of<PolygonCollider>(),
       "points pathCount autoTiling isTrigger usedByEffector usedByComposite offset sharedMaterial enabled "},
  };
  // Adding, renaming or moving a saved field changes the string. A type's own fields come first,
  // then the shared ones, with enabled at the end.
  for (auto& [type, expected] : cases) {
    std::string names;
    for (auto* field : type.allFields) names += field->saved ? std::string(field->name) + " " : "";
    EXPECT_EQ(names, expected);
  }
}

TEST(Layers, MasksAndMeetings) {
  EXPECT_EQ(Layers::Find("Water"), 4);
  // Default is layer 0 and Water layer 4, so the bits are 1 + 16.
  EXPECT_EQ(Layers::Mask({"Default", "Water"}).bits, 17);
  EXPECT_EQ(Layers::Find("Nowhere"), -1);
  EXPECT_TRUE(Layers::Meet(0, 31));
  Layers::SetMeet(3, 31, false);
  EXPECT_FALSE(Layers::Meet(31, 3) || Layers::Meet(3, 31));
  // The table is shared by the whole program, so the pair is set back. Doing it with the numbers
  // swapped also shows that their order doesn't matter.
  Layers::SetMeet(31, 3, true);
  EXPECT_TRUE(Layers::Meet(3, 31));
}

}
