/*
 * Checks how toys find their places around a socket: fixed spots, a queue that closes up, a cup of
 * crayons and clips around a wig slot. A toy's shifter holds the number of its place in inModule,
 * counted from 0, with -1 for none. Most tests fill the places by dragging, restart, and then
 * compare numbers, angles or distances. Distances are often taken from the socket, since its
 * wearer may have moved.
 */
#include <set>

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/characters/character_controller.h"
#include "extensions/stacking/draggable_shifter.h"
#include "extensions/stacking/shifter_data.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Extensions;

TEST_F(Showroom, ToysTakeTheirOwnPlacesAndSizesAlsoAfterARestart) {
  Go("OwnPlaces");
  for (auto toy : {"StrayBall", "PlacedBoat", "SmallTeddy"}) Carry(toy, "OwnPlaces"), Wait(1);
  // The checks run before and after a restart. The step expression also runs after the second
  // round, so the lines below the loop start on a freshly restarted app.
  for (int start = 0; start < 2; ++start, Restart(), Wait(0.5f)) {
    EXPECT_FALSE(IsIn("StrayBall", "OwnPlaces"));
    EXPECT_LT(Distance(Position("PlacedDuck"), Position("ForDuck")), 0.01f);
    EXPECT_LT(Distance(Position("PlacedBoat"), Position("ForBoat")), 0.01f);
    EXPECT_NEAR(Thing("PlacedBoat").transform.Angle(), 10, 0.1f);
    EXPECT_NEAR(Get<TYSprites>("SmallTeddy").Scale().x, 0.6f, 0.01f);
  }
  Carry("SmallTeddy", "BoatPeg"), Wait(1);
  EXPECT_FALSE(IsIn("SmallTeddy", "BoatPeg"));
  // Refused by the peg, the teddy must also lose the size of 0.6 that its former place gave it.
  EXPECT_EQ(Get<TYSprites>("SmallTeddy").Scale().x, 1);
  Carry("PlacedBoat", "BoatPeg"), Wait(1);
  // The same boat stood at 10 degrees before, so the angle belongs to the place and not to the
  // toy.
  EXPECT_NEAR(Thing("PlacedBoat").transform.Angle(), 90, 0.1f);
}

// The toy must have a shifter, as the result is used without a check.
static int Module(const Which& toy) { return toy.Find().GetComponent<TYEDraggableShifter>()->inModule; }

TEST_F(Showroom, QueueFillsFromTheLeftClosesUpAndIsRemembered) {
  Go("Queue");
  for (auto duck : {"QueuedDuck1", "QueuedDuck2", "QueuedDuck3", "QueuedDuck4"}) Carry(duck, "Queue"), Wait(1);
  // Three places are numbered 0 to 2, so the third duck has 2 and the fourth finds none.
  EXPECT_EQ(Module("QueuedDuck3"), 2);
  EXPECT_FALSE(IsIn("QueuedDuck4", "Queue"));
  Pause(), Restart(), Wait(0.5f);
  EXPECT_EQ(Get<TYSocket>("Queue").Count(), 3);
  Carry("QueuedDuck2", At(21, 1)), Wait(0.5f);
  // The third duck moves from place 2 to place 1, the middle one, which lies at the socket's own
  // position. It gets to 0 only when the first duck leaves too.
  EXPECT_LT(Distance(Position("QueuedDuck3"), Position("Queue")), 0.01f);

  // What a prop sends away gives its place up as well.
  Get<TYSocket>("Queue").Discard(Get<TYDraggableObject>("QueuedDuck1")), Wait(1);
  EXPECT_EQ(Module("QueuedDuck3"), 0);
  Pause();
  EXPECT_FALSE(IsIn("QueuedDuck1", "Queue"));
}

TEST_F(Home, CrayonTakesTheFreePlaceNearestToWhereItIsLetGo) {
  Go("CrayonCup");
  std::set<int> places;
  for (auto crayon : {"Red", "Yellow", "Green", "Blue", "Purple"}) places.insert(Module(Text(crayon, "Crayon")));
  // A set drops repeats, so five values from five crayons mean that no two share a place. Their
  // order is left open.
  EXPECT_EQ(places, (std::set{0, 1, 2, 3, 4}));
  Get<TYSocket>("CrayonCup").DiscardAll(), Wait(1);
  // Let go to the left of an empty cup, the crayon takes place 0 rather than the next in some
  // order.
  Carry("PurpleCrayon", Position("CrayonCup") + Vector2{-0.55f, 0.3f}), Wait(0.5f);
  Restart(), Wait(0.5f);
  EXPECT_EQ(Module("PurpleCrayon"), 0);
  EXPECT_NEAR(Get<TYSprites>("PurpleCrayon").LocalRotation(), 8, 0.1f);
}

class HairClips : public Showroom {
 protected:
  HairClips() {
    Go("Fittings");
    Put("people/woman", At(0, 1), "Ann");
    Put("clothes/hair-clip", At(2, 1), "Clip");
    Wait(0.5f);
  }
  // Finds Ann by name on each call, so it still works after a restart, but not once she has been
  // renamed.
  static TYSocket& Slot() { return *Get<TYECharacterController>("Ann").socketData.wig; }
};

