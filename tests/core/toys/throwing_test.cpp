#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "tests/fixtures/played_room.h"

namespace Tillory::Test {

// The parlour reaches from -9 to 9. Nothing lies to its left, the pantry to its right.
class ThrowingTest : public PlayedRoom {
 protected:
  ThrowingTest() : PlayedRoom(1600, 900, "cottage") {}
};

TEST_F(ThrowingTest, WhatIsThrownAtAWallStaysInSight) {
  struct Case {
    const char* what;
    Vector2 from, swing;
  };
  auto& ball = Get<TYDraggableObject>("Ball");
  for (const Case& test : {Case{"it would end half hidden", {-7.3f, 2}, {-0.5f, 0.1f}},
                           {"it would land at the floor's end", {-7.3f, 1.6f}, {-0.5f, 0.4f}},
                           {"it would fly out of the house", {-7, 5}, {-0.6f, 0.3f}},
                           {"it would fly into the next room", {7, 5}, {0.6f, 0.3f}}}) {
    SCOPED_TRACE(test.what);
    auto pixel = [](Vector2 place) { return At(place.x, place.y); };
    Down(0, pixel(ball.WorldPosition()));
    Move(0, pixel(test.from)), Wait(10);
    Move(0, pixel(test.from + test.swing));
    Move(0, pixel(test.from + test.swing * 2));
    Up(0);
    ASSERT_TRUE(ball.IsFalling());
    Wait(150);
    float way = ball.WorldPositionX() * (test.swing.x < 0 ? -1 : 1);
    EXPECT_LE(way, 8.501f);
    EXPECT_GT(way, 5) << "and isn't sent back to where it began";
    EXPECT_NEAR(ball.Physics()->Bottom(), 1, 0.03f);
    ball.ResetToInitialPosition(false), Wait(30);
  }
}

}
