/*
 * Plays the farm's beds, where the tractor pulls a plow, a water barrel or a seeder over holes and
 * plots. A place has to be dug before it is sown, and sown before water makes it bear. Bags serve
 * the holes and boxes the plots, either dropped there directly or put into a seeder that the
 * tractor then draws along. The tests follow this chain, shorten it by calling Plow themselves
 * where digging isn't the point, and interrupt it with restarts. Used or replaced bags and boxes
 * must find their way back to the shelf.
 */
#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "engine/effects/particle_system.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/food/food_item.h"
#include "extensions/pets/garden/seed_bag.h"
#include "extensions/pets/garden/seed_hole.h"
#include "extensions/pets/garden/seeds.h"
#include "extensions/pets/garden/sprout.h"
#include "locations/farm/field.h"
#include "locations/farm/seeders.h"
#include "locations/farm/tractor.h"
#include "tests/fixtures/farm.h"

namespace Tillory::Test {

using namespace Custom::FarmHouse;
using namespace Extensions;

class FarmBeds : public Farm {
 protected:
  FarmBeds() { Go("Field"); }

  static TYESeedHole& Hole(const std::string& hole) { return Get<TYESeedHole>(hole); }
  // Empty while nothing grows in the plot, which the tests use as their check for a sown one.
  static Ref<TYESprout> SproutIn(const std::string& plot) {
    return Thing(plot + "/Soil/Plot").GetComponentBelow<TYESprout>();
  }
  static std::vector<Ref<TYDraggableObject>> CropsShownIn(const std::string& plant) {
    return Thing(plant).GetComponentsBelow<TYDraggableObject>();
  }
  // A bag in use stays active but is parked far below the scene, whereas a box in use is switched
  // off.
  static bool IsAway(const Which& bag) { return Position(bag).y < -50; }
  // Where the tractor is when the tool behind it works there.
  static Vector2 Pulling(const Which& place, float behind = 2.5f) { return Position(place) + Vector2{behind, -0.2f}; }