TEST_F(HairClips, LeaveTheSlotToAWigAndItsSettingsAsTheyWere) {
  auto& wig = Get<TYDraggableObject>(Put("toys/duck", At(-2, 1)));
  TYSocketTag tag{Slot().socketTag};
  // The duck stands in for a wig. It is let in by the slot's own tag, handed over for this one
  // call.
  ASSERT_TRUE(Slot().Receive(wig, {.tagData = &tag}));
  Carry("Clip", Slot()), Wait(0.5f);
  EXPECT_TRUE(IsIn("Clip", "Ann"));
  // The clip is worn by Ann without being one of the slot's toys, so it does not use up the only
  // place there.
  EXPECT_EQ(Slot().Toys(), std::vector{Ref(wig)});

  Put("clothes/hair-clip", At(2, 1), "Second"), Wait(0.1f);
  // The clip hovers over the slot during the restart. Anything that hovering changes there must
  // not reach the save.
  Keep("Second", Slot());
  Restart(), Wait(0.5f);
  EXPECT_EQ(Slot().maxAcceptedItems, 1);
  EXPECT_TRUE(Slot().DiscardLastItem);
}

TEST_F(HairClips, HiddenOnASleeperComeBackAfterARestart) {
  Put("furniture/bed", At(-4, 1.5f), "Bed");
  Carry("Clip", Slot()), Wait(0.5f);
  // Measured from the slot, because Ann goes to bed and back before the clip is compared again.
  Vector2 fromSlot = Position("Clip") - Position(Slot());
  Carry("Ann", "Bed"), Wait(1);
  EXPECT_FALSE(Thing("Clip").IsActive());
  Restart(), Wait(1);
  EXPECT_FALSE(Thing("Clip").IsActive());
  Carry("Ann", At(1, 1)), Wait(1);
  EXPECT_TRUE(CanTouch("Clip"));
  EXPECT_LT(Distance(Position("Clip") - Position(Slot()), fromSlot), 0.01f);
}

TEST_F(HairClips, TravelInTheirPlacesAndCanBeTakenOffThere) {
  // From here on she is looked up by this name, in this scene and in the one she travels to.
  Thing("Ann").name = "CH_Clipped";
  Carry("Clip", *Person("CH_Clipped").socketData.wig), Wait(0.5f);
  auto fromSlot = [] { return Position("Clip") - Position(*Person("CH_Clipped").socketData.wig); };
  Vector2 before = fromSlot();
  Open("home"), Wait(1);
  Go("Playroom");
  Tap("CharactersButton"), Wait(1.5f), Tap("Women"), Wait(1.5f);
  Carry("CH_Clipped", At(0, 0.6f)), Wait(1.5f);
  EXPECT_LT(Distance(fromSlot(), before), 0.01f);
  auto& clip = Get<TYEDraggableShifter>("Clip");
  // The clip has to point to the slot of the person in the new scene, not to the one it was put on
  // in.
  EXPECT_EQ(clip.selectedSocket, Person("CH_Clipped").socketData.wig);
  Carry("Clip", At(3, 0.6f)), Wait(1);
  EXPECT_FALSE(IsIn("Clip", "CH_Clipped"));
  EXPECT_EQ(clip.inModule, -1);
}

TEST_F(HairClips, SentHomeTheyForgetTheirWearer) {
  Carry("Clip", Slot()), Wait(0.5f);
  // There is no wait, so the tie to the wearer and the tilt must be gone at once.
  Get<TYDraggableObject>("Clip").DestroyMe(), Pause();
  EXPECT_FALSE(IsIn("Clip", "Ann"));
  EXPECT_EQ(Get<TYSprites>("Clip").LocalRotation(), 0);
}

TEST_F(HairClips, DealtAtRandomTakeEachPlaceOnce) {
  using Ordering = TYEShifterDataHolder::Shifter::OrderingStyle;
  auto& style = TYEShifterDataHolder::Instance()->shifters[1].orderingStyle;
  // The holder is shared, so the usual style has to be put back before the test ends. An ASSERT
  // added in between would return too early.
  Ordering usual = std::exchange(style, Ordering::Random);
  std::set<int> places;
  for (int i = 0; i < 5; ++i) {
    SceneObject& clip = Put("clothes/hair-clip", At(4, 1));
    Wait(0.1f), Carry(clip, Position(Slot()) + Vector2{0, 0.4f}), Wait(0.5f);
    places.insert(Get<TYEDraggableShifter>(clip).inModule);
  }
  style = usual;
  // Five clips compete for four places: 0 to 3 are each taken once and one clip is left with -1.
  EXPECT_EQ(places, (std::set{-1, 0, 1, 2, 3}));
}

TEST_F(HairClips, MayFallOffWhoSitsDown) {
  Put("furniture/chair", At(-3, 1.5f), "Chair");
  Get<TYEDraggableShifter>("Clip").behaveSit = TYEDraggableShifter::CharacterBehavior::Discard;
  Carry("Clip", Slot()), Carry("Ann", "Chair"), Wait(1.5f);
  EXPECT_FALSE(IsIn("Clip", "Ann"));
  // Ann is still sitting, so a clip put on her now is dropped as well, not only one she wore when
  // she sat down.
  Carry("Clip", Slot()), Wait(1);
  EXPECT_FALSE(IsIn("Clip", "Ann"));
}

}
