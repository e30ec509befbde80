/*
 * Tests how the plane on the runway is painted and given stickers, and how a crate brings the
 * colors and stickers that are still missing. A choice is made by moving a frame along a strip in
 * a panel; mixing fills the gun, and the gun colors the plane, while a sticker goes on straight
 * from its panel. The same look has to appear on the big plane, the tower's screen and the small
 * dial. Many tests restart in the middle of a step, because colors, stickers, poured paint and
 * gifts must survive that.
 */
#include "locations/airport/paint.h"

#include "core/sockets/socket.h"
#include "engine/physics/collider.h"
#include "locations/airport/parachute_gifts.h"
#include "locations/airport/tower_screen.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Airport;

class Runway : public PlayedApp {
 protected:
  Runway() : PlayedApp("airport") { Go("Runway"); }

  void Press(const std::string& button, int times) {
    for (int i = 0; i < times; ++i) {
      Tap(button);
      Wait(0.3f);
    }
  }
  // What the strip shows, from slot to slot; the framed one stands in brackets.
  std::string Strip(const std::string& holder, const std::string& panel) {
    // Works from positions alone. For each of the five slots it looks for children of the holder
    // within 0.01 of it and adds their index, in brackets if the panel's frame is there too. With
    // four colors and the frame on the last, this gives "012[3]".
    std::string strip;
    for (int slot = 1; slot <= 5; ++slot) {
      Vector2 place = Position("Slots/Slot" + std::to_string(slot));
      bool isFramed = Distance(Position(panel + "/Frame"), place) < 0.01f;
      auto& choices = Thing(holder).transform;
      for (int i = 0; i < choices.ChildCount(); ++i) {
        if (Distance(Vector2(choices.Child(i).Position()), place) > 0.01f) continue;
        strip += isFramed ? "[" + std::to_string(i) + "]" : std::to_string(i);
      }
    }
    return strip;
  }
  static Color PlaneColor() { return Get<SpriteRenderer>("Plane/Body").color; }
};

TEST_F(Runway, TheStripScrollsOnceItHasMoreThanFive) {
  auto& colors = Get<TYCAirportPaintUnlockableSaver>("Console/Colors");
  Tap("PaintButton");
  // With four colors the frame stops at both ends: one step left stays on 0, and five steps right
  // get no further than 3.
  Press("PaintPanel/Left", 1);
  EXPECT_EQ(Strip("Colors", "PaintPanel"), "[0]123");
  Press("PaintPanel/Right", 5);
  EXPECT_EQ(Strip("Colors", "PaintPanel"), "012[3]");
  Press("PaintPanel/Left", 3);

  // The second 6 adds nothing. New colors follow in the order they were unlocked, which makes 0,
  // 1, 2, 3, 6, 8, 4.
  for (int color : {6, 6, 8, 4}) colors.Unlock(color);
  EXPECT_EQ(Strip("Colors", "PaintPanel"), "[0]1236");
  // With seven colors the frame goes round. Left from 0 reaches 4, the last. Five steps right pass
  // 0, 1, 2, 3 and end on 6, still without scrolling; one more brings 8 and pushes 0 out. Two more
  // pass 4 and return to 0, which now stands at the right end.
  for (auto [button, presses, strip] :
       {std::tuple{"Left", 1, "[4]0123"}, {"Right", 5, "0123[6]"}, {"Right", 1, "1236[8]"}, {"Right", 2, "3684[0]"}}) {
    Press(std::string("PaintPanel/") + button, presses);
    EXPECT_EQ(Strip("Colors", "PaintPanel"), strip) << button << presses;
  }
}

TEST_F(Runway, TheFilledGunPaintsThePlaneOnceAndForGood) {
  Color white = PlaneColor(), red = Get<SpriteRenderer>("Colors/Color2").color;
  Hold("PaintGun", "Plane/Side", 0.5f);  // empty
  Wait(1);
  EXPECT_EQ(PlaneColor(), white);
  EXPECT_TRUE(IsIn("PaintGun", "GunSocket"));

  Tap("PaintButton");
  Press("PaintPanel/Right", 2);
  Tap("PaintPanel/Mix");
  Wait(0.5f);
  // While the paint is being mixed, neither the gun nor another panel's button may be touched.
  EXPECT_FALSE(CanTouch("PaintGun"));
  EXPECT_FALSE(CanTouch("CarButton"));
  Wait(4);
  EXPECT_FALSE(CanTouch("PaintButton"));  // it is down
  Hold("PaintGun", "Plane/Side", 0.5f);
  EXPECT_TRUE(Heard("mist"));
  Wait(1);
  // The first pass looks right after painting, the second after a restart, so the color must have
  // been saved and the gun must be back and empty both times.
  for (int start = 0; start < 2; ++start) {
    for (auto part : {"Plane/Body", "Plane/Wing", "Screen/View/Plane", "Dial/MiniPlane"})
      EXPECT_EQ(Get<SpriteRenderer>(part).color, red) << part << start;
    EXPECT_TRUE(IsIn("PaintGun", "GunSocket"));
    EXPECT_TRUE(CanTouch("PaintGun"));
    EXPECT_EQ(Thing("PaintGun/Sprites/Paint").transform.LocalScale().x, 0);
    Restart();
    Go("Runway");
  }
}

