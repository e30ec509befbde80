/*
 * Plays through a beach shop: an ice cream counter with a spoon, tubs and cones, then a freezer, a
 * toy counter, doors and a fan. The cone tests chain the fixture's helpers: wait for a cone in the
 * holder, dip the spoon, drop the ball on the cone, then hold the cone to a mouth until a
 * condition is met. Many tests restart halfway to check that what was done is still there
 * afterwards.
 */
#include "core/pool/spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/food/food_item.h"
#include "extensions/food/ice_cream.h"
#include "extensions/food/silverware.h"
#include "locations/beach/ice_cream_stand.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Extensions;

class BeachStore : public PlayedApp {
 protected:
  BeachStore() : PlayedApp("beach") { Go("BeachStore"); }

  // Gives the name of the first child, or an empty string for a bare place, so callers can wait
  // for a toy to appear.
  static std::string On(const char* place) {
    auto& things = Thing(place).transform;
    return things.ChildCount() > 0 ? things.Child(0).object.name : "";
  }
  static std::string Inside(const char* socket) {
    auto toy = Get<TYSocket>(socket).FirstToy();
    return toy ? toy->object.name : "";
  }
  static TYESilverware& Spoon() { return Get<TYESilverware>("spoon_icecream"); }
  void Dip(const char* tub, float seconds = 0.7f) { Hold("spoon_icecream", Text(tub, "/Opening"), seconds); }

  // ---- Cones

  std::string NextCone() {
    // A new cone may take a while to arrive. If none comes within three seconds the expectation
    // fails and an empty name is returned.
    EXPECT_TRUE(WaitUntil([] { return !Inside("Cones/Hole").empty(); }, 3));
    Wait(0.5f);
    return Inside("Cones/Hole");
  }
  void Scoop(const std::string& cone, const char* tub) {
    Dip(tub);
    Hold("spoon_icecream", cone + "/Top", 0.6f);
    // The spoon goes back to its hole after each ball, so every scoop starts from the same place.
    Carry("spoon_icecream", "Spoons/Hole");
    Wait(0.6f);
  }
  static int Scoops(const std::string& cone) {
    auto& scoops = *Get<TYEIcecreamHandler>(cone).scoopsIcecreamFoodItem;
    // currentState counts from zero: an active item in state 2 means three scoops. An inactive
    // item means none, whatever its state says.
    return scoops.Active() ? scoops.currentState + 1 : 0;
  }
  void EatUntil(const std::string& cone, const std::function<bool()>& isSo) {
    // The cone stays held at the mouth while bites are taken, so LetGo must follow or the next
    // gesture would start with it still in hand.
    Keep(cone, "CH_BeachLemonGirl/Sprites/Mouth");
    EXPECT_TRUE(WaitUntil(isSo));
    LetGo();
    Wait(1);
  }
};

// ---- Ice cream

TEST_F(BeachStore, ASpoonTakesABallFromATubAndAnotherTubColoursIt) {
  // A tenth of a second is too short a dip to fill the spoon.
  Dip("Mint", 0.1f);
  EXPECT_TRUE(Spoon().isEmpty());
  for (auto tub : {"Mint", "Chocolate"}) {
    SCOPED_TRACE(tub);
    // Reading the sounds also clears them, so the later call returns only what this dip made.
    Sounds();
    Dip(tub, 2);
    EXPECT_EQ(Spoon().foodSprite->sprite->name, "scoop-bite");
    EXPECT_EQ(Spoon().foodSprite->color, Get<Custom::Beach::TYCIceCreamScoop>(tub).iceCreamColor);
    auto heard = Sounds();
    // The first and the last match are at the same position only when the plop was heard exactly
    // once, even though the dip lasts two seconds.
    EXPECT_TRUE(heard.find("plop") != heard.npos && heard.find("plop") == heard.rfind("plop")) << heard;
  }
  Put("food/fork", At(0, 0.6f), "Fork");
  Hold("Fork", "Mint/Opening", 1);
  EXPECT_TRUE(Get<TYESilverware>("Fork").isEmpty());
}

TEST_F(BeachStore, AConeKeepsThreeScoopsOverARestartAndIsEatenFromTheTop) {
  std::string cone = NextCone();
  // The cone has room for three, so the fourth ball, Mint, stays on the spoon. That is why the
  // spoon must not be empty after the restart.
  for (auto tub : {"Mint", "Lemon", "Strawberry", "Mint"}) Scoop(cone, tub);
  Restart();
  ASSERT_EQ(Scoops(cone), 3);
  EXPECT_EQ(Get<SpriteRenderer>(cone + "/Sprites/Scoops/Second").color,
            Get<Custom::Beach::TYCIceCreamScoop>("Lemon").iceCreamColor);
  EXPECT_FALSE(Spoon().isEmpty());
  EatUntil(cone, [&] { return Scoops(cone) == 0; });
  EXPECT_EQ(Picture(cone), "cone-1");
  EatUntil(cone, [&] { return !Thing(cone).IsActive(); });
  EXPECT_NE(NextCone(), cone);
}

