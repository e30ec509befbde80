/*
 * Plays with plates in a running app and checks how they pile up, come apart, refuse each other
 * and survive restarts, the bin and the rack. The fixture lays out five plates, the tests drop
 * them on each other with PileUp, and the result is read from the list that the bottom plate keeps
 * of those above it. Toys are looked up by name on almost every use, so the same checks work on
 * both sides of a Restart. The waits belong to the tests: joining, falling and coming back from
 * the bin take game time.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/content/resources.h"
#include "extensions/food/food_item.h"
#include "extensions/stacking/stackable.h"
#include "extensions/stacking/stacks_in_sockets.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Extensions;

class Piles : public Showroom {
 protected:
  // Plates A to E, side by side on the ground.
  Piles() {
    Go("Fittings");
    float x = -4;
    // x grows before it is used, so A stands at -2.5, B at -1, C at 0.5, D at 2 and E at 3.5. The
    // apple at 5 and the props at -6 stay clear of the row.
    for (auto name : {"A", "B", "C", "D", "E"}) Put("crockery/plate", At(x += 1.5f, 1.5f), name);
    Wait(0.2f);
  }

  // Turns a plain toy into food for plates by adding the tag of A's socket to its own tags, so
  // plate A must exist before this is called.
  static SceneObject& PutApple() {
    SceneObject& apple = Put("toy", At(5, 1.5f), "Apple");
    Get<SpriteRenderer>(apple).sprite = Resources::Load<Sprite>("food/apple");
    Get<TYDraggableObject>(apple).socketTags.push_back({Get<TYSocket>("A").socketTag});
    return apple;
  }
  static TYEStackable& Pile(const Which& plate) { return Get<TYEStackable>(plate); }
  // Joins the names from the bottom up without the root itself, so "BCD" for A means four plates.
  // It stays readable only while names have one letter.
  static std::string Members(const Which& root) {
    std::string names;
    for (auto& member : Pile(root).stack) names += member->object.name;
    return names;
  }
  // The first plate put on a lone one comes through here too, so GetLastMember has to give a
  // member even while the list is empty. The small shift to the side leaves the joining plate
  // something to correct.
  static Vector2 Above(const Which& root) { return Position(*Pile(root).GetLastMember()) + Vector2{0.1f, 0.3f}; }
  void PileUp(const Which& plate, const Which& root) { Carry(plate, Above(root)), Wait(0.3f); }
};

TEST_F(Piles, GrowAreCarriedWholeAndGiveUpTheirTop) {
  // Drops what was heard during the setup, so that the next call returns the sounds of one joining
  // only.
  Sounds();
  PileUp("B", "A");
  EXPECT_EQ(Sounds(), "pick clink ");
  PileUp("D", "C");
  // C brings D along. Both end up in A's list, in their old order above B, and C's own list is
  // emptied because only the root keeps one.
  PileUp("C", "A");
  EXPECT_EQ(Members("A"), "BCD");
  EXPECT_EQ(Members("C"), "");
  Carry("A", At(-5, 1.2f)), Wait(1);
  // D is the third plate above A and each adds 0.17, so it lies 0.51 higher than the place where A
  // was put.
  EXPECT_LT(Distance(Position("D"), At(-5, 1.2f + 3 * 0.17f)), 0.02f);
  EXPECT_FALSE(CanTouch("B"));
  // Only the uppermost hollow is simulated; those covered by another plate are switched off.
  EXPECT_FALSE(Get<RigidBody>("C/Sprites/Hollow").IsSimulated());
  EXPECT_TRUE(Get<RigidBody>("D/Sprites/Hollow").IsSimulated());

  // Dragging the Stack part takes off the top plate instead of moving the pile. D leaves, and C,
  // now uppermost, gets its hollow back.
  Carry("A/Sprites/Stack", At(-2, 1.2f)), Wait(1);
  EXPECT_EQ(Members("A"), "BC");
  EXPECT_TRUE(CanTouch("D"));
  EXPECT_TRUE(Get<RigidBody>("C/Sprites/Hollow").IsSimulated());
}

// Their hollow keeps plates from swelling, as other toys do.
TEST_F(Piles, ATapMakesTheUppermostPlateHop) {
  PileUp("B", "A");
  // Each pair names what is tapped and which plate should hop: the top one for a pile, wherever it
  // is tapped, and the plate itself when it stands alone.
  for (auto [tapped, hops] : {std::pair{"A", "B"}, {"A/Sprites/Stack", "B"}, {"C", "C"}}) {
    SCOPED_TRACE(tapped);
    auto height = [plate = hops] { return Get<TYDraggableObject>(plate).Sprites()->LocalPosition().y; };
    float rest = height();
    Tap(tapped);
    EXPECT_GT(height(), rest + 0.04f);
    Wait(0.5f);
    // Compared exactly, since a hop that ended slightly off would add up over many taps.
    EXPECT_EQ(height(), rest);
  }
}

TEST_F(Piles, RefuseWhatDoesNotBelongOnThem) {
  // Each entry spoils a fresh root in one way, and B must then stay off it. B is shared by all the
  // cases, so none of them may leave it in a pile.
  const std::pair<const char*, std::function<void(TYEStackable&)>> cases[] = {
      {"another kind", [](auto& root) { root.ID = "bowl"; }},
      {"limit", [](auto& root) { root.stackLimit = 1; }},
      {"closed", [](auto& root) { root.canStack = false; }},
      {"nothing on top", [](auto& root) { root.canStackOnTopOfThis = false; }},
      {"food on it", [](auto& root) { Get<TYSocket>(root).Receive(Get<TYDraggableObject>(PutApple())); }}};
  for (auto& [name, prepare] : cases) {
    SCOPED_TRACE(name);
    SceneObject& root = Put("crockery/plate", At(-6, 1.5f));
    Wait(0.1f);
    prepare(Pile(root));
    PileUp("B", root);
    EXPECT_EQ(Members(root), "");
    // The next root is put at the same spot, so this one has to be gone before the loop goes
    // round.
    DestroyNow(&root);
  }
  // The limit counts the bottom plate: with 3, A takes B and C and turns D away. For the same
  // reason a limit of 1 in the table leaves no room at all.
  Pile("A").stackLimit = 3;
  for (auto plate : {"B", "C", "D"}) PileUp(plate, "A");
  EXPECT_EQ(Members("A"), "BC");
}

TEST_F(Piles, FallingPlateJoinsOnce) {
  Sounds();
  // Let go three units up and a little to the side, B has to fall before it meets A. One member
  // and one clink show that the contact is not handled twice.
  Carry("B", Position("A") + Vector2{0.2f, 3}), Wait(1.5f);
  EXPECT_EQ(Members("A"), "B");
  EXPECT_EQ(Sounds(), "pick clink ");
  EXPECT_LT(Distance(Position("B"), Position("A") + Vector2{0, 0.17f}), 0.01f);
}

TEST_F(Piles, TintGivesEachItsOwnColourBackAndIsNeverSaved) {
  const Color red{1, 0, 0, 1}, blue{0, 0, 1, 1};
  PileUp("C", "B");
  // Two different colours tell a plate that gets its own back from one that gets the root's.
  Get<SpriteRenderer>("B").color = red;
  Get<SpriteRenderer>("C").color = blue;
  // B is still held when the app restarts, so the save is made while the whole pile wears the
  // tint.
  Keep("B", Above("A"));
  EXPECT_EQ(Get<SpriteRenderer>("C").color, Pile("B").selectedColor);
  Restart();
  EXPECT_EQ(Get<SpriteRenderer>("B").color, red);
  EXPECT_EQ(Get<SpriteRenderer>("C").color, blue);
}

TEST_F(Piles, StayWhereTheyStoodAfterARestart) {
  for (auto plate : {"B", "C"}) PileUp(plate, "A");
  // The pile is moved after it was built, so the restart has to bring back its last place and not
  // the one where the plates joined.
  Carry("A", At(-5, 1.8f)), Wait(1);
  Vector2 top = Position("C");
  Restart(), Wait(2);
  EXPECT_EQ(Members("A"), "BC");
  EXPECT_LT(Distance(Position("C"), top), 0.01f);
  Carry("A/Sprites/Stack", At(-2, 1)), Wait(1);
  EXPECT_EQ(Members("A"), "B");
}

TEST_F(Piles, ThrownAwayTheyComeBackAsSinglePlates) {
  Put("kitchen/bin", At(-6, 1.5f), "Bin");
  PutApple(), Wait(0.1f);
  Vector2 home = Position("B");
  PileUp("B", "A");
  // B is the top of the pile, so its hollow is the one that can take the apple.
  Carry("Apple", "B/Sprites/Hollow");
  ASSERT_TRUE(IsIn("Apple", "B"));
  // The long wait covers the way back from the bin, after which all three can be touched again.
  Carry("A", "Bin"), Wait(35);
  EXPECT_TRUE(Heard("bin"));
  EXPECT_NEAR(Position("B").x, home.x, 0.01f);
  for (auto toy : {"A", "B", "Apple"}) EXPECT_TRUE(CanTouch(toy)) << toy;
  // B can now be a root itself, which would fail if it were still tied to A.
  PileUp("C", "B");
  EXPECT_EQ(Members("B"), "C");
  EXPECT_EQ(Members("A"), "");
}

TEST_F(Home, PlatesThatCameBackToOneSpotLieStillOverARestart) {
  Go("Kitchen");
  const char* plates[] = {"Plate1", "Plate2", "Plate3", "Plate4", "Plate5", "Plate6"};
  Carry("Plate1", "Bin"), Wait(35);
  Carry("Plate1", Position("Plate1") + Vector2{0, 1}), Wait(2);  // a pile among them
  // Without a real pile the comparison below would prove nothing about piled plates, so the test
  // stops here.
  ASSERT_TRUE(Get<TYEStackable>("Plate1").GetStackParent());
  std::vector<Vector2> before;
  for (auto plate : plates) before.push_back(Position(plate));
  Restart(), Wait(2);
  for (size_t i = 0; i < before.size(); ++i) EXPECT_LT(Distance(Position(plates[i]), before[i]), 0.05f) << plates[i];
}

TEST_F(Piles, RootMayTakeItsMembersOutOfPlay) {
  for (auto plate : {"B", "C", "D"}) PileUp(plate, "A");
  // C is taken from the middle: the list closes up to "BD" and the pile stays together.
  Get<TYDraggableObject>("C").DestroyMe(), Wait(3);
  EXPECT_EQ(Members("A"), "BD");
  Pile("A").unstackWhenDestroyed = true;
  Get<TYDraggableObject>("A").DestroyMe(), Wait(35);
  EXPECT_EQ(Members("A"), "");
  for (auto plate : {"A", "B", "C", "D"}) EXPECT_TRUE(CanTouch(plate)) << plate;
}

TEST_F(Piles, WhatThePoolHidesJoinsNone) {
  Vector2 home = Position("B");
  // B moves away and A is put half a unit below the place B came from, so B, sent home, arrives
  // right above A.
  Carry("B", At(-5, 1.5f)), Carry("A", home - Vector2{0, 0.5f}), Wait(1);
  Get<TYDraggableObject>("B").DestroyMe(), Wait(2);
  EXPECT_EQ(Members("A"), "");
}

TEST_F(Piles, BinRemovesEachOfTwoThatComeTogetherAndSparesWhatIsTakenOut) {
  auto& bin = Get<TYSocket>(Put("kitchen/bin", At(-6, 1.5f)));
  Ref<SceneObject> crumb = PutApple();
  crumb->AddComponent<TYEFoodItem>().destroyForever = true;
  Wait(0.1f);
  // All four arrive without a frame in between, so the bin has to deal with several toys at once.
  for (const Which& toy : {Which("A"), Which("B"), Which("C"), Which(crumb)}) bin.Receive(Get<TYDraggableObject>(toy));
  Wait(0.5f);
  // C has begun to shrink, so Discard interrupts it halfway and its full size must still come
  // back.
  EXPECT_LT(Thing("C").transform.LocalScale().x, 0.9f);
  bin.Discard(Get<TYDraggableObject>("C")), Wait(5);
  // The reference turns empty because the crumb is destroyed for good, while the plates return.
  EXPECT_FALSE(crumb);
  EXPECT_EQ(bin.Count(), 0);
  for (auto plate : {"A", "B", "C"}) EXPECT_NEAR(Thing(plate).transform.Scale().x, 1, 0.001f) << plate;
}

TEST_F(Piles, RackJoinsPlatesEmptiesThemAndKeepsBowlsOut) {
  Put("crockery/rack", At(-6, 1.5f), "Rack");
  Put("crockery/bowl", At(6, 1.5f), "Bowl");
  PutApple(), Wait(0.1f);
  auto& rack = Get<TYSocket>("Rack");
  for (auto [plate, isByHand] : {std::pair{"A", true}, {"B", true}, {"C", false}}) {
    SCOPED_TRACE(plate);
    Carry("Apple", plate);
    ASSERT_TRUE(IsIn("Apple", plate));
    // Both branches have to be void, hence the cast. C is handed over directly to show that
    // joining does not depend on a drag.
    isByHand ? Carry(plate, Position(rack) + Vector2{0, 0.2f}) : void(rack.Receive(Get<TYDraggableObject>(plate)));
    Wait(35);
    EXPECT_FALSE(IsIn("Apple", "Rack"));
  }
  EXPECT_EQ(Members("A"), "BC");
  Carry("Bowl", "Rack"), Wait(1);
  // The pile counts as one toy, the root A, and the bowl was refused.
  EXPECT_EQ(rack.Count(), 1);
  Restart(), Wait(1);
  EXPECT_EQ(Members("A"), "BC");
  EXPECT_TRUE(IsIn("A", "Rack"));
}

TEST_F(Piles, FoodPutOnAPlateInTheRackStaysOverARestart) {
  Put("crockery/rack", At(-6, 1.5f), "Rack");
  PutApple(), Wait(0.1f);
  Carry("A", "Rack"), Wait(1);
  // Here the food comes after the plate is in the rack, and unlike food that arrives with a plate
  // it stays.
  Carry("Apple", "A"), Wait(1);
  Restart(), Wait(1);
  EXPECT_TRUE(IsIn("Apple", "Rack"));
}

TEST_F(Piles, SwitchKeepsAFilledPlateOffPilesAndACoveredOneEmpty) {
  auto& hollow = Get<TYSocket>("A");
  auto& link = hollow.object.AddComponent<TYEDisableStackable>();
  // The added component has no targets of its own, so the plate and its hollow are linked by hand.
  link.stackable.SetTarget(Pile("A")), link.socket.SetTarget(hollow);
  auto& apple = Get<TYDraggableObject>(PutApple());
  Wait(0.1f);
  Carry(apple, "A");
  PileUp("A", "B");
  EXPECT_EQ(Members("B"), "");
  Carry(apple, At(5, 1.5f)), Carry("A", At(-5, 1.5f));
  PileUp("C", "A");
  EXPECT_EQ(Members("A"), "C");
  EXPECT_FALSE(hollow.Receive(apple));
}

TEST_F(Piles, PreciseOnesLieOnTheColliderBelow) {
  Pile("A").precisePlacement = true;
  Pile("B").stackHeightOffset = 0.1f;
  PileUp("B", "A");
  // Between ordinary plates the step is 0.17. Here it is 0.55 from the collider of A plus B's own
  // offset of 0.1, so 0.65.
  EXPECT_NEAR(Position("B").y - Position("A").y, 0.55f + 0.1f, 0.01f);
}

}
