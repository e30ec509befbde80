/*
 * Plays through the dog yard of the police location as a player would: the tests tap, carry and
 * wait, then check what is shown, touchable or heard. The fixture goes to the yard before a test
 * begins, and ComeBack restarts the app and goes there again, so a test can see what outlasts a
 * restart. Motions take time, so a check after one needs a Wait long enough for it to end, or a
 * short one on purpose to break in on it.
 */
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/pets/pet_controller.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class DogYard : public PlayedApp {
 protected:
  DogYard() : PlayedApp("police") {}
  void SetUp() override { Go("DogYard"); }
  void ComeBack() {
    Restart();
    Go("DogYard");
  }

  static bool IsSeen(const Which& picture) { return Get<SpriteRenderer>(picture).IsEnabled(); }
};

// ---- Dog house and carousel

TEST_F(DogYard, ADogHouseOpensOnlyOnceItsBoltIsDrawnAndShutItIsBoltedAgain) {
  // The second round proves the end of the test's name: its first check fails if shutting the door
  // in round 0 did not bolt it again.
  for (int round = 0; round < 2; ++round) {
    SCOPED_TRACE(round);
    EXPECT_FALSE(CanTouch("House/Door"));
    Tap("Screw");
    Wait(1);
    Tap("House/Door");
    Wait(1);
    EXPECT_TRUE(Shows("House/Door/Open"));
    if (round == 0) Carry("Sergeant", "House/Door/Inside");
    Tap("House/Door");
    Wait(1);
    EXPECT_TRUE(Shows("House/Door/Shut"));
    EXPECT_TRUE(IsIn("Sergeant", "House"));
    EXPECT_FALSE(CanTouch("Sergeant")) << "behind the door";
  }
}

TEST_F(DogYard, ADogHouseIsAfterARestartAsItWasLeft) {
  Tap("Screw");
  Wait(1);
  ComeBack();
  Tap("House/Door");  // it is still unbolted
  Wait(1);
  Carry("Sergeant", "House/Door/Inside");
  ComeBack();
  EXPECT_TRUE(Shows("House/Door/Open"));
  EXPECT_TRUE(CanTouch("Sergeant"));
  Tap("House/Door");
  Wait(1);
  EXPECT_FALSE(CanTouch("House/Door"));
  EXPECT_TRUE(CanTouch("Screw"));
}

TEST_F(DogYard, ADogHouseThatIsLeftInMidMotionStillOpensAndShuts) {
  for (float seconds : {0.f, 0.15f, 0.4f}) {
    for (bool isOpening : {false, true}) {
      SCOPED_TRACE(Text(seconds, isOpening ? " while it opens" : " while its bolt is drawn"));
      Reinstall();
      Go("DogYard");
      Tap("Screw");
      if (isOpening) {
        Wait(1);
        Tap("House/Door");
      }
      Wait(seconds);
      ComeBack();
      Wait(1);
      // The restart may leave the bolt in or drawn, so each tap goes to whichever part can be
      // touched. From a bolted door it takes two taps, the screw and then the door; the third is
      // spare.
      for (int taps = 0; taps < 3 && !Shows("House/Door/Open"); ++taps) {
        Tap(CanTouch("Screw") ? "Screw" : "House/Door");
        Wait(1);
      }
      EXPECT_TRUE(Shows("House/Door/Open"));
      Tap("House/Door");
      Wait(1);
      EXPECT_TRUE(CanTouch("Screw"));
    }
  }
}

TEST_F(DogYard, TheCarouselKeepsItsRiderWhileItTurnsAndEndsWhereItBegan) {
  // Turns an angle into the shortest signed turn from 0, so that 359.95 counts as -0.05 and passes
  // as near 0.
  auto angle = [] { return LerpAngle(0, Thing("Beam").transform.LocalAngle(), 1); };
  Carry("Sergeant", "Hanger/Seat");
  Tap("StartKnob");
  Wait(9.3f);
  EXPECT_GT(std::abs(angle()), 1);
  EXPECT_NEAR(LerpAngle(0, Thing("Hanger/Seat").transform.EulerAngles().z, 1), 0, 0.1f) << "it hangs";
  // The pause falls into the turn. Rider and knob must stay out of reach after it, and 10 seconds
  // more must bring the beam round to 0.
  Pause();
  for (auto& thing : {"Sergeant", "StartKnob"}) EXPECT_FALSE(CanTouch(thing)) << thing;
  Wait(10);
  EXPECT_NEAR(angle(), 0, 0.1f);
  EXPECT_TRUE(CanTouch("Sergeant"));
  Tap("StartKnob");
  Wait(7);
  ComeBack();
  EXPECT_NEAR(angle(), 0, 0.1f);
  EXPECT_TRUE(CanTouch("StartKnob"));
  Carry("Sergeant", At(1, 0.5f));
  EXPECT_FALSE(IsIn("Sergeant", "Carousel"));
}

// ---- The sand pit