TEST_F(BeachStore, ASwirlIsEatenAfterTheScoopsAndTheBinTakesBoth) {
  std::string cone = NextCone();
  Scoop(cone, "Mint");
  Tap("SwirlTap");  // nothing is under it
  Carry(cone, "SwirlTap");
  Wait(0.5f);
  Tap("SwirlTap");
  WaitFrames(3);
  auto& swirl = *Get<TYEIcecreamHandler>(cone).spritesIcecreamFoodItem;
  // The swirl is looked up after the cone stands under the tap; the earlier tap had nothing to
  // pour on.
  ASSERT_TRUE(swirl.Active());
  EXPECT_NE(Get<SpriteRenderer>(cone + "/Sprites/Swirl").color, Color());
  EatUntil(cone, [&] { return swirl.currentState == 1; });
  EXPECT_EQ(Scoops(cone), 0);
  EXPECT_EQ(Get<TYEIcecreamHandler>(cone).coneFoodItem->currentState, 1);

  Carry(cone, "Bin");
  Wait(2);
  EXPECT_FALSE(swirl.Active());
}

TEST_F(BeachStore, ConesNeverRunOutBecauseTheOldestComesBack) {
  std::vector<std::string> taken;
  for (int i = 0; i < 11; ++i) {
    SCOPED_TRACE(i);
    std::string cone = NextCone();
    ASSERT_FALSE(cone.empty());
    // From the ninth cone on, each is the one taken eight turns before: i = 8 gives taken[0] and i
    // = 10 gives taken[2].
    if (i >= 8) EXPECT_EQ(cone, taken[static_cast<size_t>(i) - 8]);
    taken.push_back(cone);
    Carry(cone, At(-6 + static_cast<float>(i), 0.6f));
    // The restart comes just after the first reuse, so the order of age has to survive it for
    // taken[1] to come next.
    if (i == 8) Restart();
  }
}

TEST_F(BeachStore, OnlyConesStayInTheHolder) {
  Carry(NextCone(), At(0, 0.6f));
  auto& toy = Put("treats/cone", At(2, 0.6f), "Odd");
  WaitFrames(1);
  Get<TYEDataHolder>(toy).strings = "Cone";
  Carry("Odd", "Cones/Hole");
  Wait(1);
  EXPECT_NE(Inside("Cones/Hole"), "Odd");
}

// ---- The freezer, the toys and the door

TEST_F(BeachStore, TheFreezersShelvesShowOnlyWhileItsDoorIsUp) {
  auto isShown = [] { return Thing("Freezer/Middle").IsActive(); };
  Tap("Freezer");
  EXPECT_FALSE(isShown());
  Restart();  // on the way
  Wait(1);
  EXPECT_TRUE(isShown());
  ASSERT_TRUE(CanTouch("Rocket2"));
  Carry("Rocket2", At(-8, 0.6f));
  Tap("Freezer");
  Wait(1);
  EXPECT_FALSE(isShown());
  // The rocket was carried out of the freezer before the door shut, so hiding the shelf must not
  // hide it too.
  EXPECT_TRUE(Thing("Rocket2").IsActive());
}

TEST_F(BeachStore, ToysStandOnTheCounterWithTheirFootWhereverTheirMiddleIs) {
  Wait(1);
  std::string first = On("Place1");
  ASSERT_FALSE(first.empty());
  float height = Position(first).y;
  // Moves the pictures of all the pool's toys down by 0.5, so their feet lie that much lower than
  // before. The next toy must then stand 0.5 higher than the first one did to touch the same
  // counter.
  for (auto& sprites : Thing("BeachToys/Pool").GetComponentsBelow<TYSprites>(true))
    sprites->SetLocalPosition({0, -0.5f});
  Carry(first, At(2, 0.6f));
  ASSERT_TRUE(WaitUntil([&] { return !On("Place1").empty(); }));
  Wait(1);
  EXPECT_NEAR(Position(On("Place1")).y, height + 0.5f, 0.05f);
}

TEST_F(BeachStore, ItsDoorShutsBehindWhoComesInAndStaysOpenBehindWhoLeaves) {
  // Asks for the object's own switch, because a door in the room that isn't shown is inactive as a
  // whole.
  auto isOpen = [](const char* door) { return Thing(Text(door, "/Open")).IsActiveSelf(); };
  Tap("ToPromenade");
  Wait(1);
  ASSERT_EQ(Room(), "Promenade");
  EXPECT_TRUE(isOpen("ToBeachStore"));
  Restart();
  for (int visit = 0; visit < 2; ++visit) {
    Tap("ToBeachStore");
    Wait(2);
    ASSERT_EQ(Room(), "BeachStore");
    EXPECT_FALSE(isOpen("ToPromenade"));
    EXPECT_FALSE(isOpen("ToBeachStore"));
    Go("Promenade");
  }
}

TEST_F(BeachStore, TheFanTurnsAfterARestartAsItDidBefore) {
  auto turns = [] { return Get<TYEObjectAnimation>("Fan").isPlaying; };
  // The first tap starts the fan and the second stops it, so both states go through a restart.
  for (bool isOn : {true, false}) {
    Tap("Fan");
    EXPECT_EQ(turns(), isOn);
    Restart();
    Wait(0.2f);
    EXPECT_EQ(turns(), isOn);
  }
}

}
