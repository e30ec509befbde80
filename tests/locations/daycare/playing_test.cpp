/*
 * Plays the rest of the daycare: the train, the mattresses and their store, the hamster tank, and
 * the things on the walls. The tests work through taps and drops and read positions, pictures,
 * visibility and containment afterwards. Restarts and pauses are put in the middle of rides, turns
 * and movements to show which state a save keeps. For the train that is the station, for the
 * seasons the one shown before an unfinished turn.
 */
#include <set>

#include "core/rewards/gifts.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class Daycare : public PlayedApp {
 protected:
  Daycare() : PlayedApp("daycare") {}
  // The world x of the train socket at rest. A train that has left is recognised by being more
  // than 1 to the right of it.
  static constexpr float station = 276.75f;
  static float TrainX() { return Position("TrainSocket").x; }
  // Brought into the range from -180 to 180, so that the resting angle of 60 compares directly
  // even after full turns.
  static float LeverAngle() { return std::remainder(Thing("TrainLever/Arm").transform.Angle(), 360.f); }
};

// ---- The train

TEST_F(Daycare, TheTrainGoesRoundUntilTheLeverIsTurnedBack) {
  Go("TrainLever");
  Carry("Pip", "train_2");
  Tap("TrainLever");
  Wait(1);
  EXPECT_GT(TrainX(), station + 1);
  for (auto part : {"train_1", "train_3", "Pip"}) EXPECT_FALSE(CanTouch(part)) << part;
  Wait(2.5f);
  EXPECT_LT(Position("train_2").y, 0) << "below the floor";
  // By now 12.5 s have passed since the lever was turned, and the train is to the right of the
  // station for the second time.
  Wait(9);
  EXPECT_GT(TrainX(), station + 1) << "its second round";
  Tap("TrainLever");
  // Turning the lever back doesn't halt the train on the spot. It finishes its round, and its
  // parts can be touched again once it stands in the station.
  ASSERT_TRUE(WaitUntil([] { return CanTouch("train_1"); }, 11));
  EXPECT_NEAR(TrainX(), station, 0.01f);
  // Two more seconds show that it has really stopped and isn't just passing through.
  Wait(2);
  EXPECT_NEAR(TrainX(), station, 0.01f);
  EXPECT_TRUE(IsIn("Pip", "train_2"));
  EXPECT_NEAR(LeverAngle(), 60, 0.1f);
}

TEST_F(Daycare, WithoutItsEngineTheTrainStays) {
  Go("TrainLever");
  Carry("train_1", At(0, 0.4f));
  Tap("TrainLever");
  Wait(1);
  // Without train_1 the lever falls back to its resting angle by itself.
  EXPECT_NEAR(LeverAngle(), 60, 0.1f);
  EXPECT_NEAR(TrainX(), station, 0.01f);
  Carry("train_1", "RightTunnel");  // as good as on the rails
  EXPECT_NEAR(Position("train_1").x, 277.35f, 0.01f);
  Tap("TrainLever");
  Wait(1);
  EXPECT_GT(TrainX(), station + 1);
}

TEST_F(Daycare, TheWagonsCloseUp) {
  Go("TrainLever");
  Vector2 first = Position("train_2");
  Carry("train_2", At(0, 0.4f));
  // Compared exactly and without a wait, so the last wagon has to take the free place as soon as
  // the one before it is gone.
  EXPECT_EQ(Position("train_3"), first);
  Carry("ToyBall", "train_3");
  // The first place is taken by train_3 now. The returning wagon has to line up behind it, and the
  // ball in train_3 must survive that.
  Carry("train_2", first);
  EXPECT_TRUE(IsIn("ToyBall", "train_3"));
  EXPECT_LT(Position("train_2").x, first.x - 1) << "behind the one that is there now";
  Carry("Pip", "train_2");
  Vector2 second = Position("train_2");
  Carry("train_3", At(0, 0.4f));
  // The drop lands on a wagon with a hamster in it and must still count as a drop on the rails.
  Carry("train_3", Position("train_2"));
  EXPECT_EQ(Position("train_3"), second) << "nor does a hamster keep it from the rails";
}

