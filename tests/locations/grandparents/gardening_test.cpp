/*
 * These tests work in the grandparents' garden: a mower, clumps of grass, leaf piles, plots for
 * bushes, a basket and an outhouse. Most of it is about time, as things are cut or blown away,
 * grow back by themselves and may be saved halfway. The fixture's helpers turn the scene into
 * simple answers, such as how many tufts are cut or whether the mower moves. Waiting limits are
 * upper bounds, while plain waits choose a certain stage of growth.
 */
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/pets/garden/seed_hole.h"
#include "locations/grandparents/grass.h"
#include "locations/grandparents/lawn_mower.h"
#include "locations/grandparents/leaf_pile.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;
using namespace Custom::Grandparents;

class GrandparentsLawn : public PlayedApp {
 protected:
  GrandparentsLawn() : PlayedApp("grandparents") { Go("Garden"); }

  static size_t CutTufts() {
    auto& tufts = Get<TYCGrandparentsLawnMower>("Mower").grasses;
    // Each count also checks that the picture of every tuft agrees with its flag. As WaitUntil()
    // calls this again and again, the growing back is checked on the way, too.
    return static_cast<size_t>(std::ranges::count_if(tufts, [](auto& tuft) {
      EXPECT_EQ(Picture(tuft.grass.found), tuft.hasBeenCut ? "grass-cut" : "grass-tall");
      return tuft.hasBeenCut;
    }));
  }
  // The mower drives to the left, so only a smaller x counts, and it must have gone more than 0.05
  // in 0.3 seconds. Every call lets that time pass.
  bool Drives() {
    float before = Position("Mower").x;
    Wait(0.3f);
    return Position("Mower").x < before - 0.05f;
  }
  void StartMower() { Tap("Mower/Sprites/Switch"); }

  static int Stage(const char* pile) { return Get<TYCGrandparentsLeafPile>(pile).currentState; }
};

// ---- The mower

TEST_F(GrandparentsLawn, TheMowerCutsARowAndStopsWhereTheLawnEnds) {
  StartMower();
  EXPECT_TRUE(Drives());
  ASSERT_TRUE(WaitUntil([&] { return !Drives(); }, 12));
  EXPECT_EQ(CutTufts(), 8);
  // The row ends 4.8 left of the layer's position and the mower stops 0.68 before that, which is
  // 4.12 to the left.
  EXPECT_NEAR(Position("Mower").x, Position("GrassLayer").x - 4.8f + 0.68f, 0.1f);

  StartMower();  // there is no lawn before it
  EXPECT_FALSE(Drives());
  EXPECT_TRUE(WaitUntil([&] { return CutTufts() == 0; }, 50));
}

TEST_F(GrandparentsLawn, TheMowerStopsWhenItIsTappedPickedUpOrLeft) {
  // The three ways run in one game without a reset. Carrying the mower 3 to the right gives the
  // last way lawn to cut, and the restart comes last so that saved grass is left for the check at
  // the end.
  for (int way = 0; way < 3; ++way) {
    SCOPED_TRACE(way);
    StartMower();
    ASSERT_TRUE(Drives());
    if (way == 0) Tap("Mower/Sprites/Switch");
    if (way == 1) Carry("Mower", Position("GrassLayer") + Vector2{3, 0});
    if (way == 2) Restart();
    Wait(1);
    EXPECT_FALSE(Drives());
  }
  EXPECT_GT(CutTufts(), 0);
  EXPECT_TRUE(WaitUntil([&] { return CutTufts() == 0; }, 45)) << "grass that was saved cut grows, too";
}

TEST_F(GrandparentsLawn, ASecondFingerStartsNoMowerThatIsCarried) {
  Keep("Mower", Position("GrassLayer") + Vector2{2, 0});
  StartMower();
  Wait(0.5f);
  // The tap on the switch must not be remembered either: the mower stays still after it is put
  // down.
  LetGo();
  Wait(1);
  EXPECT_FALSE(Drives());
  EXPECT_EQ(CutTufts(), 0);
}

// ---- By the path

TEST_F(GrandparentsLawn, AClumpIsCutAndGrowsAgainAlsoAfterARestart) {
  auto height = [] { return Get<TYCGrandparentsGrassSprite>("Clump1").growThis->LocalScale().y; };
  // A negative number means no restart. After 10 seconds the clump still isn't ready, so the
  // second tap must be silent there as well.
  for (float seconds : {-1.f, 1.f, 10.f}) {  // it is left cut, or as it grows
    SCOPED_TRACE(seconds);
    Sounds();
    Tap("Clump1");
    Wait(0.2f);
    EXPECT_TRUE(Heard("snip"));
    EXPECT_LT(height(), 0.1f);
    if (seconds > 0) Wait(seconds), Restart();
    Sounds();
    Tap("Clump1");
    Wait(0.2f);
    EXPECT_FALSE(Heard("snip"));
    // Being ready to be cut and being at full height have to come together, also when the growing
    // was interrupted by a save.
    ASSERT_TRUE(WaitUntil([] { return Get<TYCGrandparentsGrassSocket>("Clump1").canBeCut; }, 14));
    EXPECT_EQ(height(), 1);
  }
}

