/*
 * Plays the farm's animals in the yard, the barn and the field: milking, shearing, laying,
 * hatching and the bees. Tests feed or touch an animal through drops, holds and taps, let the
 * timers run and read counters, pictures and sounds. Where a natural run would take long or be
 * left to chance, a test sets a counter or calls a spawner itself. Restarts check that partial
 * progress is either kept, as with milk and grains, or brought to a clear end.
 */
#include "locations/farm/animals.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/world_text.h"
#include "engine/machines/state_machine.h"
#include "extensions/food/food_item.h"
#include "locations/farm/bees.h"
#include "locations/farm/hens.h"
#include "tests/fixtures/farm.h"

namespace Tillory::Test {
namespace {

using namespace Custom::FarmHouse;

// ---- In the yard

class FarmYard : public Farm {
 protected:
  FarmYard() { Go("Yard"); }
  static float Milk() { return Thing("Bucket/Sprites/Milk").transform.LocalScale().y; }
};

TEST_F(FarmYard, ABucketFillsUnderTheCowInAHundredFramesAndKeepsItsMilk) {
  Keep("Bucket", "Daisy/Udder");
  // Half the time fills about half the bucket. The restart then ends the milking but keeps the
  // level, which must not rise by itself.
  Wait(1.5f);
  EXPECT_TRUE(Get<TYCFarmHouseCow>("Daisy").isPlayingMilking);
  EXPECT_NEAR(Milk(), 0.5f, 0.15f);
  Restart();
  EXPECT_FALSE(Get<TYCFarmHouseCow>("Daisy").isPlayingMilking);
  float before = Milk();
  Wait(1);
  EXPECT_EQ(Milk(), before);
  Keep("Bucket", "Daisy/Udder");
  // The bucket is still held when it is full, so the milking has to end on its own.
  Wait(3);
  EXPECT_NEAR(Milk(), 1.01f, 0.011f);
  EXPECT_FALSE(Get<TYCFarmHouseCow>("Daisy").isPlayingMilking);
}

TEST_F(FarmYard, TheCowMoosOnceInThreeSecondsAndAtOnceAfterARestart) {
  // Reading the sounds also clears them, so each call tells of what was heard since the last one.
  auto moos = [this] { return Sounds().find("moo") != std::string::npos; };
  Tap("Daisy");
  EXPECT_TRUE(moos());
  Tap("Daisy");
  EXPECT_FALSE(moos());
  Restart();
  Tap("Daisy");
  EXPECT_TRUE(moos());
  // Counted from the first moo after the restart, the pause of three seconds is over by this tap.
  Wait(3);
  Tap("Daisy");
  EXPECT_TRUE(moos());
}

TEST_F(FarmYard, TheGoatIsShornTuftByTuftAndGrowsOneForEachThatIsThrownAway) {
  // Five seconds leave the goat half shorn, and the picture must survive the restart; nine more
  // take off the rest.
  Hold("Clipper", "Billy/Fleece", 5);
  Carry("Clipper", At(0.5f, 0.5f));
  EXPECT_EQ(Picture("Billy"), "goat-2");
  // The head of the clipper has to be exactly back in its middle once nothing is being cut.
  EXPECT_EQ(Thing("Clipper/Sprites/Head").transform.LocalPosition().x, 0);
  Restart();
  EXPECT_EQ(Picture("Billy"), "goat-2");
  Hold("Clipper", "Billy/Fleece", 9);
  EXPECT_EQ(Picture("Billy"), "goat-0");
  EXPECT_EQ(Get<TYClickSpawner>("Billy/Tufts").itemsLeft, 0);
  // A tuft in the bin goes back to the spawner, which raises itemsLeft from 0 to 1 and lets the
  // goat grow one stage.
  Carry("Tuft5", "Bin");
  Wait(2);
  EXPECT_EQ(Picture("Billy"), "goat-1");
  EXPECT_EQ(Get<TYClickSpawner>("Billy/Tufts").itemsLeft, 1);
}

TEST_F(FarmYard, TheForkRakesOnlyWhileItStaysOverHay) {
  // Four seconds over the hay give two rustles. Neither 0.3 s over it nor three seconds beside it,
  // 2.5 to the right, gives one.
  for (auto [x, seconds, sounds] : {std::tuple{0.f, 4.f, 2}, {0.f, 0.3f, 0}, {2.5f, 3.f, 0}}) {
    // Empties the list, so that sounds from the last case aren't counted in this one.
    Sounds();
    Hold("PitchFork", Position("Hay") + Vector2{x, 1}, seconds);
    Wait(2);
    int count = 0;
    std::istringstream heard(Sounds());
    for (std::string name; heard >> name;) count += name == "rustle";
    EXPECT_EQ(count, sounds) << x << " " << seconds;
  }
}

TEST_F(FarmYard, ThePigPullsOneFaceAfterTheOther) {
  for (auto face : {"pig-tongue", "pig-laughs"}) {
    Tap("Pig");
    Wait(0.5f);
    EXPECT_EQ(Picture("Pig/Face"), face);
  }
  Tap("Pig");
  Restart();
  Tap("Pig");
  EXPECT_EQ(Picture("Pig/Face"), "pig-calm");
}

TEST_F(Farm, TheRoosterCrowsAndIsAtRestAgainAlsoAfterARestart) {
  Go("Rooster");
  Tap("Rusty");
  // The crowing is caught midway. After the restart the picture must be the resting one at once,
  // though the crow never finished.
  Wait(0.4f);
  EXPECT_EQ(Picture("Rusty"), "rooster-3");
  Restart();
  EXPECT_EQ(Picture("Rusty"), "rooster-1");
  Tap("Rusty");
  Wait(1.7f);
  EXPECT_EQ(Picture("Rusty"), "rooster-1");
  EXPECT_TRUE(CanTouch("Rusty"));
}

// ---- In the barn

class FarmBarn : public Farm {
 protected:
  FarmBarn() { Go("Barn"); }
  // Holding the sack for 1.5 s gives the hen one grain, and the half second after it lets her eat.
  // A hold of 0.3 s is too short for a grain to count.
  void Feed(const std::string& hen, float seconds = 1.5f) {
    Hold("GrainSack", hen + "/Beak", seconds);
    Wait(0.5f);
  }
  static int Eggs() { return Count("Egg"); }
  static int Chicks() { return Count("Chick"); }
  static int Count(std::string_view name) {
    int count = 0;
    for (auto& toy : Scene::Current().FindAll<TYDraggableObject>())
      count += toy->object.name.starts_with(name) && IsIn(toy, "Barn");
    return count;
  }
  static std::string Time() { return Get<WorldText>("Incubator/Time").text; }
  // As if a hen had laid it.
  void LayInto(const std::string& place, const std::string& hen) {
    auto& eggs = Get<TYClickSpawner>(hen + "/Eggs");
    eggs.GenerateNewItem();
    Get<TYSocket>("Incubator/" + place).Receive(eggs.SpawnedDraggable());
  }
};

TEST_F(FarmBarn, ThreeGrainsAreAnEggAlsoWithARestartBetweenThem) {
  Feed("White");
  Feed("White");
  EXPECT_EQ(Eggs(), 0);
  Restart();
  Feed("White");
  EXPECT_EQ(Eggs(), 1);
  Feed("White", 0.3f);  // snatched away
  // Zero shows both that the laid egg used up the three grains and that the snatched one added
  // nothing.
  EXPECT_EQ(Get<TYCFarmHouseHen>("White").count, 0);
}

TEST_F(FarmBarn, WhatIsTakenAwayFromAHenAndEatenElsewhereDoesNotCount) {
  for (auto grain : {"Grain1", "Grain2"}) {
    // The long delay keeps the grain uneaten at the beak until the sack is taken away.
    Get<Extensions::TYEFoodItem>(grain).consumeDelay = 9;
    Keep("GrainSack", "White/Beak");
  }
  LetGo();
  // Both grains are eaten by force after they have left the hen, which must no longer be listening
  // to them.
  Get<Extensions::TYEFoodItem>("Grain1").ConsumeFood(true);
  Get<Extensions::TYEFoodItem>("Grain2").ConsumeFood(true);
  EXPECT_EQ(Get<TYCFarmHouseHen>("White").count, 0);
}

TEST_F(FarmBarn, TheIncubatorTakesOnlyEggsAndHatchesEachAfterTwentyOneSeconds) {
  Tap("Green");
  Wait(2);
  // The green button has no effect while the incubator holds no egg.
  EXPECT_FALSE(Get<TYCFarmHouseIncubator>("Incubator").isOn);
  LayInto("Place1", "White");
  LayInto("Place3", "Brown");
  Carry("GrainSack", "Incubator/Place2");
  EXPECT_FALSE(Get<TYSocket>("Incubator/Place2").FirstToy());
  Tap("Green");
  // The checks follow the countdown: 00:20 after 1 s, 00:01 after 20 s without a chick, and 00:00
  // with both chicks after 21 s.
  Wait(1);
  EXPECT_EQ(Time(), "00:20");
  EXPECT_FALSE(CanTouch(Get<TYSocket>("Incubator/Place1").FirstToy()));
  Wait(19);
  EXPECT_EQ(Time(), "00:01");
  EXPECT_EQ(Chicks(), 0);
  Wait(1);
  EXPECT_EQ(Time(), "00:00");
  EXPECT_EQ(Chicks(), 2);
  EXPECT_EQ(Eggs(), 0);
  Wait(1);
  EXPECT_FALSE(Get<StateMachine>("Incubator/Lid").GetBool("isDown"));
  Pause();
  EXPECT_EQ(Chicks(), 0) << "a save sends them home";
}

TEST_F(FarmBarn, AHenThatLaysOnTakesNoEggOutOfTheIncubator) {
  for (auto* place : {"Place1", "Place2", "Place3"}) LayInto(place, "White");
  Tap("Green");
  // The hen's spawner is made to give three more eggs while three of its own are incubating. If it
  // reused those, fewer than three chicks would hatch.
  for (int more = 0; more < 3; ++more) Get<TYClickSpawner>("White/Eggs").GenerateNewItemOffsetedAndDrop(0, 0);
  Wait(21);
  EXPECT_EQ(Chicks(), 3);
}

TEST_F(FarmBarn, TheRedButtonAndARestartLeaveTheEggsFree) {
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    // The second round uses the egg that the first one left in its place, so it is laid in just
    // once.
    if (!restarts) LayInto("Place2", "White");
    Tap("Green");
    Wait(3);
    restarts ? Restart() : Tap("Red");
    Wait(1);
    EXPECT_EQ(Time(), "00:00");
    EXPECT_FALSE(Get<StateMachine>("Incubator/Lid").GetBool("isDown"));
    EXPECT_TRUE(CanTouch(Get<TYSocket>("Incubator/Place2").FirstToy()));
    // That makes 24 s since the green button, more than the 21 a hatching takes, so a countdown
    // that secretly ran on would show.
    Wait(20);
    EXPECT_EQ(Chicks(), 0);
  }
}

// ---- In the field

class FarmField : public Farm {
 protected:
  FarmField() { Go("Hive"); }
  static constexpr const char* bushes[] = {"AppleBush1", "OrangeBush1", "RaspberryBush1",
                                           "AppleBush2", "OrangeBush2", "RaspberryBush2"};
  static Ref<TYDraggableObject> FruitOf(const std::string& bush) { return Get<TYSocket>(bush + "/Twig").FirstToy(); }
  static bool IsInBloom(const std::string& bush) { return Get<TYCFlowerForBees>(bush).IsInBloom(); }
  static int Honey() { return Get<StateMachine>("HoneyTap").GetInt("counter"); }
  static std::string Jar() { return Picture("Jar1"); }
};

TEST_F(FarmField, BeesMakeABushBearAndBringHoneyHomeOnce) {
  int before = Honey();
  Tap("Hive/Bees");
  Wait(1);
  // A second tap while the bees are out must not bring a second portion of honey.
  Tap("Hive/Bees");
  Wait(14);
  // Five of the six bushes still bloom, so exactly one has been visited.
  EXPECT_EQ(std::ranges::count_if(bushes, IsInBloom), 5);
  EXPECT_EQ(Honey(), before + 1);
  EXPECT_FALSE(Get<TYCBees>("Hive/Bees").isOnCooldown);
  auto bush = *std::ranges::find_if(bushes, [](auto* each) { return !IsInBloom(each); });
  ASSERT_TRUE(FruitOf(bush));
  // A touch alone must not pick the fruit; only carrying it away lets the bush bloom again.
  Tap(FruitOf(bush));  // only touched
  Wait(3);
  ASSERT_TRUE(FruitOf(bush) && !IsInBloom(bush));
  Carry(FruitOf(bush), At(8, 0.6f));
  Wait(4);
  EXPECT_TRUE(IsInBloom(bush));
  EXPECT_FALSE(Get<TYCFlowerForBees>(bush).hasBeenPollened);
}

TEST_F(FarmField, ABushThatIsSavedAtAnyMomentBearsOrIsInBloom) {
  for (float seconds : {0.2f, 0.8f, 1.5f}) {
    SCOPED_TRACE(seconds);
    Get<TYCFlowerForBees>("AppleBush1").StartPollenning();
    Wait(seconds);
    Restart();
    // A save at 0.2 s falls back to the blossom, while those at 0.8 and 1.5 s come back with a
    // fruit, full-sized even if it was still growing.
    bool bears = seconds > 0.5f;
    EXPECT_EQ(static_cast<bool>(FruitOf("AppleBush1")), bears);
    EXPECT_EQ(IsInBloom("AppleBush1"), !bears);
    if (!bears) continue;
    EXPECT_NEAR(FruitOf("AppleBush1")->Scale().x, 1, 0.01f);
    // Picking the fruit and restarting puts the bush in bloom again for the next round.
    Carry(FruitOf("AppleBush1"), At(8, 0.6f));
    Restart();
    EXPECT_TRUE(IsInBloom("AppleBush1"));
  }
}

TEST_F(FarmField, HoneyFlowsUntilTheJarIsFullOrThePotEmptyAlsoAfterARestart) {
  Tap("HoneyTap/Handle");
  Wait(1);
  EXPECT_EQ(Jar(), "honey-jar-2");
  EXPECT_EQ(Honey(), 0);
  // The jar stands at 2 and is full at 4, so it can take two of these six portions and four
  // remain. The restart comes right after the tap, and the pouring must still be completed.
  Get<StateMachine>("HoneyTap").SetInt("counter", 6);
  Tap("HoneyTap/Handle");
  Restart();
  Wait(0.5f);
  EXPECT_EQ(Jar(), "honey-jar-4");
  EXPECT_EQ(Honey(), 4);
  EXPECT_TRUE(CanTouch("Jar1"));
  Carry("Jar1", "Bin");
  // A jar thrown away comes back empty after about half a minute.
  Wait(32);
  EXPECT_EQ(Jar(), "honey-jar-0");
}

}
}