TEST_F(Daycare, ASaveFindsTheTrainAtItsStationAndItGoesOffAgain) {
  Go("TrainLever");
  Carry("Pip", "train_2");
  Vector2 first = Position("train_2"), second = Position("train_3");

  // The order lets a pause be followed by a restart, a restart by another, and a restart by a
  // pause. Each round starts from what the last one left, so it also shows that the train can go
  // off again.
  for (bool isRestart : {false, true, true, false}) {
    SCOPED_TRACE(isRestart);
    Tap("TrainLever");
    Wait(4);
    EXPECT_LT(Position("train_2").y, 0) << "below the floor";
    isRestart ? Restart() : Pause();
    Go("TrainLever");
    Wait(1);
    EXPECT_NEAR(TrainX(), station, 0.01f);
    EXPECT_NEAR(LeverAngle(), 60, 0.1f);
    EXPECT_NEAR(Distance(Position("train_2"), first), 0, 0.01f);
    EXPECT_NEAR(Distance(Position("train_3"), second), 0, 0.01f);
    EXPECT_TRUE(IsIn("Pip", "train_2"));
  }
  Carry("train_2", At(0, 0.4f));
  EXPECT_EQ(Position("train_3"), first) << "they still close up";
}

// ---- The nap

TEST_F(Daycare, AMattressStaysWhileSomebodySleepsOnIt) {
  Go("NapRoom");
  Carry("HeartMattress", At(2, 0.5f));
  EXPECT_EQ(Picture("HeartMattress"), "mattress-heart");
  // Taking one mattress out makes the other one in the store move down.
  EXPECT_LT(Position("StarMattress").y, 3.2f) << "it has moved down";
  Carry("HeartPillow", "HeartMattress");
  EXPECT_EQ(Picture("HeartPillow"), "pillow-heart-flat");
  Carry("CH_DaycareDreamer", "HeartMattress");
  Restart();
  Go("HeartMattress");
  Wait(1);
  EXPECT_TRUE(IsIn("CH_DaycareDreamer", "HeartMattress"));
  EXPECT_TRUE(Shows("HeartMattress/Sprites/MatressInStore_socket (1)/Blanket"));
  // The sleeper locks the pillow as well; it is free again once the mattress is empty.
  EXPECT_FALSE(CanTouch("HeartPillow"));
  Carry("CH_DaycareDreamer", At(8, 0.6f));
  EXPECT_FALSE(Shows("HeartMattress/Sprites/MatressInStore_socket (1)/Blanket"));
  EXPECT_TRUE(CanTouch("HeartPillow"));
  Carry("HeartMattress", "Store/Store");
  // Checked once before any restart, then after one and after two, so folding must neither be lost
  // nor undone by loading.
  for (int start = 0; start < 3; ++start) {
    EXPECT_EQ(Picture("HeartMattress"), "folded-heart") << start;
    EXPECT_EQ(Picture("HeartPillow"), "pillow-heart") << start;
    Restart();
    Go("NapRoom");
  }
  Carry("HeartMattress", At(2, 0.5f));
  EXPECT_EQ(Picture("HeartPillow"), "pillow-heart-flat");
}

TEST_F(Daycare, SomebodyIsLaidOnAMattressInAHand) {
  Go("NapRoom");
  Keep("HeartMattress", At(2, 3));
  Carry("CH_DaycareMoonBaby", "HeartMattress");
  LetGo();
  Wait(1);
  EXPECT_LT(Position("HeartMattress").y, 1.5f);
  EXPECT_TRUE(IsIn("CH_DaycareMoonBaby", "HeartMattress"));
  Carry("CH_DaycareMoonBaby", At(8, 0.6f));
  Carry("HeartMattress", "Store/Store");
  EXPECT_EQ(Picture("HeartMattress"), "folded-heart");
}

