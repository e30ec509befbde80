/*
 * Follows suitcases, toys and characters through the scales, the belt, the scanners and the arch,
 * across the hall and the security room. The belt links the two rooms: what is weighed in one
 * arrives in the other, and the lever sends it back. Several tests cut a journey short by a pause,
 * a restart or by destroying the toy, and then check that the thing can be reached and the device
 * used again. The fixture enters no room, so each test has to go to one first.
 */
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "locations/airport/luggage_belt.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Airport;

class Luggage : public PlayedApp {
 protected:
  Luggage() : PlayedApp("airport") {}

  // A place of the lever: -1 is left, 1 right.
  void PushLever(int direction) {
    auto clickable = Thing("Lever").GetComponent<Core::TYClickableObject>();
    // The side of the press chooses the place: -1 presses 0.6 to the left of the lever's position,
    // 1 as far to the right, and 0 in the middle, which the tests use to stop the belt.
    clickable->SimulatePointerDown(Position("Lever") + Vector2(0.6f * static_cast<float>(direction), 0.5f));
  }
};

TEST_F(Luggage, WhoStandsOnTheScaleIsSeenOnItsMonitor) {
  Go("Hall");
  Carry("CH_AirportBaby", "Scale/People");
  EXPECT_EQ(Picture("Scale/Monitor"), "weigh-thing");
  Wait(2.5f);
  EXPECT_EQ(Picture("Scale/Monitor"), "");
}

TEST_F(Luggage, ASuitcaseGoesFromTheScaleOverTheBeltAndBack) {
  Go("Hall");
  Carry("SuitcaseSky", "Scale/Plate");
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("SuitcaseSky"));
  EXPECT_EQ(Picture("Scale/Monitor"), "weigh-suitcase");
  Wait(2.5f);
  EXPECT_TRUE(IsIn("SuitcaseSky", "Belt/Track"));
  EXPECT_EQ(Picture("Scale/Monitor"), "");

  Go("Security");
  float from = Position("SuitcaseSky").x;
  PushLever(1);
  Wait(2);
  // The belt covers about 2 in a wait of 2. The same bound after the next wait shows that the
  // middle place really holds it still.
  EXPECT_NEAR(Position("SuitcaseSky").x, from + 2, 0.2f);
  PushLever(0);
  Wait(1);
  EXPECT_NEAR(Position("SuitcaseSky").x, from + 2, 0.2f);
  PushLever(-1);
  // Either suitcase may reach the desk first, so the test takes whichever came and asks below
  // whether that one can be touched.
  ASSERT_TRUE(WaitUntil([] { return IsIn("SuitcaseSky", "ClaimDesk") || IsIn("SuitcaseLeaf", "ClaimDesk"); }, 15));
  Go("Hall");
  EXPECT_TRUE(CanTouch(IsIn("SuitcaseSky", "ClaimDesk") ? "SuitcaseSky" : "SuitcaseLeaf"));
  // The last push was to the left, so the lever has gone back to the middle without a hand.
  EXPECT_EQ(Picture("Lever"), "lever-middle");
}

TEST_F(Luggage, SuitcasesQueueAtTheEndOfTheBelt) {
  Go("Security");
  for (auto& suitcase : {"SuitcaseRose", "SuitcasePlum"}) {
    Carry(suitcase, "Belt/Track");  // into its middle, both
    Wait(1);
  }
  for (int direction : {1, -1}) {
    PushLever(direction);
    Wait(14);
    std::vector<float> places;
    for (auto& suitcase : Get<Core::TYSocket>("Belt/Track").Toys()) places.push_back(suitcase->WorldPositionX());
    std::ranges::sort(places);
    // Only two were put on, so three at the right end include one that was there already. To the
    // left one leaves for the hall, and two remain in the queue.
    ASSERT_EQ(places.size(), direction > 0 ? 3u : 2u);  // the hall has room for one
    for (size_t i = 1; i < places.size(); ++i) EXPECT_GT(places[i] - places[i - 1], 1.3f) << direction;
  }
}

TEST_F(Luggage, WhatIsLeftOnItsWayComesOut) {
  for (bool byRestart : {false, true}) {
    // Without this the second round would begin with the suitcase and the sock where the first
    // round left them.
    Reinstall();
    Go("Hall");
    Carry("SuitcaseSky", "Scale/Plate");
    // Too short for the way to the belt, which the test above gives 3 in all. The suitcase is
    // still under way when the game is left, and leaving has to finish the move.
    Wait(0.5f);
    byRestart ? Restart() : Pause();
    Wait(1);
    EXPECT_TRUE(IsIn("SuitcaseSky", "Belt/Track"));
    Go("Security");
    EXPECT_TRUE(CanTouch("SuitcaseSky"));
    Carry("Sock", "SmallScanner/Slot");
    Wait(1);
    byRestart ? Restart() : Pause();
    Wait(2);
    Go("Security");
    EXPECT_TRUE(CanTouch("Sock"));
    EXPECT_NEAR(Position("Sock").x, Position("SmallScanner").x + 2.5f, 0.2f);
    // A scan that was cut off must not block the next one: the sock goes in once more, is out of
    // reach while it is scanned and comes out again.
    Carry("Sock", "SmallScanner/Slot");
    Wait(1);
    EXPECT_FALSE(CanTouch("Sock"));
    Wait(5);
    EXPECT_TRUE(CanTouch("Sock"));
  }
}

