/*
 * Plays through gardening by tapping, carrying and holding things for a set number of seconds,
 * then checks flags, pictures, sounds and positions. A plant's path runs from a dug hole or a pot,
 * through a bag or box and a full can, to toys that can be carried off. Many tests restart in the
 * middle of that path, so what was saved must meet the same expectations as what was running. The
 * waits are part of the tests, since a different length would often look at another step. The last
 * few tests leave the garden for sand, a seed basket and a dripping bowl.
 */
#include "core/sockets/socket.h"
#include "extensions/food/bowls.h"
#include "extensions/pets/garden/seed_bag.h"
#include "extensions/pets/garden/seed_hole.h"
#include "extensions/pets/garden/seeds.h"
#include "extensions/pets/garden/watering_can.h"
#include "extensions/pets/garden/yard_tools.h"
#include "extensions/pets/weather.h"
#include "extensions/toys/fill_and_spawn.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
namespace {

using namespace Extensions;

class Garden : public Home {
 protected:
  Garden() { Go("Garden"); }

  static TYESeedHole& Hole(const Which& which = "Hole1") { return Get<TYESeedHole>(which); }
  static TYEWateringCan& Can() { return Get<TYEWateringCan>("Can"); }
  // Searches afresh on each call, so it also finds the sprout that exists after a restart. The
  // result tests as false when the pot holds none.
  static Ref<TYESprout> SproutIn(const std::string& pot) {
    return Thing(pot + "/Soil/Hollow").GetComponentBelow<TYESprout>();
  }
  static std::vector<Ref<TYDraggableObject>> ToysShownIn(const Which& plant) {
    return plant.Find().GetComponentsBelow<TYDraggableObject>();
  }
  // A bag that has been used up is not destroyed but parked far below the room, so it can still be
  // looked up and its height tells where it is.
  static bool IsAway(const Which& bag) { return Position(bag).y < -50; }
  // Up and to the right of the plant. Holding the can straight above, without the sideways part,
  // has a test of its own.
  static Vector2 CanOver(const Which& plant) { return Position(plant) + Vector2{0.92f, 1}; }
  static bool IsRaining() { return Get<ParticleSystem>("RainCloud").emission.enabled; }
  // Reads the last character of the picture's name as a digit, so a name that ends in 3 gives 3.
  // No picture gives 0, and that case must come first because back() needs a string that is not
  // empty.
  static int Stage(const Which& pile) {
    auto shown = Picture(pile);
    return shown.empty() ? 0 : shown.back() - '0';
  }