  void Hitch(const char* tool) {
    Carry(tool, "Tractor/Hitch");
    // A failed assertion in a helper leaves just the helper; the test itself goes on after it.
    ASSERT_TRUE(IsIn(tool, "Tractor"));
  }
  void Dig(int holes) {
    for (int i = 1; i <= holes; ++i) Hole(HoleName(i)).Plow();
  }
  // Numbers the holes through all beds, four to each: 1 is Bed1/Holes/Hole1, 5 is Bed2/Holes/Hole1
  // and 8 is Bed2/Holes/Hole4.
  static std::string HoleName(int i) { return Text("Bed", (i + 3) / 4, "/Holes/Hole", (i - 1) % 4 + 1); }
};

// ---- The tractor

TEST_F(FarmBeds, ThePlowTurnsAHoleOverOnceInAPress) {
  Hitch("Plow");
  // Each press lasts two seconds and must flip the hole just once, so the results alternate. A
  // plow that flipped it again within the same press would break the pattern.
  for (bool isDug : {true, false, true}) {
    Hold("Tractor", Pulling("Bed1/Holes/Hole2"), 2);
    EXPECT_EQ(Hole("Bed1/Holes/Hole2").isPlowed, isDug);
  }
  for (auto* neighbour : {"Bed1/Holes/Hole1", "Bed1/Holes/Hole3"}) EXPECT_FALSE(Hole(neighbour).isPlowed) << neighbour;

  Restart();
  ASSERT_TRUE(IsIn("Plow", "Tractor"));
  Hold("Tractor", Pulling("Bed2/Holes/Hole1"), 1);
  EXPECT_TRUE(Hole("Bed2/Holes/Hole1").isPlowed);
  Carry("Plow", At(-19, 0.6f));
  // With the plow taken off, passing over the hole must leave it dug; a plow that still worked
  // would fill it in.
  Hold("Tractor", Pulling("Bed2/Holes/Hole1"), 1);
  EXPECT_TRUE(Hole("Bed2/Holes/Hole1").isPlowed) << "nothing hangs behind it";
}

TEST_F(FarmBeds, ThePlowCountsEachVisitToAHoleAnew) {
  Hitch("Plow");
  auto& tractor = Get<TYCFarmHouseTractor>("Tractor");
  auto& toy = Get<TYDraggableObject>("Tractor");
  auto& hole = Hole("Bed1/Holes/Hole1");
  auto& soil = *hole.GetComponent<TYSocket>();
  tractor.plowOnSocketDelay = 0.3f;
  // The socket events are sent by hand, 25 holds spread over five visits. Time that carried over
  // from one visit to the next would add up towards the delay of 0.3 s and turn the hole.
  for (int visit = 0; visit < 5; ++visit) {
    toy.OnOverSocketEnter(toy, soil);
    for (int frame = 0; frame < 5; ++frame) toy.OnOverSocketHold(toy, soil);
    toy.OnOverSocketExit(toy, soil);
  }
  EXPECT_FALSE(hole.isPlowed);
}

TEST_F(FarmBeds, ANewToolPushesTheOldOneOut) {
  Hitch("Plow");
  Hitch("water_spray");
  EXPECT_FALSE(IsIn("Plow", "Tractor"));
  EXPECT_TRUE(CanTouch("Plow"));
}

TEST_F(FarmBeds, TheBarrelWatersWhatItIsHeldOverUntilItIsTakenOff) {
  Dig(1);
  Carry("CornBag", "Bed1/Holes/Hole1");
  Wait(3);
  Hitch("water_spray");
  auto isWet = [] { return Get<ParticleSystem>("Tractor/Water").IsEmitting(); };
  Keep("Tractor", Pulling("Bed1/Holes/Hole1", 3.05f));
  Wait(0.5f);
  EXPECT_TRUE(isWet());
  // The tractor is still held over the hole when the barrel goes, and the water has to stop at
  // once, without waiting for the tractor to move.
  Carry("water_spray", At(-12, 0.6f));  // by a second finger
  EXPECT_FALSE(isWet());
  LetGo();

  Hitch("water_spray");
  Hold("Tractor", Pulling("Bed1/Holes/Hole1", 3.05f), 3);
  EXPECT_TRUE(Hole("Bed1/Holes/Hole1").isGrown);
  EXPECT_FALSE(isWet());

  // The tap digs the plot; the box wouldn't be able to sow it otherwise.
  Tap("Plot1/Soil/Plot/Spot");
  Carry("TomatoBox", "Plot1/Soil/Plot");
  Wait(3);
  Hold("Tractor", Pulling("Plot1/Soil", 3.05f), 4);
  EXPECT_TRUE(SproutIn("Plot1")->allGrown);
}

// ---- Sowing from bags

TEST_F(FarmBeds, ABagLastsForTenHolesAndThenStandsOnItsShelfAgain) {
  Vector2 home = Position("CornBag");
  Hitch("BagSeeder");
  Carry("CornBag", "BagSeeder/Mouth");
  Wait(3);
  auto& seeder = Get<Custom::TYCNewSeeder>("BagSeeder");
  EXPECT_TRUE(IsAway("CornBag"));
  EXPECT_EQ(seeder.numberOfSeeds, 10);
  EXPECT_EQ(Picture("BagSeeder/Bag"), "bag-honey");

  // Passing an undug hole must cost no seed. The count confirms it later: 10 less the eight sown
  // holes leaves 2.
  Carry("Tractor", Pulling(HoleName(1)));
  Wait(1);
  EXPECT_FALSE(Hole(HoleName(1)).hasPlant) << "it isn't dug";
  Dig(8);
  for (int i = 1; i <= 8; ++i) Carry("Tractor", Pulling(HoleName(i)));
  Wait(1);
  for (int i = 1; i <= 8; ++i) EXPECT_TRUE(Hole(HoleName(i)).hasPlant) << i;
  EXPECT_EQ(seeder.numberOfSeeds, 2);

  Restart();
  EXPECT_TRUE(IsAway("CornBag"));
  // The last two seeds are used after the restart. UnPlow and Plow clear the two holes first,
  // because a hole with a plant in it can't be sown again.
  for (int i : {1, 2}) {
    Hole(HoleName(i)).UnPlow();
    Hole(HoleName(i)).Plow();
    Carry("Tractor", Pulling(HoleName(i)));
    Wait(1);
    EXPECT_TRUE(Hole(HoleName(i)).hasPlant) << i;
  }
  // With no seeds left the seeder shows no bag, and the real one travels back to its shelf.
  EXPECT_EQ(Picture("BagSeeder/Bag"), "");
  ASSERT_TRUE(WaitUntil([] { return CanTouch("CornBag"); }, 40));
  EXPECT_LT(Distance(Position("CornBag"), home), 0.2f);
}

TEST_F(FarmBeds, WhatTheSeederSowsIsLikeTheCropsOfItsBag) {
  Hitch("BagSeeder");
  struct Case {
    const char *bag, *picture, *word;
    bool isFood;
  };
  // The picture, the word and whether it can be eaten must all come from the bag. The sunflower
  // has an empty word, and neither it nor the wheat is food.
  for (auto [bag, picture, word, isFood] : {Case{"PotatoBag", "potato-1", "potato", true},
                                            {"SunflowerBag", "sunflower", "", false},
                                            {"WheatBag", "wheat", "wheat", false},
                                            {"CucumberBag", "cucumber-1", "cucumber", true}}) {
    SCOPED_TRACE(bag);
    Carry(bag, "BagSeeder/Mouth");
    Wait(3);
    ASSERT_TRUE(IsAway(bag));
    std::string hole = HoleName(2);
    // The same hole is used for each bag, so the crops of the one before have to be cleared away.
    Hole(hole).UnPlow();
    Hole(hole).Plow();
    Carry("Tractor", Pulling(hole));
    Wait(1);
    Carry("Tractor", At(-8, 0.6f));
    Tap("Bed1/Sprinkler");
    Wait(5.5f);
    ASSERT_EQ(CropsShownIn(hole).size(), 3);
    auto crop = CropsShownIn(hole).front();
    EXPECT_EQ(Picture(crop), picture);
    EXPECT_EQ(crop->GetComponent<TYEDataHolder>()->strings, word);
    EXPECT_EQ(crop->GetComponent<TYEFoodItem>()->IsEnabled(), isFood);
    EXPECT_TRUE(CanTouch(crop));
    if (!isFood) continue;
    // A crop that is food is held to a mouth, and the bite changes its picture.
    Hold(crop, "CH_FarmTractorGirl", 1.5f);
    EXPECT_NE(Picture(crop), picture);
  }
}

TEST_F(FarmBeds, ABagThatIsReplacedOrTakenOutIsNeverLost) {
  for (bool restarts : {false, true}) {
    Carry("CornBag", "BagSeeder/Mouth");
    // The bag is caught between the hand and its parking place. In the second round the restart
    // comes at this very moment and must still bring it in.
    Wait(0.8f);  // on its way in
    if (restarts) Restart();
    Wait(3);
    EXPECT_TRUE(IsAway("CornBag"));
    Carry("PotatoBag", "BagSeeder/Mouth");
    Wait(3);
    EXPECT_TRUE(IsAway("PotatoBag"));
    ASSERT_TRUE(WaitUntil([] { return CanTouch("CornBag"); }, 40));
    // The corn bag has returned and is in the hand while another bag is exchanged. Sending
    // replaced bags home must leave this one alone.
    Keep("CornBag", At(-1, 3));
    Carry("WheatBag", "BagSeeder/Mouth");
    Wait(3);
    EXPECT_LT(Distance(Position("CornBag"), At(-1, 3)), 1) << "it was torn out of the hand";
    LetGo();
    Carry("PoppyBag", "BagSeeder/Mouth");
    ASSERT_TRUE(WaitUntil([] { return CanTouch("PotatoBag") && CanTouch("WheatBag"); }, 40));
  }
}

TEST_F(FarmBeds, TheSeederSowsNothingWhileAllItsCropsAreOut) {
  Dig(1);
  Hitch("BagSeeder");
  Carry("CornBag", "BagSeeder/Mouth");
  Wait(3);
  auto& seeder = Get<Custom::TYCNewSeeder>("BagSeeder");
  auto& crops = *seeder.flowersSpawner;
  // The extra crops are spawned into the shed, away from the holes. Two stay in the pool, fewer
  // than the three a plant bears.
  crops.spawnTarget = Thing("Shed").transform;
  while (crops.poolTransform->ChildCount() > 2) ASSERT_TRUE(crops.GenerateNewItem());
  auto last = crops.SpawnedDraggable();
  Carry("Tractor", Pulling(HoleName(1)));
  Wait(1);
  EXPECT_FALSE(Hole(HoleName(1)).hasPlant) << "nothing could be picked from it";
  EXPECT_EQ(seeder.numberOfSeeds, 10);

  // One crop returns to the pool, which makes three and is just enough for a plant.
  last->DestroyMe();
  // The tractor leaves and comes back, so that the seeder meets the hole anew.
  Carry("Tractor", At(-8, 0.6f));
  Carry("Tractor", Pulling(HoleName(1)));
  Wait(1);
  EXPECT_TRUE(Hole(HoleName(1)).hasPlant);
}

TEST_F(FarmBeds, WhatIsBeingSownAsTheGameIsLeftIsSown) {
  Dig(1);
  Hitch("BagSeeder");
  Carry("CornBag", "BagSeeder/Mouth");
  Wait(3);
  Carry("Tractor", Pulling(HoleName(1)));
  // Right after the tractor has arrived, so the sowing is still going on; the hole must have its
  // plant without a further wait.
  Restart();
  EXPECT_TRUE(Hole(HoleName(1)).hasPlant);
  Tap("Bed1/Sprinkler");
  Wait(5.5f);
  EXPECT_EQ(CropsShownIn(HoleName(1)).size(), 3);
}

// ---- Sowing from boxes

TEST_F(FarmBeds, ABoxSowsTheFourPlotsThatAreDug) {
  Vector2 home = Position("TomatoBox");
  Hitch("BoxSeeder");
  Carry("TomatoBox", "BoxSeeder/Mouth");
  Wait(3);
  EXPECT_FALSE(Thing("TomatoBox").IsActive());
  // The fourth plot stays undug on purpose: the seeder must pass it without sowing and keep one of
  // the box's four portions for it.
  for (auto* plot : {"Plot1", "Plot2", "Plot3"}) Tap(std::string(plot) + "/Soil/Plot/Spot");
  for (auto* plot : {"Plot1", "Plot2", "Plot3", "Plot4"}) {
    Carry("Tractor", Pulling(plot) + Vector2{0, 0.6f});
    // The comparison goes through std::string so that the text is compared and not the addresses
    // of two literals.
    EXPECT_EQ(static_cast<bool>(SproutIn(plot)), plot != std::string("Plot4"));
  }
  Restart();
  EXPECT_EQ(Get<TYCSeeder>("BoxSeeder").numberOfSeeds, 1);
  Carry("Tractor", At(-8, 0.6f));
  Tap("Plot4/Soil/Plot/Spot");
  Carry("Tractor", Pulling("Plot4") + Vector2{0, 0.6f});
  EXPECT_TRUE(SproutIn("Plot4"));
  Carry("Tractor", At(-14, 0.6f));
  ASSERT_TRUE(WaitUntil([] { return CanTouch("TomatoBox"); }, 40));
  EXPECT_LT(Distance(Position("TomatoBox"), home), 0.2f);
  // Back on the shelf the box must have its full size again, whatever happened to it on the way
  // into the seeder.
  EXPECT_NEAR(Thing("TomatoBox").transform.LocalScale().x, 1, 0.01f);

  Hold("Can", Position("Plot1/Soil") + Vector2{0.92f, 1}, 5);
  EXPECT_EQ(CropsShownIn("Plot1").size(), 3);
}

TEST_F(FarmBeds, ABoxThatIsReplacedStandsOnItsShelfAgain) {
  Carry("TomatoBox", "BoxSeeder/Mouth");
  // The first box is replaced before it has arrived. It must still come home, and at full size.
  Wait(0.3f);  // on its way in
  Carry("PepperBox", "BoxSeeder/Mouth");
  Wait(3);
  EXPECT_FALSE(Thing("PepperBox").IsActive());
  ASSERT_TRUE(WaitUntil([] { return CanTouch("TomatoBox"); }, 40));
  EXPECT_NEAR(Thing("TomatoBox").transform.LocalScale().x, 1, 0.01f);
  // The pepper box is inside at this restart, and the seeder must still know it in order to send
  // it home when the next one comes.
  Restart();
  Carry("StrawberryBox", "BoxSeeder/Mouth");
  Wait(3);
  EXPECT_FALSE(Thing("StrawberryBox").IsActive());
  EXPECT_TRUE(WaitUntil([] { return CanTouch("PepperBox"); }, 40));
}

TEST_F(FarmBeds, APlotStaysOpenWhileABoxSowsIt) {
  Tap("Plot2/Soil/Plot/Spot");
  Carry("PepperBox", "Plot2/Soil/Plot");
  // The tap comes while the box is still sowing. It would normally fill the plot in, which would
  // leave the seeds without a place.
  Tap("Plot2/Soil/Plot/Spot");
  Wait(3);
  EXPECT_TRUE(SproutIn("Plot2"));
  EXPECT_TRUE(Get<TYCFarmHouseSeedArea>("Plot2").isPlowed);
}

TEST_F(FarmBeds, APlotIsFilledInUnlessSomethingLivesThere) {
  auto& plot = Get<TYCFarmHouseSeedArea>("Plot2");
  // With nothing in the plot, each tap turns it over: dug, filled in and dug again, ready for the
  // box.
  for (bool isDug : {true, false, true}) {
    Tap("Plot2/Soil/Plot/Spot");
    EXPECT_EQ(plot.isPlowed, isDug);
  }
  Carry("PepperBox", "Plot2/Soil/Plot");
  Wait(3);
  ASSERT_TRUE(SproutIn("Plot2"));
  // The handler is called directly, so the press reaches the plot whatever lies over it. It must
  // be ignored as long as a sprout lives there.
  plot.clickable->OnPointerDown(*plot.clickable, {});
  EXPECT_TRUE(plot.isPlowed);
  SproutIn("Plot2")->Dying();
  plot.clickable->OnPointerDown(*plot.clickable, {});
  // The dying sprout is gone a frame later, and the same press now fills the plot in.
  WaitFrames(1);
  EXPECT_FALSE(plot.isPlowed);
  EXPECT_FALSE(SproutIn("Plot2"));
}

// ---- The sprinkler

TEST_F(FarmBeds, TheSprinklerRunsForFiveSecondsAndASecondTapStopsIt) {
  auto isOn = [] { return Get<TYCFarmHouseWaterSpray>("Bed1/Sprinkler").isOn; };
  Dig(1);
  Carry("WheatBag", HoleName(1));
  Wait(3);
  // If each start connected the sprinkler to the hole once more, the water would count several
  // times and the plant would be grown too soon, already at the check after two seconds.
  for (int i = 0; i < 3; ++i) Restart();  // it reaches each hole once all the same
  Tap("Bed1/Sprinkler");
  Wait(2);
  EXPECT_TRUE(isOn());
  EXPECT_FALSE(Hole(HoleName(1)).isGrown);
  Tap("Bed1/Sprinkler");
  EXPECT_FALSE(isOn());
  EXPECT_FALSE(Get<ParticleSystem>("Bed1/Sprinkler/Left").IsEmitting());
  // A new run lasts its full five seconds whatever the stopped one had used up: still on after 4.5
  // s and off after 5.5 s, with the plant grown.
  Tap("Bed1/Sprinkler");
  Wait(4.5f);
  EXPECT_TRUE(isOn());
  Wait(1);
  EXPECT_FALSE(isOn());
  EXPECT_TRUE(Hole(HoleName(1)).isGrown);
}

}