TEST_F(Luggage, WhatIsTakenOnItsWayStaysThere) {
  for (auto [room, suitcase, socket] :
       {std::tuple{"Hall", "SuitcaseSky", "Scale/Plate"}, {"Security", "SuitcaseRose", "SmallScanner/Slot"}}) {
    SCOPED_TRACE(room);
    Go(room);
    float home = Position(suitcase).x;
    Carry(suitcase, socket);
    Wait(0.5f);
    EXPECT_NEAR(Thing(suitcase).transform.Angle(), 270, 0.1f);
    // Destroyed while it lies turned in the device. The suitcase is expected back at its first
    // place, and the socket must take touches again, or nothing more could be put into it.
    Get<Core::TYDraggableObject>(suitcase).DestroyMe();
    Wait(5);
    EXPECT_NEAR(Position(suitcase).x, home, 0.1f);
    EXPECT_TRUE(Get<Collider>(socket).IsEnabled());
  }
}

TEST_F(Luggage, ScannersFindAFrogInAHandAndInASuitcase) {
  Go("Security");
  Carry("Frog", "SmallScanner/Slot");
  Wait(2.5f);
  EXPECT_EQ(Picture("SmallScanner/Monitor"), "bad");
  // Lets the frog come out before the sock needs the same slot.
  Wait(5);
  Carry("Sock", "SmallScanner/Slot");
  Wait(2.5f);
  EXPECT_EQ(Picture("SmallScanner/Monitor"), "good");

  for (bool packsFrog : {false, true}) {
    Restart();  // it looks again after each start
    Go("Security");
    // The first tap opens the suitcase, and the tap on its lid shuts it again with the toy inside.
    Tap("SuitcaseRose");
    Wait(1);
    Carry(packsFrog ? "Frog" : "SunHat", "SuitcaseRose");
    Wait(1);
    Tap("SuitcaseRose/Sprites/Open/Lid");
    Wait(1);
    Carry("SuitcaseRose", Position("Belt") + Vector2(3, 3));
    Wait(1);
    ASSERT_TRUE(IsIn("SuitcaseRose", "Belt/Track"));
    // The verdict is there as soon as the suitcase lies on the belt; the lamp turns red or green
    // only after the belt has carried it left, and yellow again once it is taken away.
    EXPECT_EQ(Picture("SuitcaseRose/Sprites/Verdict"), packsFrog ? "bad" : "good");
    PushLever(-1);
    Wait(3);
    EXPECT_EQ(Picture("Beacon/Lamp"), packsFrog ? "beacon-red" : "beacon-green");
    PushLever(0);
    Carry("SuitcaseRose", At(-9, 0.5f));
    Wait(1);
    EXPECT_EQ(Picture("Beacon/Lamp"), "beacon-yellow");
  }
}

TEST_F(Luggage, TheArchFindsWhatSomebodyHolds) {
  Go("Security");
  Carry("CH_AirportGuard", "Arch/Place");
  Wait(2);
  EXPECT_FALSE(Thing("Arch/Lamp1").IsActive());
  EXPECT_TRUE(Thing("Arch/Bar").IsActive());
  Wait(6);
  EXPECT_FALSE(Thing("Arch/Bar").IsActive());
  Carry("CH_AirportGuard", At(0, 1));
  Carry("Cheese", "CH_AirportGuard");
  Wait(1);
  ASSERT_TRUE(IsIn("Cheese", "CH_AirportGuard"));
  Carry("CH_AirportGuard", "Arch/Place");
  EXPECT_TRUE(WaitUntil([] { return Thing("Arch/Lamp1").IsActive(); }, 4));
  EXPECT_TRUE(WaitUntil([] { return !Thing("Arch/Bar").IsActive(); }, 8));
  // WaitUntil gives false when its time runs out, so this passes only if the lamp stays lit for
  // the whole 2. One dark moment of a blinking lamp would end it with true.
  EXPECT_FALSE(WaitUntil([] { return !Thing("Arch/Lamp1").IsActive(); }, 2));  // it has stopped blinking
  Carry("CH_AirportGuard", At(0, 1));
  Wait(0.2f);
  EXPECT_FALSE(Thing("Arch/Lamp1").IsActive());
}

}