  // The hole must not be dug yet: the tap toggles, so on a dug hole it would fill it in and the
  // bag would find nowhere to sow. The three seconds let the sowing finish.
  void Sow(const std::string& bag, const std::string& hole = "Hole1") {
    Tap(hole + "/Spot");
    Carry(bag, hole);
    Wait(3);
  }
  void SowPot(const std::string& box, const std::string& pot = "Pot1") {
    Carry(box, pot);
    Wait(3);
  }
  // Fills the can by setting its scale, so each call starts with a full one whatever was poured
  // before. The default time outlasts the four seconds that a full can lasts; a shorter one gives
  // only a sip. Afterwards the can is put down at the pump, away from the plant.
  void Water(const Which& plant, float seconds = 4.5f) {
    Can().scale = 1;
    Hold("Can", CanOver(plant), seconds);
    Carry("Can", "Pump");
    Wait(0.5f);
  }
  // Long enough for a used bag or box to be back at its place; tests that look for it there call
  // this first.
  void WaitForThePool() { Wait(32); }
};

// ---- The bed

TEST_F(Garden, ATapDigsAHoleAndFillsItInButLeavesAGrownPlantToTheShovel) {
  Sow("DaisyBag");
  EXPECT_FALSE(Hole().dirt->IsEnabled());
  // On a hole that is sown but not grown, the tap removes the plant as well as the hole, and the
  // bag must be back at once, without the long wait for the pool.
  Tap("Hole1/Spot");
  EXPECT_TRUE(!Hole().isPlowed && !Hole().hasPlant && Hole().dirt->IsEnabled());
  EXPECT_FALSE(IsAway("DaisyBag"));

  Sow("PoppyBag");
  Water("Hole1");
  // Sow has already tapped this spot, so the sounds are taken here, before the tap that must stay
  // silent.
  Sounds();
  Tap("Hole1/Spot");
  EXPECT_TRUE(Hole().isGrown);
  EXPECT_FALSE(Heard("dig"));
  Vector2 spot = Position("Hole1") + Vector2{0.45f, -0.3f};
  Hold("Shovel", spot, 2);
  EXPECT_TRUE(Hole().isGrown) << "let go too soon";
  EXPECT_EQ(Thing("Shovel/Sprites/Blade").transform.LocalPosition(), Vector3());
  Wait(1);
  // Far longer than one dig needs. If the shovel went on in the same stay, it would open the hole
  // again and isPlowed would be true.
  Hold("Shovel", spot, 8);
  EXPECT_TRUE(!Hole().isPlowed && !Hole().hasPlant) << "it digs once in a stay";
  EXPECT_EQ(Get<TYESeedBag>("PoppyBag").FlowersLeft(), 3);
}

TEST_F(Garden, AHeldBagShowsItsPlantOnlyInHolesThatAreDugAndEmpty) {
  Sow("DaisyBag");
  Tap("Hole2/Spot");
  // The bag stays in the hand until LetGo. By now Hole1 is dug and sown, Hole2 is dug and empty,
  // and Hole3 is untouched, which gives one hole for each case.
  Keep("TulipBag", At(-13, 6.5f));
  for (auto [hole, shows] : {std::pair{"Hole1", false}, {"Hole2", true}, {"Hole3", false}})
    EXPECT_EQ(Hole(hole).plantPreview->object.IsActive(), shows) << hole;
  EXPECT_EQ(Picture("Hole2/Preview/Bud1"), "tulip-head");
  LetGo();
  EXPECT_FALSE(Hole("Hole2").plantPreview->object.IsActive());
}

TEST_F(Garden, OneCanBringsAPlantToFlowerAndItsFlowersShowAfterARestartOnlyThen) {
  for (auto [bag, hole] : {std::pair{"PoppyBag", "Hole1"}, {"SunflowerBag", "Hole2"}}) {
    SCOPED_TRACE(bag);
    Sow(bag, hole);
    // This restart falls between sowing and watering: the plant and the absence of its bag must be
    // kept, but no flower may show yet.
    Restart();
    EXPECT_TRUE(Hole(hole).hasPlant);
    EXPECT_TRUE(ToysShownIn(hole).empty());
    EXPECT_TRUE(IsAway(bag));
    Water(hole);
    EXPECT_TRUE(Hole(hole).isGrown);
    Restart();
    ASSERT_EQ(ToysShownIn(hole).size(), 3);
    for (auto& flower : ToysShownIn(hole)) {
      EXPECT_TRUE(CanTouch(flower));
      EXPECT_NEAR(flower->transform.Scale().y, 1, 0.021f);  // it may have grown a step too far
    }
  }
}

TEST_F(Garden, ABagComesBackWhenAllThreeFlowersAreOnTheCompost) {
  Vector2 home = Position("DaisyBag");
  Sow("DaisyBag");
  Water("Hole1");
  Restart();
  // Counts 3, 2, 1. The bag must still be away at the start of each pass, so one flower left on
  // the plant is enough to keep it from returning.
  for (int left = 3; left > 0; --left) {
    EXPECT_TRUE(IsAway("DaisyBag"));
    ASSERT_EQ(ToysShownIn("Hole1").size(), left);
    Carry(ToysShownIn("Hole1").front(), "CompostBin");
    Wait(2);
  }
  EXPECT_EQ(Picture("Hole1/Plant/Head1"), "");
  WaitForThePool();
  EXPECT_LT(Distance(Position("DaisyBag"), home), 0.2f);
  // Sowing the returned bag in another hole shows that it has all three flowers to give again.
  Sow("DaisyBag", "Hole2");
  Water("Hole2");
  EXPECT_EQ(ToysShownIn("Hole2").size(), 3);
}

TEST_F(Garden, APlantWithersTwoMinutesAfterItsLastWaterAndATapClearsIt) {
  Sow("DaisyBag");
  // One second of water keeps the plant alive but does not make it flower.
  Water("Hole1", 1);
  Wait(100);
  Water("Hole1", 1);
  // By now about 210 seconds have gone by since the first watering, but only about 110 since the
  // second. The plant is alive only if the second one started the two minutes again.
  Wait(110);
  EXPECT_FALSE(Hole().isDead);
  Wait(11);
  EXPECT_TRUE(Hole().isDead);
  Restart();
  Tap("Hole1/Withered");
  Wait(1);
  EXPECT_TRUE(Hole().CanBeSown());
  EXPECT_FALSE(IsAway("DaisyBag"));
  WaitForThePool();
  // The tap on the withered plant has left the hole dug, so the bag is carried there directly; Sow
  // would tap first and fill it in.
  Carry("DaisyBag", "Hole1");
  Wait(3);
  Water("Hole1");
  EXPECT_EQ(ToysShownIn("Hole1").size(), 3);
}

// One bag comes while the first is still sowing and one after it has finished. Both must end up
// outside the hole, free to be touched and with all their flowers.
TEST_F(Garden, ASecondBagIsTurnedAwayAndLeavesTheHoleAsItWas) {
  Tap("Hole1/Spot");
  Carry("DaisyBag", "Hole1");
  Get<TYSocket>("Hole1").Receive(Get<TYDraggableObject>("PoppyBag"));  // within the same second
  EXPECT_FALSE(CanTouch("DaisyBag"));
  Wait(3);
  Carry("PoppyBag", At(0, 1));  // or the next one falls in front of it
  Carry("TulipBag", "Hole1");
  Wait(3);
  for (auto bag : {"PoppyBag", "TulipBag"}) {
    EXPECT_EQ(Get<TYESeedBag>(bag).FlowersLeft(), 3) << bag;
    EXPECT_TRUE(CanTouch(bag) && !IsIn(bag, "Hole1")) << bag;
  }
  // The hole must still answer a tap after turning two bags away.
  Tap("Hole1/Spot");
  EXPECT_FALSE(Hole().isPlowed);
}

TEST_F(Garden, ABagThatIsSavedAsItSowsHasSownAndComesBackWhole) {
  // All three moments lie within the three seconds that sowing is given, so each restart
  // interrupts it at a different point. The result must be that of a finished sowing.
  for (float seconds : {0.2f, 1.2f, 2.15f}) {
    SCOPED_TRACE(seconds);
    Tap("Hole1/Spot");
    Carry("DaisyBag", "Hole1");
    Wait(seconds);
    Restart();
    Wait(1);
    EXPECT_TRUE(Hole().hasPlant && IsAway("DaisyBag"));
    // Clears the hole and sends the bag home, so the next pass starts from the same state.
    Tap("Hole1/Spot");
    WaitForThePool();
    EXPECT_EQ(Picture("DaisyBag"), "bag-sky");
    EXPECT_TRUE(CanTouch("DaisyBag"));
  }
}

// ---- The can

TEST_F(Garden, AFullCanPoursForFourSecondsAndThePumpFillsItAgain) {
  Keep("Can", CanOver("Hole1"));
  Can().scale = 1;
  Wait(2);
  // A full can lasts four seconds, so after two of them 1 - 2/4 = 0.5 is left.
  EXPECT_NEAR(Can().scale, 0.5f, 0.11f);
  Wait(3);
  EXPECT_TRUE(Can().IsEmpty());
  // The can is still held over the hole here, so it must turn upright because it is empty and not
  // because it was let go.
  EXPECT_NEAR(Thing("Can/Sprites").transform.Angle(), 0, 0.1f);
  EXPECT_FALSE(Get<ParticleSystem>("Can").IsEmitting());
  LetGo();
  Wait(1);
  Carry("Can", "Pump");
  Wait(0.5f);
  Tap("Pump/Knob");
  EXPECT_TRUE(WaitUntil([] { return Can().IsFilled(); }));
}

TEST_F(Garden, ACanThatIsHeldOverTheFirstPlantWatersItThoughItsSpoutSticksOut) {
  Sow("DaisyBag");
  Can().scale = 1;
  // No sideways offset here: the can itself has to shift its spout over the plant, which the check
  // of WateringPoint measures.
  Keep("Can", Position("Hole1") + Vector2{0, 1});
  Wait(1);
  EXPECT_NEAR(Can().WateringPoint().x, Position("Hole1").x, 0.1f);
  Wait(3.5f);
  EXPECT_TRUE(Hole().isGrown);
}

TEST_F(Garden, ACanThatIsLetGoAsItPoursBelongsToNoPlant) {
  // Pouring puts the can into the hole's socket. Letting go and restarting both break that off,
  // and neither may leave it there or tilted.
  for (bool isSaved : {false, true}) {
    SCOPED_TRACE(isSaved);
    Can().scale = 1;
    Keep("Can", CanOver("Hole2"));
    Wait(1);
    ASSERT_TRUE(IsIn("Can", "Hole2"));
    isSaved ? Restart() : LetGo();
    EXPECT_FALSE(IsIn("Can", "Hole2"));
    Wait(2);
    EXPECT_TRUE(CanTouch("Can"));
    EXPECT_NEAR(Thing("Can/Sprites").transform.Angle(), 0, 0.1f);
  }
}

TEST_F(Garden, ACanThatHasBeenInAHandPoursFromItsSpoutAgain) {
  PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(-16, 0.4f), "Tim");
  // Measured before anyone holds the can, as the measure for later: in the hand the spout must
  // have moved by more than 0.5, and when pouring it must be back within 0.01.
  Vector2 spout = Can().WateringPoint() - Position("Can");
  Can().scale = 1;
  Carry("Can", "Tim");
  Wait(1);
  ASSERT_TRUE(IsIn("Can", "Tim"));
  EXPECT_GT(Distance(Can().WateringPoint() - Position("Can"), spout), 0.5f);
  Keep("Can", CanOver("Hole3"));
  Wait(1);
  EXPECT_LT(Distance(Can().WateringPoint() - Position("Can"), spout), 0.01f);
  EXPECT_TRUE(Get<ParticleSystem>("Can").IsEmitting());
}