TEST_F(DogYard, ADogDigsUpWhatATapCoversAgain) {
  EXPECT_FALSE(CanTouch("SandBall"));
  Tap("Spot2");
  EXPECT_TRUE(Heard("sand"));
  // Setting the dog on the spot and taking him off again makes one dig; hole and ball are checked
  // after both moves.
  Carry("Sergeant", "Spot2");
  Carry("Sergeant", At(-16, 0.5f));
  EXPECT_TRUE(IsSeen("Spot2/Hole"));
  EXPECT_TRUE(CanTouch("SandBall"));
  Tap("Spot2");
  for (int start = 0; start < 2; ++start) {
    EXPECT_FALSE(CanTouch("SandBall"));
    EXPECT_FALSE(Shows("SandBall/Sprites"));
    EXPECT_TRUE(IsSeen("Spot2/Heap"));
    ComeBack();
  }
  Carry("Sergeant", "Spot2");
  ComeBack();
  Carry("Sergeant", At(-16, 0.5f));
  Carry("SandBall", At(-15, 0.5f));
  Carry("SandBall", "Spot2/Buried");  // a child hides it itself
  Tap("Spot2");
  EXPECT_FALSE(CanTouch("SandBall"));
}

TEST_F(DogYard, AToyThatComesBackBelowTheSandIsDugUpAgain) {
  auto dig = [&] {
    Carry("Sergeant", "Spot5");
    Carry("Sergeant", At(-12, 0.5f));
  };
  dig();
  Carry("SandBoat", At(-14, 0.5f));
  Tap("Spot5");
  // The boat goes into the bin after its spot has been covered, so when it returns it lies under
  // sand and must stay unseen, also across a pause, until the next dig.
  Carry("SandBoat", "Rest/Bin");
  Wait(33);
  EXPECT_EQ(Picture("SandBoat"), "");
  Pause();
  EXPECT_EQ(Picture("SandBoat"), "");
  dig();
  EXPECT_EQ(Picture("SandBoat"), "boat");
  EXPECT_TRUE(CanTouch("SandBoat"));
}

TEST_F(DogYard, WhenTheFirstBoneIsFoundAllTreasuresAreBuriedOneAfterTheOther) {
  const char* treasures[] = {"PawCoin", "OldBoot", "DogMedal", "FishTin", "Horseshoe", "LittleChest", "GoldBone"};
  // Counts the treasures on show anywhere, in the pit or already dug up and laid aside. That is
  // why round i expects i of them, not 1.
  auto buried = [&] { return std::ranges::count_if(treasures, [](auto& name) { return Shows(name); }); };
  Wait(100);
  EXPECT_EQ(buried(), 0) << "the bone is still there";
  Carry("FirstBone", At(-16, 0.5f));
  for (int i = 1; i <= 7; ++i) {
    SCOPED_TRACE(i);
    if (i == 3) {
      Wait(30);
      ComeBack();  // while something is about to be buried
    }
    // Round 3 has already waited 30 seconds before its restart, so it gets 16 more, 46 in all
    // instead of 91: the pending treasure must be there soon after the restart.
    Wait(i == 3 ? 16 : 91);
    ASSERT_EQ(buried(), i);
    if (i == 5) ComeBack();  // while it lies there
    Wait(91);
    ASSERT_EQ(buried(), i) << "the next one comes when this one is found";
    auto& pit = Thing("SandPit");
    std::string spot, treasure;
    for (auto& name : treasures) {
      if (!Shows(name) || !IsIn(name, pit)) continue;
      treasure = name;
      // The treasure hangs two levels below its spot, so the name of its grandparent tells where
      // the dog has to dig.
      spot = Thing(name).transform.Parent()->Parent()->object.name;
    }
    ASSERT_FALSE(CanTouch(treasure));
    Carry("Sergeant", spot);
    Carry("Sergeant", At(-16, 0.5f));
    Carry(treasure, At(-15, 0.5f));
    Tap(spot);
  }
}

TEST_F(DogYard, TheBoneBoxFillsItself) {
  Wait(5);
  Carry("Left/Place/Bone", "Rest/Bin");
  Wait(2);
  auto isBack = [] { return Thing("Left/Place").transform.ChildCount() > 0; };
  EXPECT_FALSE(isBack());
  for (bool byRestart : {false, true}) {
    SCOPED_TRACE(byRestart);
    if (byRestart) {
      Carry("Left/Place/Bone", "Rest/Bin");
      Wait(2);
      ComeBack();
    }
    // In play the place may stay empty for up to 21 seconds, but after a restart the bone must be
    // back within 5.
    EXPECT_TRUE(WaitUntil(isBack, byRestart ? 5 : 21));
  }
}

TEST_F(DogYard, ABoneComesBackWhenItsPlaceIsFree) {
  Wait(5);
  Carry("Left/Place/Bone", "Rest/Bin");
  Carry("FirstBone", "Left/Place");
  // More than twice the 21 seconds a refill may take, so a second bone would have come if the
  // first one did not hold the place.
  Wait(45);
  auto bones = [] { return Get<TYSocket>("Left/Place").Count(); };
  EXPECT_EQ(bones(), 1);
  Carry("FirstBone", At(-16, 0.5f));
  EXPECT_EQ(bones(), 0);
  EXPECT_TRUE(WaitUntil([&] { return bones() == 1; }, 21));
}

