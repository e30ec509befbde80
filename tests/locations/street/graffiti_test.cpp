/*
 * Tests drawing: spray cans on a wall, colour blots and chalk on a slate. The wall is judged by
 * the pixels of its texture, compared with the picture that belongs to the can, and the slate by
 * the points of its line. Paint and chalk are both gone after a restart, while chalk outlasts a
 * pause.
 */
#include "locations/street/graffiti.h"

#include "engine/drawing/camera.h"
#include "engine/input/touches.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Street;

class Graffiti : public PlayedApp {
 protected:
  Graffiti() : PlayedApp("street") {}
  void SetUp() override { Go("Bench"); }
  static TYCStreetGraffitiDraw& Wall() { return Get<TYCStreetGraffitiDraw>("Wall/Paint"); }
  static Vector2 OnWall(float x, float y) { return Wall().WorldPosition() + Vector2(x, y); }
  // A can is held by its middle.
  void Spray(int can, float x, float y) { Carry(Text("graffitispray", can), OnWall(x, y - 0.52f)); }
  // Counts the pixels that aren't fully clear, whatever their colour; a clean wall gives 0.
  static int Painted() {
    return static_cast<int>(
        std::ranges::count_if(Wall().GetTexture2D()->Pixels(), [](Color32 pixel) { return pixel.a > 0; }));
  }
  // The colour at a place of the wall, and that of a can's picture there.
  static Color32 Shown(int x, int y) { return Wall().GetTexture2D()->Pixel(x, y); }
  static Color32 Picture(int can, int x, int y) { return Wall().graffityTextures[can]->Pixel(x, y); }
};

TEST_F(Graffiti, EachCanUncoversItsOwnPictureUpAndRightOfTheFinger) {
  for (int can = 0; can < 3; ++can) {
    SCOPED_TRACE(can);
    // Cans are numbered from 1 but their pictures from 0, so can 1 uncovers picture 0.
    Spray(can + 1, 1.5f, 1.5f);
    EXPECT_EQ(Shown(190, 190), Picture(can, 190, 190));
    EXPECT_EQ(Shown(190, 330).a, 0) << "nobody was there";
  }
}

TEST_F(Graffiti, WhatIsSprayedAtTheEdgeStaysOnTheWall) {
  Spray(1, 4.2f, 3.3f);
  EXPECT_EQ(Shown(459, 369), Picture(0, 459, 369));
  // The same row at the opposite edge: paint that runs over the right side must not come in again
  // on the left.
  EXPECT_EQ(Shown(2, 369).a, 0);
}

TEST_F(Graffiti, AFingerRubsItOffAndARestartCleansAll) {
  Spray(1, 1.9f, 1.5f);
  int before = Painted();
  EXPECT_GT(before, 4000);
  // The finger has to move to rub; the count may not change by a single pixel here.
  Tap("Wall/Paint");
  EXPECT_EQ(Painted(), before) << "a press alone leaves it";
  Carry("Wall/Paint", OnWall(1.9f, 1.5f));
  EXPECT_LT(Painted(), before - 4000);
  Restart();
  Go("Bench");
  EXPECT_EQ(Painted(), 0);
  // The wall must still take paint after it was cleaned, and must not have got a second drawing
  // beside the first.
  Spray(2, 1.5f, 1.5f);
  EXPECT_GT(Painted(), 4000);
  EXPECT_EQ(Wall().transform.ChildCount(), 1) << "there is one drawing";
}

TEST_F(Graffiti, ABlotPuffsInItsOwnColour) {
  for (auto [blot, colour] : {std::pair{"Chart/Leaf", Color32(0x78, 0xB2, 0x59)}, {"Chart/Sky", {0x74, 0xB6, 0xDD}}}) {
    SCOPED_TRACE(blot);
    Tap(blot);
    Wait(0.2f);
    EXPECT_EQ(Color32(Get<TYCStreetGetColor>(blot).resultColor), colour);
  }
}

TEST_F(Graffiti, EachPressWipesTheSlateAndOnlyTheFirstFingerDraws) {
  auto points = [] { return Get<LineRenderer>("Slate/Board/Line").positions; };
  Vector2 middle = Position("Slate/Board");
  Carry("Slate", middle + Vector2{-1, 0});
  EXPECT_GT(points().size(), 2u);
  // A press drops the old points and begins with one of its own, so the count falls from more than
  // 2 to 1.
  Tap("Slate");
  EXPECT_EQ(points().size(), 1u) << "a new line";

  // Touches are given in screen pixels, the places on the slate in world units from its middle.
  auto pixel = [&](float x, float y) { return Camera::Main()->WorldToScreen(middle + Vector2{x, y}); };
  constexpr int first = 5, second = 6;
  Touches::Down(first, pixel(-1, 0.5f));
  WaitFrames(2);
  Touches::Down(second, pixel(1, 0.5f));
  // The fingers go down on either side of the middle, at -1 and 1, so the x of a point tells whose
  // it is.
  for (float y : {0.2f, -0.2f, -0.5f}) {
    WaitFrames(1);
    Touches::Move(first, pixel(-1, y));
    Touches::Move(second, pixel(1, y));
  }
  WaitFrames(2);
  EXPECT_GT(points().size(), 2u);
  for (auto& point : points()) EXPECT_LT(point.x, middle.x);
  Touches::Up(first);
  Touches::Up(second);
  WaitFrames(2);
  Touches::Down(first, pixel(-1, 3));  // it rests beside the slate
  WaitFrames(2);
  // The finger that came first isn't on the slate, so this one counts as the first there and may
  // draw.
  Touches::Down(second, pixel(1, 0));
  WaitFrames(2);
  ASSERT_EQ(points().size(), 1u);
  EXPECT_GT(points()[0].x, middle.x);
  Touches::Up(first);
  Touches::Up(second);
}

TEST_F(Graffiti, ChalkIsGoneAfterARestart) {
  auto points = [] { return Get<LineRenderer>("Slate/Board/Line").positions.size(); };
  EXPECT_EQ(points(), 0u);
  Carry("Slate", Position("Slate") + Vector2(1, 3));
  EXPECT_GT(points(), 2u);
  Pause();
  EXPECT_GT(points(), 2u);
  Restart();
  EXPECT_EQ(points(), 0u);
}

}
