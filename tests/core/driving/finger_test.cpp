/*
 * Drives toys through a played app with a simulated finger and checks where they end up, which
 * tests the driving helpers along with the toys. Keep holds a toy at its goal until LetGo, while
 * Carry does the whole way in one call. Wait then gives sockets, surfaces and rooms time to react
 * before Position, IsIn or Room is asked. Tap throws when it can't reach its thing, and the
 * message names the obstacle.
 */
#include "core/pool/click_spawner.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class FingerTest : public PlayedApp {
 protected:
  FingerTest() : PlayedApp("testroom") {}

  // Hands back the message of the error Tap throws, or an empty string when the tap went through,
  // so a tap that unexpectedly succeeds fails the comparison too.
  std::string WhyNoTap(const Which& thing) {
    try {
      Tap(thing);
    } catch (const std::runtime_error& error) {
      return error.what();
    }
    return "";
  }
};

TEST_F(FingerTest, PutsThePivotWhereItIsToldAlsoBeyondTheScreen) {
  for (const char* toy : {"Ball", "Duck", "Kite", "Tower"}) {
    for (Vector2 place : {Vector2{-17, 6}, {16, 5}, {1, 7}}) {
      SCOPED_TRACE(Text(toy, " to ", place.x));
      Keep(toy, place);
      EXPECT_LT(Distance(Position(toy), place), 0.01f);
      LetGo();
      Wait(2);
      EXPECT_NEAR(Position(toy).x, place.x, 0.01f) << "it isn't thrown";
    }
    Carry(toy, {-12, 4});
  }
}

TEST_F(FingerTest, FindsWhereATargetSensesTheToyWhateverThatFeelsWith) {
  // The two offsets differ and the box is small, so aiming that suits one sweep type doesn't by
  // itself suit the next.
  Get<TYDraggableObject>("Duck").draggableOffset = {1, 2};
  Get<TYPhysics>("Duck").boxOffset = {2, 1};
  Get<TYPhysics>("Duck").boxSize = {0.2f, 0.2f};
  using enum SweepType;
  for (SweepType sweep : {PhysicsCast, RaycastFromPivot, RaycastFromMouse, UseCustom}) {
    SCOPED_TRACE(static_cast<int>(sweep));
    Get<TYPhysics>("Duck").sweepType = sweep;
    Keep("Duck", "Nest");
    Wait(1);
    EXPECT_GT(Get<TYHovering>("Nest").GetHoverTime(Get<TYDraggableObject>("Duck")), 1);
    LetGo();
    Wait(1);
    Carry("Duck", "Peg");
    EXPECT_TRUE(IsIn("Duck", "Peg"));
  }
}

TEST_F(FingerTest, OfATargetsSocketsTakesAFreeOneWhoseTagTheToyHas) {
  SceneObject& rack = SceneObject::Create("Rack");
  rack.transform.SetPosition({-13, 5, 0});
  // Negating x keeps the minus out of the names: -15 gives Peg15. When the duck comes, the ball
  // has Peg13 and Peg15 asks for another tag, which leaves Peg11. The kite then finds no peg and
  // ends on the floor.
  for (float x : {-15.f, -13.f, -11.f}) Copy(Thing("Play/Peg"), {x, 5, 0}, {}, &rack.transform).name = Text("Peg", -x);
  Get<TYSocket>("Peg15").socketTag.name = "Toys\\Box";
  Carry("Ball", "Rack");
  Carry("Duck", "Rack");
  EXPECT_TRUE(IsIn("Ball", "Peg13"));
  EXPECT_TRUE(IsIn("Duck", "Peg11"));
  Carry("Kite", "Rack");
  Wait(2);
  EXPECT_TRUE(IsIn("Kite", "Floor"));
}

TEST_F(FingerTest, PutsDownOnSurfacesAndCarriesThroughDoors) {
  for (const char* surface : {"Shelf", "Rug"}) {
    Carry("Kite", surface);
    Wait(1);
    EXPECT_TRUE(IsIn("Kite", surface)) << surface;
  }
  Hold("Kite", "Door", 1.5f);
  Wait(2);
  EXPECT_EQ(Room(), "Next");
  EXPECT_GT(Position("Kite").x, 40);
  // Go is given a thing here instead of a room, and ends in the room that thing is in.
  Go("Ball");
  EXPECT_EQ(Room(), "Play");
}

TEST_F(FingerTest, CarriesWhatASpawnerHandsOut) {
  Get<TYClickSpawner>("Box").generateInPointer = true;
  Carry("Box", {12, 3});
  Wait(2);
  EXPECT_NEAR(Position("Top").x, 12, 0.01f);
  EXPECT_EQ(Picture("Top"), "top");
}

TEST_F(FingerTest, TapsWhatPeepsOutAndSaysWhyItCant) {
  SceneObject& cover = Put("testroom/plaything", {7.2f, 2}, "Cover");
  cover.GetComponent<TYDraggableObject>()->SetSortingOrder(30000);
  Tap("Lamp");
  EXPECT_TRUE(Heard("tap"));

  // At its own size the cover leaves part of the lamp to the finger; at three times that it leaves
  // nothing.
  cover.transform.SetLocalScale({3, 3, 1});
  EXPECT_EQ(WhyNoTap("Lamp"), "no touch finds Play/Lamp: Play/Cover covers it");
  Get<Collider>("Wall").SetEnabled(false);
  EXPECT_EQ(WhyNoTap("Wall"), "no touch finds Play/Wall: it has no trigger collider that is on");
  EXPECT_EQ(WhyNoTap("SmallCloud"), "no touch finds Play/SmallCloud: nothing of it answers to a touch");
  EXPECT_EQ(WhyNoTap("Unicorn"), "there is no object Unicorn");
  Go("Next");
  EXPECT_EQ(WhyNoTap("Ball"), "no touch finds Play/Floor/Ball: it is at 0 1.5, out of sight in Next");
}

TEST_F(Home, WhatATestPutsIntoARoomIsSavedWithIt) {
  Go("Kitchen");
  Put("toys/duck", At(0, 4), "Guest");
  Carry("Guest", At(-5, 0.35f));
  Wait(1);
  // Read after a second of rest, so that the restart is compared with where the duck lies and not
  // with where it was let go.
  Vector2 place = Position("Guest");
  Pause();
  Restart();
  EXPECT_EQ(Room(), "Kitchen");
  EXPECT_LT(Distance(Position("Guest"), place), 0.01f);
  EXPECT_TRUE(CanTouch("Guest"));
}

}