// ---- Pots

TEST_F(Garden, AHeldBoxShowsItsOwnGhostInFreePotsAlsoAfterARestart) {
  // Takes Pot1, so that one pot is occupied and Pot2 is free for both boxes that follow.
  SowPot("StrawberryBox");
  Restart();
  for (auto [box, shown] : {std::pair{"TomatoBox", "tomato-1"}, {"BushBox", "bush"}}) {
    // A picture counts only if its name matches and its renderer has a shared material. The second
    // box runs through the same pots, so it would show if the first one's ghost were used again.
    auto ghosts = [name = shown](const char* pot) {
      return std::ranges::count_if(Thing(pot).GetComponentsBelow<SpriteRenderer>(),
                                   [&](auto& picture) { return picture->sharedMaterial && Picture(picture) == name; });
    };
    Keep(box, At(-5, 6.5f));
    EXPECT_EQ(ghosts("Pot1"), 0) << box;
    EXPECT_GT(ghosts("Pot2"), 0) << box;
    LetGo();
    EXPECT_EQ(ghosts("Pot2"), 0) << box;
  }
}

TEST_F(Garden, APlantBearsThreeCropsOnceWhateverRestartsComeBetween) {
  for (auto [box, pot, crop] :
       {std::tuple{"StrawberryBox", "Pot1", "strawberry-1"}, {"TomatoBox", "Pot2", "tomato-1"}}) {
    SCOPED_TRACE(box);
    SowPot(box, pot);
    Water(Thing(Text(pot, "/Soil")));
    // Kept from before the harvest, to show later that a second watering changes nothing about the
    // plant.
    auto grown = Picture(SproutIn(pot));
    ASSERT_EQ(ToysShownIn(pot).size(), 3);
    EXPECT_EQ(Picture(ToysShownIn(pot).front()), crop);
    Carry(ToysShownIn(pot).front(), "CompostBin");
    Wait(2);
    Restart();
    // One of three crops is gone and the app has restarted. More water must leave two, not bring
    // the crop back or start a new set.
    Water(Thing(Text(pot, "/Soil")));
    EXPECT_EQ(Picture(SproutIn(pot)), grown);
    EXPECT_EQ(ToysShownIn(pot).size(), 2);
  }
}

