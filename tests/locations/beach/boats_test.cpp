/*
 * Tests what moves on or under the water: submarine, crane, boat, windsurf board and surfboard.
 * Passengers are carried to a seat, the craft is started by a hatch, a lever or a pull, and the
 * tests then check where craft and passenger are in the scene tree and on the screen. Trips
 * between the shore and the sea floor are broken off by restarts and pauses, after which craft and
 * passengers must be in a usable resting place. The waits follow the length of the trips, so a
 * change of speed in a craft can make a check come too early.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "locations/beach/crafts.h"
#include "locations/beach/crane.h"
#include "tests/fixtures/beach.h"

namespace Tillory::Test {

using namespace Custom::Beach;

class Boats : public BeachApp {
 protected:
  Boats() {
    StopTheAngler();
    Go("Shore");
    Wait(3);
  }

  // Reads the level from the object's path, since a craft hangs under another parent after its
  // dive. A path without "Underwater/" counts as the shore.
  static std::string Level(const char* thing) {
    std::string path = Thing(thing).Path();
    return path.find("Underwater/") != std::string::npos ? "Underwater" : "Shore";
  }
};

// ---- The submarine

TEST_F(Boats, WhoShutsTheHatchGoesDownToTheSeaFloorAndBack) {
  Carry("CH_BeachLifeguard", "Berth/Submarine/Seat");
  Wait(0.5f);
  Vector2 berth = Position("Berth/Submarine");
  Tap("Hatch");
  Wait(1);
  // A passenger cannot be taken out through the shut hatch; once the hatch is open again at the
  // shore, the same check must succeed.
  EXPECT_FALSE(CanTouch("CH_BeachLifeguard"));
  Wait(3);
  EXPECT_EQ(Level("Hatch"), "Underwater");
  Go("Anchor");
  Wait(1);
  EXPECT_TRUE(IsIn("CH_BeachLifeguard", "SubmarineWay"));
  EXPECT_FALSE(CanTouch("CH_BeachLifeguard"));
  // With the waits before it this makes 27 s since the tap, enough for the way down, the stay and
  // the way up.
  Wait(22);
  EXPECT_EQ(Level("Hatch"), "Shore");
  EXPECT_NEAR(Position("Berth/Submarine").y, berth.y, 0.01f);
  Go("Boat");
  Wait(0.5f);
  EXPECT_TRUE(IsIn("CH_BeachLifeguard", "Berth"));
  EXPECT_TRUE(CanTouch("CH_BeachLifeguard"));
}

TEST_F(Boats, ASubmarineLeftOnItsWayComesUpAndOpensAfterARestart) {
  Carry("CH_BeachFrogBoy", "Berth/Submarine/Seat");
  Wait(0.5f);
  float height = Position("CH_BeachFrogBoy").y;
  // The moments reach from just after the tap to late in the trip. From each of them the restart
  // must bring the submarine up with its hatch open.
  for (float moment : {0.2f, 1.f, 6.f, 15.f, 23.f}) {
    SCOPED_TRACE(moment);
    Tap("Hatch");
    Wait(moment);
    Restart();
    Wait(4);
    EXPECT_EQ(Level("Hatch"), "Shore");
    EXPECT_TRUE(Get<Extensions::TYEClickObjectAnimation>("Hatch").IsOpen());
    EXPECT_TRUE(IsIn("CH_BeachFrogBoy", "Berth"));
    EXPECT_TRUE(CanTouch("CH_BeachFrogBoy"));
    // The height was taken once before the loop, so a small shift per restart would add up over
    // the five rounds and show.
    EXPECT_NEAR(Position("CH_BeachFrogBoy").y, height, 0.01f);
  }
}

TEST_F(Boats, SmallPassengersSitHigherSoThatTheyCanLookOut) {
  float seat = Position("Berth/Submarine/Seat").y;
  for (auto [pet, height] : {std::pair{"pets/sloth", 0.45f}, {"pets/hamster", 1.f}}) {
    SCOPED_TRACE(pet);
    Go("Table");
    // pet + 5 skips the five letters of "pets/", so "pets/sloth" is put into the scene under the
    // name "sloth".
    Put(pet, At(7, 0.6f), pet + 5);
    Wait(0.3f);
    Carry(pet + 5, "Berth/Submarine/Seat");
    Wait(0.3f);
    EXPECT_NEAR(Position(pet + 5).y, seat + height, 0.01f);
    // Frees the seat for the next pet.
    Carry(pet + 5, At(9, 0.6f));
  }
}

// ---- The crane

TEST_F(Boats, TheCraneTakesTwoDownToTheSeaFloorAndBack) {
  Carry("CH_BeachLifeguard", "Seats");
  Carry("CH_BeachFrogBoy", "Seats");
  Wait(0.5f);
  Vector2 above = Position("Crane/CraneTop/Crane");
  Tap("Lever");
  Wait(1.5f);
  EXPECT_FALSE(CanTouch("Lever"));
  Wait(6);
  Go("Anchor");
  Wait(1);
  for (auto who : {"CH_BeachLifeguard", "CH_BeachFrogBoy"}) {
    EXPECT_TRUE(IsIn(who, "CraneWay"));
    // Unlike in the submarine, whoever rides in the crane can be touched at the sea floor.
    EXPECT_TRUE(CanTouch(who));
  }
  // The same lever, now at the sea floor, sends the crane back up.
  Tap("Lever");
  Wait(8);
  Go("CraneArm");
  Wait(0.5f);
  EXPECT_TRUE(IsIn("CH_BeachLifeguard", "CraneTop"));
  EXPECT_NEAR(Position("Crane/CraneTop/Crane").y, above.y, 0.01f);
}

TEST_F(Boats, TheCraneTakesABucketAnywhereInItsBasket) {
  for (Vector2 aside : {Vector2{0, 1}, {-1.2f, 0.1f}, {-1.2f, 1.4f}, {1.2f, 0.1f}}) {  // the surfboard lies below it
    SCOPED_TRACE(Text(aside.x, " ", aside.y));
    Carry("StarBucket", Position("Crane/Hold") + aside), Wait(1);
    EXPECT_TRUE(IsIn("StarBucket", "Hold"));
    // Takes the bucket out again, so that each round starts from outside the basket.
    Carry("StarBucket", At(8, 0.5f)), Wait(0.5f);
  }
}

TEST_F(Boats, ASaveEndsTheWayOfTheCrane) {
  Tap("Lever");
  Wait(1.5f);
  Restart();
  Wait(0.5f);
  // Only about 2 s have passed since the tap, while the full trip above is given 7.5 s: the
  // restart must put the crane at its goal at once.
  EXPECT_EQ(Level("Lever"), "Underwater");
  Go("Anchor");
  Tap("Lever");
  Wait(3);
  Pause();
  // No wait after the pause: the crane must already count as arrived when the game comes back.
  EXPECT_EQ(Level("Lever"), "Shore");
  Go("CraneArm");
  Wait(0.5f);
  EXPECT_TRUE(CanTouch("Lever"));
}

// ---- What is pulled along

TEST_F(Boats, ABoatGlidesBetweenItsEndsAndCarriesWhoSitsInIt) {
  Carry("CH_BeachFrogBoy", "Boat/Seat");
  Wait(0.5f);
  float seat = Position("CH_BeachFrogBoy").x - Position("Boat").x, height = Position("Boat").y;
  // Goal and limits are on the scale of At. Pulled towards -4, the boat has to stop short of -9.3,
  // so it ends well before the finger; towards -25 it must stay between -25.9 and -20.
  for (auto [goal, left, right] : {std::tuple{-25.f, -25.9f, -20.f}, {-4.f, -20.f, -9.3f}}) {
    SCOPED_TRACE(goal);
    Carry("Boat", At(goal, 5));
    Wait(4);
    EXPECT_GT(Position("Boat").x, At(left, 0).x);
    EXPECT_LT(Position("Boat").x, At(right, 0).x);
    EXPECT_NEAR(Position("Boat").y, height, 0.01f);
    EXPECT_NEAR(Position("CH_BeachFrogBoy").x - Position("Boat").x, seat, 0.01f);
  }
}

TEST_F(Boats, ACraftMakesWavesWhileItMoves) {
  auto& craft = Get<PulledCraft>("WindsurfBoard");
  for (float speed : {-3.f, 3.f}) {
    SCOPED_TRACE(speed);
    Get<RigidBody>("WindsurfBoard").SetVelocity({speed, 0});
    WaitFrames(3);
    EXPECT_FALSE(craft.staticAnimation->IsActive());
    // The moving waves are mirrored by the sign of their x scale, which has to follow the
    // direction of travel.
    EXPECT_EQ(craft.dynamicAnimation->transform.LocalScale().x > 0, speed > 0);
    Wait(4);
    EXPECT_TRUE(craft.staticAnimation->IsActive());
    EXPECT_FALSE(craft.dynamicAnimation->IsActive());
  }
}

TEST_F(Boats, ACraftLeftUnderAFingerHangsOnNoneAfterwards) {
  Keep("WindsurfBoard", At(-16, 3));
  Restart();
  Wait(3);
  // The finger pulls through a TargetJoint. One that outlived the restart would go on holding the
  // board with no finger there.
  EXPECT_FALSE(Thing("WindsurfBoard").GetComponent<TargetJoint>());
  Vector2 place = Position("WindsurfBoard");
  Carry("WindsurfBoard", place - Vector2{3, 0});
  Wait(3);
  // The finger goes 3 to the left, but the board trails behind it, so more than 1 is enough.
  EXPECT_LT(Position("WindsurfBoard").x, place.x - 1);
}

// ---- The surfboard

TEST_F(Boats, WhoStandsOnTheSurfboardIsSteeredOverTheSea) {
  Carry("CH_BeachLifeguard", "Surfboard");
  Wait(0.5f);
  float height = Position("Surfboard").y;
  Hold("Surfboard", At(-14, 5), 0.5f);
  Wait(0.1f);
  // Each label tells what happened before its checks: the first round ends with a pause, which the
  // second one checks, and the second ends with a restart for the third.
  for (auto then : {"let go", "after a pause", "after a restart"}) {
    SCOPED_TRACE(then);
    EXPECT_NEAR(Position("Surfboard").x, At(-14, 0).x, 0.5f);
    // The finger was at height 5, but with a rider the board follows it sideways alone.
    EXPECT_NEAR(Position("Surfboard").y, height, 0.01f);
    EXPECT_TRUE(IsIn("Surfboard", "Surface"));
    EXPECT_TRUE(IsIn("CH_BeachLifeguard", "Surfboard"));
    EXPECT_EQ(Thing("Rings").transform.ChildCount(), 1);
    then == std::string("let go") ? Pause() : Restart();
    Wait(1);
  }
}

TEST_F(Boats, WithoutARiderTheSurfboardIsAToyThatFloats) {
  float height = Position("Surfboard").y;
  Carry("Surfboard", At(8, 0.8f));
  Wait(1);
  EXPECT_FALSE(IsIn("Surfboard", "Surface"));
  Carry("Surfboard", At(-12, 4));
  // Dropped from above without a rider, the board has to find its way back to the surface and to
  // its first height.
  Wait(4);
  EXPECT_TRUE(IsIn("Surfboard", "Surface"));
  EXPECT_NEAR(Position("Surfboard").y, height, 0.05f);
}

}
