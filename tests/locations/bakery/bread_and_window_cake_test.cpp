/*
 * Plays with the bakery's dough roller, bread shelf and window cake by tap and carry, then checks
 * where things stand. For the window cake one helper lists the pictures still standing and another
 * gathers the loose slices from the whole scene. Both search anew at each call, so they can be
 * used before and after a restart.
 */
#include "core/toys/draggable.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class BreadAndWindowCake : public PlayedApp {
 protected:
  BreadAndWindowCake() : PlayedApp("bakery") {}

  // Of the cake in the window, wherever they are.
  static std::vector<Ref<TYDraggableObject>> Slices() {
    std::vector<Ref<TYDraggableObject>> slices;
    for (auto& toy : Scene::Current().FindAll<TYDraggableObject>(true)) {
      if (toy->object.name.starts_with("window-slice")) slices.push_back(toy);
    }
    return slices;
  }
  static std::string Shown() {
    std::string shown;
    for (Transform* state : Thing("WindowCake").transform.Children()) {
      // Loose slices have a draggable component and are passed over, so only standing pieces
      // count. Each name gets a space after it: a whole cake gives "Lower4 Upper5 ", an eaten one
      // an empty string.
      if (state->object.IsActive() && !state->GetComponent<TYDraggableObject>()) shown += state->object.name + " ";
    }
    return shown;
  }
  void Eat(Ref<TYDraggableObject> slice) {
    Hold(slice, "CH_PartyMother", 4);
    Wait(0.2f);
  }
};

TEST_F(BreadAndWindowCake, TheWoodenBakerRollsAndIsAtRestInEverySave) {
  Go("Kitchen");
  auto heights = [] {
    std::vector<float> all;
    for (auto part : {"Hat", "Pin"}) all.push_back(Thing(Text("DoughRoller/", part)).transform.LocalPosition().y);
    for (auto part : {"DoughLeft", "DoughRight"})
      all.push_back(Thing(Text("DoughRoller/", part)).transform.LocalAngle());
    return all;
  };
  auto rest = heights();
  Tap("DoughRoller");
  WaitFrames(10);
  Tap("DoughRoller");  // it goes on
  WaitFrames(2);
  for (size_t i = 0; i < rest.size(); ++i) EXPECT_NE(heights()[i], rest[i]) << i;
  Restart();
  Wait(0.1f);
  // Compared exactly, since a restart in mid-roll has to bring back the starting values; a roll
  // that runs out, below, may be off by a thousandth.
  EXPECT_EQ(heights(), rest);
  Tap("DoughRoller");
  Wait(0.5f);
  EXPECT_NE(heights(), rest);
  Wait(1.5f);
  for (size_t i = 0; i < rest.size(); ++i) EXPECT_NEAR(heights()[i], rest[i], 0.001f) << i;
}

TEST_F(BreadAndWindowCake, TheShelfForBreadTakesNoCakes) {
  Go("Kitchen");
  Carry("ShelfBun1", At(17, 0.6f));
  Wait(1);
  Put("cake", At(18, 0.6f), "CupCake");
  Wait(0.5f);
  for (auto [food, isTaken] : {std::pair{"ShelfBun1", true}, {"CupCake", false}}) {
    Carry(food, Position("BreadShelf") + Vector2(-1, 0.1f));
    Wait(1);
    EXPECT_EQ(IsIn(food, "BreadShelf"), isTaken) << food;
  }
}

TEST_F(BreadAndWindowCake, EachTapTakesASliceOfTheCakeInTheWindow) {
  Go("WindowCake");
  EXPECT_EQ(Shown(), "Lower4 Upper5 ");
  // Five upper and four lower pieces make nine taps; the tenth finds nothing left and must not add
  // a slice.
  for (auto left : {"Lower4 Upper4 ", "Lower4 Upper3 ", "Lower4 Upper2 ", "Lower4 Upper1 ", "Lower4 ", "Lower3 ",
                    "Lower2 ", "Lower1 ", "", ""}) {
    Tap("WindowCake");
    EXPECT_EQ(Shown(), left);
  }
  Wait(2);
  ASSERT_EQ(Slices().size(), 9);
  for (auto& slice : Slices()) EXPECT_NEAR(slice->WorldPosition().y, At(0, 2.74f).y, 0.05f) << "they lie on the table";
}

TEST_F(BreadAndWindowCake, TheCakeIsWholeAgainAtEachStartAndItsSlicesDoNotPileUp) {
  Go("WindowCake");
  for (int i = 0; i < 3; ++i) Tap("WindowCake");
  ASSERT_EQ(Slices().size(), 3);
  EXPECT_TRUE(IsIn("Cherry", Slices().front()));
  Restart();  // while they fall
  Wait(1);
  Go("WindowCake");
  EXPECT_EQ(Shown(), "Lower4 Upper5 ");
  EXPECT_TRUE(IsIn("Cherry", "Upper5"));
  EXPECT_EQ(Slices().size(), 3);
  for (auto& slice : Slices()) EXPECT_LT(slice->WorldPosition().y, At(0, 3).y);

  Tap("WindowCake");
  Wait(1);
  // Kept in a variable because the iterator found next points into it; a second call would return
  // another vector.
  auto slices = Slices();
  auto topped = std::ranges::find_if(slices, [](auto& slice) { return IsIn("Cherry", slice); });
  ASSERT_NE(topped, slices.end());
  Eat(*topped);
  EXPECT_EQ(Slices().size(), 3) << "it is eaten up";
  EXPECT_TRUE(IsIn("Cherry", "Upper5"));
  Wait(32);
  EXPECT_EQ(Slices().size(), 3) << "for good";
  // Eight pieces are left for these nine taps. With the three slices lying about that would make
  // eleven, so the expected nine means that old slices are used again.
  for (int i = 0; i < 9; ++i) Tap("WindowCake");
  Wait(1);
  EXPECT_EQ(Slices().size(), 9);
}

}