// ---- The course

TEST_F(DogYard, ADogRunsTheCourseWithoutItsHatAndSitsAtItsEnd) {
  Tap("DogCupboard/Door");
  Wait(1);
  Carry("DogCap", "Sergeant/Sprites/Hat");
  ASSERT_TRUE(IsIn("DogCap", "Sergeant"));
  Carry("Sergeant", "Rider");
  Wait(1);
  EXPECT_FALSE(CanTouch("Sergeant"));
  EXPECT_TRUE(IsIn("DogCap", "Sergeant"));
  Sounds();
  Wait(5);
  EXPECT_TRUE(Heard("whee"));
  EXPECT_FALSE(IsIn("DogCap", "Sergeant"));
  EXPECT_FALSE(IsIn("Sergeant", "PetCourse"));
  EXPECT_NEAR(Position("Sergeant").x, Position("PetCourse").x + 11.5f, 0.1f);
  EXPECT_EQ(Get<Extensions::TYEPetController>("Sergeant").charState(), CharState::Sitting);
  Carry("DogCap", "Sergeant/Sprites/Hat");
  EXPECT_TRUE(IsIn("DogCap", "Sergeant")) << "its hat place is open again";
}

TEST_F(DogYard, ARunThatIsPausedGoesOnAndOneThatIsLeftIsOver) {
  for (float seconds : {0.f, 1.5f, 3.f, 4.5f, 4.95f}) {
    for (bool byRestart : {false, true}) {
      SCOPED_TRACE(Text("left after ", seconds, byRestart ? " for good" : " for a while"));
      Carry("Sergeant", "Rider");
      Wait(seconds);
      byRestart ? ComeBack() : Pause();
      // A paused run goes on from where it stopped and gets 5.5 seconds to reach its end. After a
      // restart 1 second will do, as the dog must be off the course without finishing it.
      Wait(byRestart ? 1 : 5.5f);
      EXPECT_FALSE(IsIn("Sergeant", "PetCourse"));
      Carry("Sergeant", At(1, 0.5f));
      // A run shuts the hat place, so one broken off at any of these moments must still open it
      // again.
      EXPECT_TRUE(Get<Collider>("Sergeant/Sprites/Hat").IsEnabled());
    }
  }
}

TEST_F(DogYard, ACupboardSoundsAsItOpensAndAsItShutsAlsoAfterARestart) {
  for (int start = 0; start < 2; ++start) {
    EXPECT_FALSE(CanTouch("DogBowl"));
    Sounds();
    Tap("DogCupboard/Door");
    EXPECT_TRUE(Heard("open"));
    Wait(1);
    EXPECT_TRUE(CanTouch("DogBowl"));
    Tap("DogCupboard/Door");
    EXPECT_TRUE(Heard("close"));
    Wait(1);
    ComeBack();
  }
}

// ---- The lawn

TEST_F(DogYard, APetThatLandsOnTheLawnLeavesOneHeapThatABagTakesAway) {
  auto heaps = [] {
    int count = 0;
    for (int i = 1; i <= 4; ++i) count += Shows(Text("Heap", i));
    return count;
  };
  Carry("Sergeant", At(13.3f, 4));
  Wait(20);
  Carry("Sergeant", At(13.3f, 4));
  // By now 78 seconds have passed since the first landing but 58 since the latest, and the wait
  // counts from the latest. With the next 64 it is 122, and a heap is due.
  Wait(58);
  EXPECT_EQ(heaps(), 0) << "it was lifted meanwhile";
  Wait(64);
  EXPECT_EQ(heaps(), 1);
  Wait(125);
  EXPECT_EQ(heaps(), 1);
  Carry("Sergeant", At(9, 0.5f));
  EXPECT_FALSE(IsSeen("Lights1"));
  Carry("BagMachine", At(11, 0.5f));
  EXPECT_TRUE(IsSeen("Lights1")) << "a bag is out";
  Hold("Bag1", "Heap1/Smell", 0.5f);
  EXPECT_EQ(heaps(), 0);
  EXPECT_EQ(Picture("Bag1"), "bag-full");
  ComeBack();
  EXPECT_EQ(Picture("Bag1"), "bag-full");
  EXPECT_TRUE(IsSeen("Lights1"));
  Carry("Bag1", "Rest/Bin");
  Wait(2);
  EXPECT_FALSE(IsSeen("Lights1"));
  EXPECT_FALSE(Shows("Bag1"));
  Carry("BagMachine", At(11, 0.5f));
  EXPECT_EQ(Picture("Bag1"), "bag-empty");
}

TEST_F(DogYard, TheBasketTakesDogsAlone) {
  Put("pets/cat", At(11, 0.5f), "Cat");
  WaitFrames(2);
  Vector2 seat = Position("DogBasket/Seat") + Vector2(0, 0.1f);
  Carry("Cat", seat);
  EXPECT_FALSE(IsIn("Cat", "DogBasket"));
  Carry("Cat", At(9, 0.5f));
  Carry("Sergeant", seat);
  EXPECT_TRUE(IsIn("Sergeant", "DogBasket"));
}

}