TEST_F(Garden, ATapTakesAwayAPlantThatBearsNothingOrHasWithered) {
  SowPot("TomatoBox");
  Water("Pot1/Soil");
  // Presses the sprout itself instead of tapping a place on the screen. While it bears crops, the
  // press must not remove it.
  auto press = [] { Get<TYClickableObject>(SproutIn("Pot1")).SimulatePointerDown({}); };
  press();
  Wait(1);
  ASSERT_TRUE(SproutIn("Pot1"));
  Wait(120);
  EXPECT_EQ(Picture(SproutIn("Pot1")), "withered");
  // Only the plant withers; the crops still hanging on it keep their picture.
  EXPECT_EQ(Picture(ToysShownIn("Pot1").front()), "tomato-1");
  Tap(Get<TYClickableObject>(SproutIn("Pot1")));
  Wait(1);
  ASSERT_FALSE(SproutIn("Pot1"));

  SowPot("BushBox");
  Tap(Get<TYClickableObject>(SproutIn("Pot1")));
  // Restarts right after the tap, without a wait, so the removal must already count when the state
  // is saved.
  Restart();
  EXPECT_FALSE(SproutIn("Pot1"));
}

TEST_F(Garden, ABoxVanishesAfterItsFirstPlantingAndDropsOutAfterLaterOnes) {
  Vector2 home = Position("TomatoBox");
  SowPot("TomatoBox");
  WaitForThePool();
  EXPECT_LT(Distance(Position("TomatoBox"), home), 0.2f);
  // Pot1 still holds the first tomato, so this attempt must not plant. The next one goes to the
  // free Pot2.
  SowPot("TomatoBox");
  EXPECT_EQ(Get<TYESeeds>("TomatoBox").numberOfSeeds, 0) << "the pot is taken";
  SowPot("TomatoBox", "Pot2");
  Wait(1);
  EXPECT_TRUE(SproutIn("Pot2") && CanTouch("TomatoBox"));
  EXPECT_LT(Position("TomatoBox").y, 3);
}