TEST_F(Runway, NothingIsDeadWhenTheGameIsLeftWhileThePaintIsMadeOrPoured) {
  // Two moments at which the game is left. Each time the gun must be free and the mixing gone, as
  // if the paint had been finished.
  for (float left : {1.f, 2.5f}) {
    Tap("PaintButton");
    Press("PaintPanel/Right", 1);
    Tap("PaintPanel/Mix");
    Wait(left);
    Restart();
    Go("Runway");
    EXPECT_TRUE(CanTouch("PaintGun"));
    EXPECT_FALSE(Thing("Mixing").IsActive());
    EXPECT_TRUE(CanTouch("PaintButton"));
  }
  Hold("PaintGun", "Plane/Side", 0.5f);  // what was poured is there
  EXPECT_EQ(PlaneColor(), Get<SpriteRenderer>("Colors/Color1").color);
}

TEST_F(Runway, EachButtonOpensItsPanelAlone) {
  // Six digits tell which panels are active, in the order of the list, followed by the buttons
  // that cannot be touched. "011001PaintButton" means that PaintPanel, Colors and SmallPlane are
  // open and that the pressed button is the only one locked.
  auto open = [&] {
    std::string panels;
    for (auto panel : {"CarPanel", "PaintPanel", "Console/Colors", "StickerPanel", "Console/Stickers", "SmallPlane"})
      panels += Thing(panel).IsActive() ? "1" : "0";
    for (auto button : {"CarButton", "PaintButton", "StickerButton"}) panels += CanTouch(button) ? "" : button;
    return panels;
  };
  EXPECT_EQ(open(), "100000CarButton");
  for (auto [button, panels] : {std::pair{"PaintButton", "011001PaintButton"},
                                {"StickerButton", "000111StickerButton"},
                                {"CarButton", "100000CarButton"},
                                {"PaintButton", "011001PaintButton"}}) {
    Tap(button);
    EXPECT_EQ(open(), panels);
    EXPECT_TRUE(Thing(std::string(button) + "/Down").IsActive());
  }
  Restart();
  Go("Runway");
  EXPECT_EQ(open(), "100000CarButton");
}

TEST_F(Runway, AStickerGoesOntoThePlaneAndTheEmptyPlaceTakesItOff) {
  auto shown = [&] {
    std::string shown;
    for (auto plane : {"Plane/Body", "Screen/View/Plane", "Dial/MiniPlane"}) {
      auto& stickers = Thing(plane).transform;
      // Child 0 is left out, as the stickers are children 1 to 5. "222" therefore means sticker 2,
      // alone, on all three planes.
      for (int i = 1; i <= 5; ++i) shown += stickers.Child(i).object.IsActiveSelf() ? std::to_string(i) : "";
    }
    return shown;
  };
  Tap("StickerButton");
  Press("StickerPanel/Right", 2);
  Tap("StickerPanel/Stick");
  Wait(0.3f);
  Restart();  // while it flies to its place
  Go("Runway");
  EXPECT_EQ(shown(), "222");
  EXPECT_NEAR(Thing("Plane/Body/Sticker2").transform.LocalScale().x, 1, 0.01f);
  Tap("StickerButton");
  Tap("StickerPanel/Stick");  // the frame is at its beginning again
  EXPECT_EQ(shown(), "");
}

TEST_F(Runway, TheCrateBringsAllThatIsMissingAndThenHearts) {
  // Both look the saver up again at each call and return a copy, so they stay right across the
  // restart inside the loop.
  auto colors = [] { return Get<TYCAirportPaintUnlockableSaver>("Console/Colors").unlockedIndices; };
  auto stickers = [] { return Get<TYCAirportStickerUnlockableSaver>("Console/Stickers").unlockedIndices; };
  auto open = [&] {
    // An ASSERT in a lambda leaves only the lambda. If no crate lands, the failure is noted and
    // the test goes on, which is one reason why the loop below has a limit.
    ASSERT_TRUE(WaitUntil([] { return Get<Collider>("Crate").IsEnabled(); }, 80));
    EXPECT_NEAR(Position("Crate").y, Position("GiftDrop").y, 0.01f);
    EXPECT_FALSE(Thing("Crate/Parachute").IsActive());
    Tap("Crate");
    Wait(1.5f);
  };
  Get<TYCAirportGiftParachute>("Crate").waitTime = 0.5f;
  EXPECT_FALSE(CanTouch("Crate"));
  bool hasRestarted = false;
  // Nine colors and six stickers make 15. The 60 drops are only a bound, so that a gift that never
  // comes cannot keep the test running forever.
  for (int drop = 0; drop < 60 && colors().size() + stickers().size() < 15; ++drop) {
    open();
    for (int i = 4; i <= 11; ++i) {
      std::string gift = "Gift" + std::to_string(i);
      if (!Thing(gift).IsActive()) continue;
      Tap(gift);
      // exchange returns the old value, so only the first gift of the whole test is interrupted by
      // a restart.
      if (!std::exchange(hasRestarted, true)) {  // while it flies
        Restart();
        Go("Runway");
      }
      Wait(1.5f);
      EXPECT_FALSE(Thing(gift).IsActive());
    }
  }
  EXPECT_EQ(colors(), (std::vector<int32_t>{0, 1, 2, 3, 4, 5, 6, 7, 8}));
  EXPECT_EQ(stickers(), (std::vector<int32_t>{0, 1, 2, 3, 4, 5}));
  EXPECT_EQ(Get<TYCAirportPaintSelector>("Console").colorIndices, colors());
  // Nothing is missing any more, so this crate has to hold a heart instead.
  open();
  EXPECT_TRUE(CanTouch("CrateHeart"));
}

}
