/*
 * Plays the basement of the police app, and a cabinet on its ground floor, by tapping and
 * carrying, and checks what can be seen and touched afterwards. Whether something is locked is
 * mostly read from CanTouch(), and most locks are looked at again after a restart.
 */
#include "core/rooms/camera_manager.h"
#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class Basement : public PlayedApp {
 protected:
  Basement() : PlayedApp("police") {}
  void SetUp() override { Go("BasementRoom"); }
  // Asks the camera which object is hit at the thing's position and compares identities, so
  // something lying over it gives false, as does hitting nothing.
  static bool IsInFront(const Which& thing) {
    auto found = Core::TYCameraManager::Instance()->GetObjectAtPosition(Position(thing)).As<Component>();
    return found && &found->object == &Thing(thing);
  }
};

TEST_F(Basement, TwoQuickTapsBurstTheLampsAndLaterTheyAreOff) {
  for (bool isLeft : {false, true}) {
    SCOPED_TRACE(isLeft);
    Wait(2);
    // The lamps burst after a varying number of taps, at most three, so it stops as soon as the
    // broken ones show.
    for (int taps = 0; taps < 3 && !Shows("Bulbs/Broken"); ++taps) Tap("Bulbs");
    EXPECT_TRUE(Shows("Bulbs/Broken"));
    Tap("Bulbs");
    EXPECT_FALSE(Shows("Bulbs/On")) << "broken ones can't be lit";
    // The first round waits for the lamps to be replaced, the second restarts instead. Both must
    // end with them off.
    isLeft ? Restart() : Wait(11);
    EXPECT_TRUE(Shows("Bulbs/Off"));
    EXPECT_FALSE(Shows("Bulbs/Broken"));
    EXPECT_FALSE(Shows("Bulbs/On"));
  }
}

TEST_F(Basement, FourSecondsOfSteamCleanThePlates) {
  Tap("Valve");
  Wait(2);
  // Closes the valve after two seconds of steam. The wait that follows shows that the slime does
  // not go later by itself.
  Tap("Valve");
  Wait(4);
  EXPECT_TRUE(CanTouch("Slime1")) << "that was too short";
  Tap("Valve");
  Wait(5);
  EXPECT_FALSE(CanTouch("Slime1"));
}

TEST_F(Basement, AKeyOpensTheSafeAndOnlyAShutOneLocksAgain) {
  EXPECT_FALSE(CanTouch("Handle"));
  EXPECT_FALSE(CanTouch("Gold5")) << "behind the gate";
  Carry("StarKey", "Slot");
  Wait(1);
  EXPECT_TRUE(IsInFront("Handle"));
  float shut = Position("Gate").x;
  // The handle is pulled 4 to the left, but the gate follows only to its stop at 2.2.
  Carry("Handle", Position("Handle") - Vector2(4, 0));
  EXPECT_NEAR(Position("Gate").x, shut - 2.2f, 0.01f);
  EXPECT_TRUE(CanTouch("Gold5"));
  Restart();
  Go("BasementRoom");
  EXPECT_TRUE(CanTouch("Gold5"));
  Carry("StarKey", At(3, 0.6f));
  EXPECT_TRUE(CanTouch("Handle")) << "open, it stays so without its key";
  // Locking takes three steps in this order: the key goes in, the gate is pushed shut, and the key
  // is taken out.
  Carry("StarKey", "Slot");
  Carry("Handle", Position("Handle") + Vector2(4, 0));
  Carry("StarKey", At(3, 0.6f));
  EXPECT_FALSE(CanTouch("Handle"));
  EXPECT_FALSE(CanTouch("Gold5"));
}

TEST_F(Basement, ACabinetKeepsWhatIsPutBehindItsDoor) {
  Go("GroundFloorRoom");
  Put("toys/ball", At(-6, 0.6f), "Ball");
  Tap("UpperDoor");
  Wait(1);
  Carry("Ball", "UpperDoor/Inside");
  Wait(1);
  Tap("UpperDoor");
  // Looks once right after the door was shut and once after a restart.
  for (int start = 0; start < 2; ++start) {
    Wait(1);
    EXPECT_FALSE(CanTouch("Ball"));
    Restart();
    Go("GroundFloorRoom");
  }
  Tap("UpperDoor");
  Wait(1);
  EXPECT_TRUE(CanTouch("Ball"));
}

}