TEST_F(Daycare, TheStoreTakesNoMattressOnWhichSomebodySleeps) {
  Go("NapRoom");
  // Height 7 leaves enough of a fall for the mattress to be caught in the air after LetGo.
  Keep("HeartMattress", At(0, 7));
  Carry("CH_DaycareMoonBaby", "HeartMattress");
  LetGo();
  // Dropped 2.6 above the store with a sleeper on it. It must not be taken in or folded.
  Carry("HeartMattress", Position("Store/Store") + Vector2(0, 2.6f));  // caught as it falls
  Wait(1);
  EXPECT_TRUE(IsIn("CH_DaycareMoonBaby", "HeartMattress"));
  EXPECT_FALSE(IsIn("HeartMattress", "Store"));
  EXPECT_EQ(Picture("HeartMattress"), "mattress-heart");
}

// ---- The hamsters

TEST_F(Daycare, WhatIsDroppedOnTheTankLandsInside) {
  Go("Cage");
  Carry("Pip", "Cage");
  Carry("train_1", At(12, 0.5f));
  EXPECT_FALSE(IsIn("train_1", "HamsterTank")) << "no toy for hamsters";
  EXPECT_TRUE(IsIn("Pip", "HamsterTank"));
  // The same x at which the camera comes to rest for the gifts in the tank.
  EXPECT_NEAR(Position("Pip").x, 416, 0.01f);
  EXPECT_TRUE(Shows("TopCornerButtons"));
  Tap("ToHamsterTank");
  Wait(1);
  EXPECT_EQ(Room(), "HamsterTank");
  EXPECT_FALSE(Thing("OverlayCanvas/TopCornerButtons").IsActiveSelf());
  auto& wheel = Thing("HamsterWheel/Mirror/Wheel").transform;
  Carry("Pip", "HamsterWheel/Track");
  // The wheel is read twice, a moment apart. Differing angles mean that it turns, equal ones that
  // it stands.
  Wait(0.25f);
  float angle = wheel.Angle();
  Wait(0.25f);
  EXPECT_NE(wheel.Angle(), angle);
  Carry("Pip", At(0, 0.6f));
  Wait(0.2f);
  angle = wheel.Angle();
  Wait(0.2f);
  EXPECT_EQ(wheel.Angle(), angle);
  // Holding the hamster at the exit for 1.5 s changes the room and takes the hamster along.
  Hold("Pip", "HamsterTank/Things/ToPlayRoom", 1.5f);
  EXPECT_EQ(Room(), "PlayRoom");
  Wait(1);
  EXPECT_TRUE(IsIn("Pip", "PlayRoom"));
  EXPECT_TRUE(Shows("TopCornerButtons"));
}

TEST_F(Daycare, TheCameraComesToSeeAGiftInTheTank) {
  for (auto name : {"LittleTrain", "GoldenHamster"}) {
    SCOPED_TRACE(name);
    Go("Gate");
    auto& gift = Thing(name);
    gift.SetActive(true);
    auto& camera = TYCameraManager::Instance()->CameraTransform();
    gift.transform.SetPosition(Vector3(camera.Position().x, 5, 0));  // as it is shown to be chosen
    // The two kinds of gift are handed over differently: one takes an index and a parent, the
    // other takes nothing.
    if (auto bought = gift.GetComponent<TYGiftItem>())
      bought->AllocateGift(-1, gift.transform.Parent());
    else
      gift.GetComponent<TYDayGiftItem>()->AllocateGift();
    Wait(1);
    EXPECT_EQ(Room(), "HamsterTank");
    EXPECT_NEAR(camera.Position().x, 416, 0.01f);
    Tap(name);
  }
}

// ---- On the wall