TEST_F(GrandparentsLawn, ALeafPileShrinksUnderTheBlowerAndGrowsBack) {
  Keep("Blower", Position("LeafPile2") + Vector2{1.2f, 0.5f});
  Wait(1);
  EXPECT_EQ(Stage("LeafPile2"), 2);
  Wait(2.5f);
  EXPECT_EQ(Stage("LeafPile2"), 0);
  // The other pile is untouched and still at 3, which shows that the blower works only on what is
  // near it.
  EXPECT_EQ(Stage("LeafPile1"), 3);
  Restart();
  // Growing goes on from the saved stage: it has reached 1 after 3.2 seconds, and after 9.4 in all
  // the pile shows its last picture.
  Wait(3.2f);
  EXPECT_EQ(Stage("LeafPile2"), 1);
  Wait(6.2f);
  EXPECT_EQ(Picture("LeafPile2"), "leaves-4");
}

// ---- The bushes

TEST_F(GrandparentsLawn, ASeedlingIsPlantedWateredAndTrimmedOnce) {
  auto bush = [] { return Picture("LeftPlot/Hole/Plant"); };
  // Says whether the scissors cut anything in three seconds, by their sound and not by the
  // picture.
  auto trim = [&] {
    Sounds();
    Hold("Scissors", Position("LeftPlot/Hole") + Vector2{0, 1.6f}, 3);
    return Heard("snip");
  };
  Tap("LeftSeedling");
  EXPECT_TRUE(CanTouch("LeftSeedling")) << "its hole isn't dug";
  Tap("LeftPlot/Hole/Spot");
  Tap("LeftSeedling");
  EXPECT_EQ(bush(), "bush-1");
  EXPECT_FALSE(CanTouch("LeftSeedling"));
  // A bush that has just been planted can't be trimmed; only the grown one can, and only once.
  EXPECT_FALSE(trim());
  Hold("Can", Position("LeftPlot/Hole") + Vector2{0.92f, 1}, 5);
  Wait(1);
  EXPECT_EQ(bush(), "bush");
  Restart();
  EXPECT_EQ(bush(), "bush");
  EXPECT_TRUE(trim());
  Wait(1);
  // Which shape comes out isn't fixed, so it is remembered and must stay the same after more
  // trimming and a restart.
  std::string shape = bush();
  EXPECT_TRUE(shape.starts_with("bush-"));
  for (bool isLeft : {false, true}) {
    if (isLeft) Restart();
    EXPECT_FALSE(trim());
    EXPECT_EQ(bush(), shape);
    EXPECT_FALSE(CanTouch("LeftSeedling"));
  }
  Wait(120);
  // Clearing the withered bush gives the seedling back. The hole stays dug, as the seedling goes
  // in at the next tap.
  Tap("LeftPlot/Hole/Withered");
  Wait(1);
  EXPECT_TRUE(CanTouch("LeftSeedling"));
  Tap("LeftSeedling");
  EXPECT_EQ(bush(), "bush-1");
}

TEST_F(GrandparentsLawn, ASeedlingIsBackWhenItsBushIsntGrownYet) {
  Tap("RightPlot/Hole/Spot");
  for (bool isLeft : {false, true}) {  // or else its hole is filled in, and dug again
    SCOPED_TRACE(isLeft);
    Tap("RightSeedling");
    EXPECT_FALSE(Thing("RightSeedling/Look").IsActive());
    // The first tap fills the hole in and the second digs it again, so the next pass can plant at
    // once.
    for (int tap = 0; tap < 2 && !isLeft; ++tap) Tap("RightPlot/Hole/Spot");
    if (isLeft) Restart();
    EXPECT_TRUE(CanTouch("RightSeedling") && Thing("RightSeedling/Look").IsActive());
  }
}

TEST_F(GrandparentsLawn, NoSeedsGoWhereABushGrows) {
  Tap("LeftPlot/Hole/Spot");
  Keep("DaisyBag", "LeftPlot/Hole/Spot");
  // The bag must neither promise a plant with its preview while it is held nor leave one after it
  // is let go.
  EXPECT_FALSE(Thing("LeftPlot/Hole/Preview").IsActive());
  LetGo();
  Wait(3);
  EXPECT_FALSE(Get<Extensions::TYESeedHole>("LeftPlot/Hole").hasPlant);
}

// ---- The basket and the outhouse

TEST_F(GrandparentsLawn, TheBasketTakesToysButNoCan) {
  Put("garden/can", At(14, 0.5f), "AnyCan");
  WaitFrames(2);
  for (auto [toy, goesIn] : {std::pair{"AnyCan", false}, {"YardBall", true}}) {
    SCOPED_TRACE(toy);
    Carry(toy, At(15, 0.6f));
    Wait(1);
    Carry(toy, Position("Basket") + Vector2{0, 0.7f});
    Wait(1);
    EXPECT_EQ(IsIn(toy, "Basket"), goesIn);
  }
}

TEST_F(GrandparentsLawn, TheLidInTheOuthouseStaysAsItIsWhileSomebodySitsThere) {
  auto lid = [] { return Picture("Outhouse/Inside/Lid"); };
  EXPECT_FALSE(CanTouch("Outhouse/Inside/Lid"));
  Tap("OuthouseDoor");
  Wait(1);
  // The lid is left up at the end of these taps, which is the state the sitter must keep.
  for (auto look : {"lid-up", "lid-shut", "lid-up"}) {
    Tap("Outhouse/Inside/Lid");
    Wait(0.5f);
    EXPECT_EQ(lid(), look);
  }
  Carry("CH_GrandparentsGranddaughter", "Outhouse/Inside/Seat");
  Wait(1);
  ASSERT_TRUE(IsIn("CH_GrandparentsGranddaughter", "Outhouse"));
  // The touch is sent straight to the lid, so it is the lid that has to refuse and not the sitter
  // who happens to cover it.
  Get<TYClickableObject>("Outhouse/Inside/Lid").SimulatePointerDown({});
  Wait(0.5f);
  EXPECT_EQ(lid(), "lid-up");
}

}