TEST_F(Garden, ABoxThatIsSavedAsItSowsGoesHomeAndLeavesAWholeSprout) {
  // Both moments lie within the three seconds that SowPot waits, so the restart cuts the planting
  // short.
  for (auto [seconds, pot] : {std::pair{1.f, "Pot1"}, {2.25f, "Pot2"}}) {
    SCOPED_TRACE(seconds);
    Get<TYESeeds>("StrawberryBox").numberOfSeeds = 1;
    Carry("StrawberryBox", pot);
    Wait(seconds);
    Restart();
    Wait(1);
    EXPECT_TRUE(IsIn("StrawberryBox", "PotArbour") && CanTouch("StrawberryBox"));
    EXPECT_EQ(Picture("StrawberryBox"), "box-strawberry");
    EXPECT_TRUE(SproutIn(pot)->draggable && !SproutIn(pot)->growSprites.empty());
  }
}

TEST_F(Garden, ScissorsShapeOnlyAGrownBushAndItWithersLikeAnyOther) {
  SowPot("BushBox");
  SowPot("TomatoBox", "Pot3");
  // Takes the sounds before each cut, so that Heard speaks of this cut alone, and then waits for
  // cutting that goes on after the scissors are let go.
  auto snip = [&](const char* pot, float seconds) {
    Sounds();
    Hold("Scissors", Position(pot) + Vector2{0, 1.8f}, seconds);
    Wait(2);
  };
  snip("Pot1", 3);
  EXPECT_FALSE(Heard("snip"));
  Water("Pot1/Soil");
  Water("Pot3/Soil");
  snip("Pot3", 3);
  // A grown tomato makes the scissors snip but is not marked as cut; only the bush changes its
  // shape.
  EXPECT_TRUE(Heard("snip") && !SproutIn("Pot3")->hasBeenCut);
  snip("Pot1", 1);  // they go on when they are let go
  EXPECT_TRUE(Picture(SproutIn("Pot1")).starts_with("bush-"));
  Wait(120);
  EXPECT_EQ(Picture(SproutIn("Pot1")), "withered");
}

// ---- Leaves and rain

TEST_F(Garden, ALeafPileIsBlownAwayAndGrowsBackWhenTheBlowerIsLetGoOrTheGameRestarts) {
  // The second pass needs a full pile, and the last check of the first pass makes sure that stage
  // 4 has been reached again.
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Keep("Blower", Position("LeafPile1") + Vector2{0, 0.3f});
    Wait(1.2f);
    EXPECT_EQ(Stage("LeafPile1"), 3);
    Wait(3);
    EXPECT_EQ(Stage("LeafPile1"), 0);
    restarts ? Restart() : LetGo();
    EXPECT_FALSE(Get<ParticleSystem>("Blower/Aim").IsEmitting());
    Wait(3.5f);
    EXPECT_EQ(Stage("LeafPile1"), 1);
    Wait(9.5f);
    EXPECT_EQ(Stage("LeafPile1"), 4);
  }
}