TEST_F(Daycare, TheSeasonChangesInTheDoorAndInTheWindow) {
  // Lists what is visible, the door first and then the window. "Summer Summer " therefore means
  // exactly one season in each and the same in both.
  auto shown = [] {
    std::string seasons;
    for (auto view : {"SeasonDoor", "SeasonWindow"}) {
      for (auto season : {"Spring", "Summer", "Autumn", "Winter"})
        if (Shows(Text(view, "/", season))) seasons += Text(season, " ");
    }
    return seasons;
  };
  Go("SeasonDoor");
  Tap("SeasonDoor");
  Wait(0.5f);
  EXPECT_EQ(shown(), "Spring Spring ");
  Tap("SeasonWheel");
  // At 0.7 s the door has shut for the change, and at 1.4 s it is open again with the new season
  // behind it.
  Wait(0.7f);
  EXPECT_EQ(Picture("SeasonDoor/Shut"), "door-shut");
  EXPECT_TRUE(Shows("SeasonDoor/Shut"));
  Wait(0.7f);
  EXPECT_TRUE(Shows("SeasonDoor/Open"));
  EXPECT_EQ(shown(), "Summer Summer ");
  Tap("SeasonWheel");
  // The restart interrupts the turn towards autumn, which is dropped rather than completed: summer
  // stays, with the dial at its 90 degrees.
  Wait(0.4f);
  Restart();
  Go("SeasonDoor");
  EXPECT_EQ(shown(), "Summer Summer ");
  EXPECT_NEAR(Thing("SeasonWheel/Dial").transform.Angle(), 90, 0.1f);
  for (auto next : {"Autumn Autumn ", "Winter Winter ", "Spring Spring "}) {
    Tap("SeasonWheel");
    Wait(1.2f);
    EXPECT_EQ(shown(), next);
  }
}

TEST_F(Daycare, TheFirstTapAfterARestartCounts) {
  // The limit of 7 lies between the two heights at which the blind rests, 5.29 and 7.77.
  auto isUp = [] { return Position("Curtain/Opening/Blind").y > 7; };
  Go("Dispenser");
  Tap("Dispenser");
  EXPECT_TRUE(Shows("Dispenser/Stream"));
  Tap("Clock");
  Go("Curtain/Opening");
  Tap("Curtain");
  Wait(2.5f);
  EXPECT_TRUE(isUp());
  Restart();
  Go("Dispenser");
  EXPECT_TRUE(Shows("Dispenser/Stream"));
  // A single tap has to turn the stream off. If the loaded state were shown but not known to the
  // switch, this tap would turn it on once more.
  Tap("Dispenser");
  EXPECT_FALSE(Shows("Dispenser/Stream"));
  Tap("Clock");
  Wait(1);
  EXPECT_TRUE(Shows("Clock/Middle")) << "it stands still";
  EXPECT_TRUE(isUp());
  Tap("Curtain");
  Wait(0.2f);
  EXPECT_FALSE(isUp());
}

TEST_F(Daycare, TheCurtainNeverStaysHalfWay) {
  Go("Curtain/Opening");
  // Pressing directly and waiting one frame catches the blind in motion: 6.5 give or take 0.9 is
  // 5.6 to 7.4, which excludes both resting heights.
  Get<TYClickableObject>("Curtain").SimulatePointerDown({});
  WaitFrames(1);
  EXPECT_NEAR(Position("Curtain/Opening/Blind").y, 6.5f, 0.9f) << "on its way";
  Restart();
  float height = Position("Curtain/Opening/Blind").y;
  // Either end will do, but it has to be reached straight after loading, without a wait.
  EXPECT_NEAR(std::min(std::abs(height - 5.29f), std::abs(height - 7.77f)), 0, 0.001f) << height;
}

TEST_F(Daycare, EachTapPaintsAHandAnew) {
  std::set<float> reds;
  Go("Hand3");
  for (int i = 0; i < 40; ++i) {
    // A copy of the colour, since the tap changes the renderer's own. Each tap must bring a
    // different one, and 40 taps together must show exactly five values of red.
    Color before = Get<SpriteRenderer>("Hand3").color;
    Tap("Hand3");
    EXPECT_FALSE(Get<SpriteRenderer>("Hand3").color == before);
    reds.insert(Get<SpriteRenderer>("Hand3").color.r);
  }
  EXPECT_EQ(reds.size(), 5u);
  EXPECT_TRUE(Heard("hand-3"));
}

}