TEST_F(Garden, TheCloudRainsUntilTheNextTapAlsoAfterARestart) {
  EXPECT_FALSE(IsRaining());
  Tap("RainCloud");
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(IsRaining());
  EXPECT_EQ(Picture("RainCloud"), "cloud-wet");
  Tap("RainCloud");
  Wait(0.5f);
  EXPECT_FALSE(IsRaining());
}

TEST_F(Garden, ChanceDecidesOnRainOnlyInListedRoomsAndRainyWeather) {
  using Weather = TYEWeather::Weather;
  auto& sky = *TYEWeather::Instance();
  sky.rainRoom.emplace_back().RoomName = "Playground";
  sky.autoChange = true;
  // The Kitchen is not on the list, so rainy weather brings rain there even at chance 0. In the
  // listed Playground chance 0 prevents it and chance 1 brings it, but not when it snows.
  for (auto [weather, chance, room, rains] : {std::tuple{Weather::Rain, 0.f, "Kitchen", true},
                                              {Weather::Rain, 0.f, "Playground", false},
                                              {Weather::Rain, 1.f, "Playground", true},
                                              {Weather::Snow, 1.f, "Playground", false}}) {
    // Going back first makes every Go(room) a real entry, with weather and chance set before it.
    Go("Garden");
    sky.SetWeather(weather);
    sky.chance = chance;
    Go(room);
    EXPECT_EQ(IsRaining(), rains) << room << " " << chance;
  }
}

// ---- In the playground

TEST_F(Home, TheSandShovelFillsTheBucketAScoopAtATimeAndKeepsWhatDoesNotFit) {
  Go("SandShovel");
  for (auto [scoops, state, keepsSand] :
       {std::tuple{true, 1, false}, {false, 1, false}, {true, 2, false}, {true, 2, true}}) {
    // The comma ties the wait to the scooping, so both are skipped in the second pass. There the
    // empty shovel must leave the bucket at 1; in the fourth the bucket is full and the sand stays
    // on the shovel.
    if (scoops) Hold("SandShovel", "Pit/Heap", 0.3f), Wait(1);
    Hold("SandShovel", "ShovelBucket/Opening", 0.5f);
    EXPECT_EQ(Get<TYEFillAndSpawn>("ShovelBucket").state, state);
    EXPECT_EQ(Thing("SandShovel/Sprites/Sand").IsActive(), keepsSand);
    Wait(1);
    Carry("SandShovel", At(-5, 0.6f));
    Wait(1);
  }
}

// ---- In the showroom

TEST_F(Showroom, ABoxFromTheSeedBasketIsFullEachTime) {
  Go("SeedBasket");
  for (std::string pot : {"FairPot1", "FairPot2"}) {
    SCOPED_TRACE(pot);
    Carry("SeedBasket", pot + "/Soil/Hollow");
    // Longer than the pool needs, so a box that has been used is back before the pool is counted.
    Wait(40);
    EXPECT_TRUE(Thing(pot + "/Soil/Hollow").GetComponentBelow<TYESprout>());
    EXPECT_EQ(Thing("SeedBasket/Pool").transform.ChildCount(), 1);
    Restart();
  }
}

TEST_F(Showroom, DropsFillTheBowlToItsBrimAndGoOnAfterARestart) {
  auto level = [] { return Get<TYEBowlFromCave>("DripBowl").growThis->LocalScale().x; };
  Go("Dripper");
  float before = level();
  ASSERT_TRUE(WaitUntil([&] { return level() > before; }));
  EXPECT_NEAR(level(), before + 0.07f, 0.001f);
  EXPECT_TRUE(Heard("drip"));
  Restart();
  Wait(70);
  // Each drop adds 0.07 and filling stops at the first step that reaches 1. That step lies
  // somewhere from 1 to just under 1.07, hence the middle 1.035 and a tolerance of about half a
  // step.
  EXPECT_NEAR(level(), 1.035f, 0.036f);
}

}
}
