/*
 * Plays the chores of the flat: baking, frying, washing dishes and clothes, feeding a pet and
 * blowing bubbles. An appliance is loaded, shut and started by the same touches a player would
 * use, and then checked for its light, its sound, its locked door and the state of what lies in
 * it. The recurring question is what becomes of a job that is cut short, by an opened door, a
 * removed load, a restart or a switched-off object. Doors and lids keep their state from one step
 * to the next, so the order of the taps matters. The last two tests try single tap effects in a
 * showroom.
 */
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/food/food_item.h"
#include "extensions/stacking/stackable.h"
#include "locations/apartment/kitchen_appliances.h"
#include "locations/apartment/tap_effects.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class FlatChores : public PlayedApp {
 protected:
  FlatChores() : PlayedApp("apartment") {}

  // Reads the food's own flag, so a check doesn't depend on which picture the food has when it is
  // done.
  static bool IsCooked(const Which& food) { return Get<Extensions::TYEFoodItem>(food).isCooked; }
};

TEST_F(FlatChores, TheOvenBakesBehindItsLockedDoorWithOneTimer) {
  Go("Kitchen");
  Carry("Pizza", "OvenShelf");
  // The door starts open, so three taps shut it, open it and shut it again. Baking must be timed
  // from the last shutting, and the timer of the first must be dropped.
  for (int taps = 0; taps < 3; ++taps) Tap("OvenDoor");
  Wait(1);
  EXPECT_TRUE(Shows("Oven/Glow"));
  EXPECT_TRUE(IsSounding("Oven"));
  EXPECT_EQ(Picture("Oven/Timer"), "timer-1");
  EXPECT_FALSE(CanTouch("OvenDoor"));
  Pause();
  // With the second before the pause this makes 3.9 seconds of baking, which must still be too
  // little; the 0.4 below take it past the end. The time spent paused must not count.
  Wait(2.9f);
  EXPECT_EQ(Picture("Oven/Timer"), "timer-2");
  EXPECT_FALSE(IsCooked("Pizza")) << "the first timer would have rung";
  Wait(0.4f);
  EXPECT_EQ(Picture("Pizza"), "pizza-1");
  EXPECT_FALSE(Shows("Oven/Glow"));
  EXPECT_FALSE(IsSounding("Oven"));
  // Opening and shutting the door on food that is already cooked must not start the oven again.
  Tap("OvenDoor");
  Tap("OvenDoor");
  EXPECT_FALSE(Shows("Oven/Glow")) << "it is done";
}

TEST_F(FlatChores, TheOvenLetsGoOfFoodThatLeavesAndIsIdleAfterARestart) {
  Go("Kitchen");
  Carry("Pie", "OvenShelf");
  Tap("OvenDoor");
  // Empties the shelf behind the shut door, as no player could. The oven has to notice that its
  // food is gone and go out.
  Get<TYSocket>("OvenShelf").DiscardAll();
  Wait(1);
  EXPECT_FALSE(Shows("Oven/Glow"));
  Carry("Pie", Position("OvenShelf"));
  EXPECT_FALSE(IsIn("Pie", "OvenShelf")) << "its door is shut";
  Tap("OvenDoor");
  // Long enough for the abandoned baking to have finished, had its timer gone on.
  Wait(4);
  EXPECT_FALSE(IsCooked("Pie"));

  Carry("Pie", "OvenShelf");
  Tap("OvenDoor");
  Wait(1);
  // The restart comes one second into the baking. The job is given up and not resumed, and the pie
  // must not stay locked in.
  Restart();
  Wait(5);
  EXPECT_FALSE(Shows("Oven/Glow"));
  EXPECT_FALSE(IsCooked("Pie"));
  Tap("OvenDoor");
  Carry("Pie", At(-9, 0.6f));
  EXPECT_FALSE(IsIn("Pie", "Oven"));
}

TEST_F(FlatChores, TheOvenLocksOnlyWhatItBakes) {
  Go("Kitchen");
  Carry("Pizza", "OvenShelf");
  for (int taps = 0; taps < 2; ++taps) Tap("OvenDoor");  // shut, and at once open again
  Wait(1);
  EXPECT_FALSE(Shows("Oven/Glow"));
  EXPECT_TRUE(CanTouch("Pizza"));
  Tap("OvenDoor");
  Wait(1);
  EXPECT_TRUE(Shows("Oven/Glow"));
  for (auto part : {"Pizza", "OvenDoor"}) EXPECT_FALSE(CanTouch(part)) << part;
  // Switching the oven off and on breaks off the baking. The light, the sound and the locks on the
  // food and the door all have to be undone, or the pizza could not be taken out again.
  Thing("Oven").SetActive(false);
  Thing("Oven").SetActive(true);
  Wait(5);
  EXPECT_FALSE(Shows("Oven/Glow") || IsSounding("Oven") || IsCooked("Pizza"));
  Tap("OvenDoor");
  Carry("Pizza", At(-8, 0.6f));
  EXPECT_FALSE(IsIn("Pizza", "Oven"));
}

TEST_F(FlatChores, OnlyAMouldOfThatNameBakesAndIsDoughAgainAfterATap) {
  Go("Kitchen");
  // Only the name is changed, so the refusal below shows that the oven goes by the name when it
  // accepts a mould.
  Thing("Cocoa-mold").name = "Mold";
  Carry("Mold", "OvenShelf");
  EXPECT_FALSE(IsIn("Mold", "OvenShelf"));
  Wait(1);
  Carry("Berry-mold", "OvenShelf");
  Tap("OvenDoor");
  Wait(4.5f);
  Restart();
  EXPECT_EQ(Picture("Berry-mold"), "berry-cake");
  Tap("OvenDoor");
  // Taking the cake out must leave it baked; it takes a tap to turn it back into dough.
  Carry("Berry-mold", At(-8, 0.6f));
  Wait(1);
  EXPECT_EQ(Picture("Berry-mold"), "berry-cake");
  Tap("Berry-mold");
  Wait(0.5f);
  EXPECT_EQ(Picture("Berry-mold"), "berry-dough");
}

TEST_F(FlatChores, TheOvenKnowsItsDoorAlsoAfterTwoPressesAtOnce) {
  Go("Kitchen");
  for (bool opens : {false, true}) {
    // Both presses arrive with no time between them and must count as one. The door starts open,
    // so the first round shuts it and the second opens it, and the oven's flag has to agree with
    // the picture each time.
    for (int fingers = 0; fingers < 2; ++fingers) Get<TYClickableObject>("OvenDoor").SimulatePointerDown({});
    Wait(0.5f);
    EXPECT_EQ(Shows("OvenDoor/Open"), opens);
    EXPECT_EQ(Get<Custom::Apartment::TYCApartmentOven>("Oven").isOpen, opens);
  }
}

TEST_F(FlatChores, TheFlameDecidesWhatAPanOnTheHobCooks) {
  Go("Kitchen");
  Tap("LeftHob");
  for (std::string food : {"Egg", "Sausage", "Fish", "Toast", "Pancake", "Loaf"}) {
    SCOPED_TRACE(food);
    // The flame must outlast the restart: the foods from the fish onwards are cooked without
    // another tap on the hob.
    if (food == "Fish") Restart();
    std::string raw = Picture(food);
    Carry(food, "LeftPan");
    EXPECT_TRUE(IsCooked(food));
    EXPECT_NE(Picture(food), raw);
    Carry(food, At(-3, 0.6f));
  }
  Tap("LeftHob");
  Carry("Pie", "LeftPan");
  EXPECT_FALSE(IsCooked("Pie")) << "one tap has put it out";
  // The pie already lies in the pan, so lighting the flame must cook what is there and not just
  // what is put in later.
  Tap("LeftHob");
  EXPECT_TRUE(IsCooked("Pie"));

  Tap("RightHob");
  // The hob burns on without its pan. Away from the flame the pizza stays raw, and it is cooked
  // once the pan is back on the ring.
  Carry("RightPan", At(-6, 0.6f));
  Wait(1);
  Carry("Pizza", "RightPan");
  ASSERT_TRUE(IsIn("Pizza", "RightPan"));
  EXPECT_FALSE(IsCooked("Pizza"));
  Carry("RightPan", "RightHob/Ring");
  EXPECT_TRUE(IsCooked("Pizza"));
}

TEST_F(FlatChores, TheDishwasherRacksSingleDishes) {
  Go("Kitchen");
  // Renaming the bowl makes the racks refuse it, while the bowl that keeps its name is taken.
  Thing("Apricot-bowl").name = "Bowl9";
  Carry("Banana", "Plate4");
  ASSERT_TRUE(IsIn("Banana", "Plate4"));
  // Plate1 is turned away because it carries a second plate: its stack still has two members
  // afterwards. Plate4 stands alone and goes in, but loses the banana that lay on it.
  for (auto [dish, goesIn] : {std::pair{"Bowl9", false},
                              {"Plate1", false},
                              {"Plate4", true},
                              {"Leaf-bowl", true},
                              {"Cup1", true},
                              {"Glass1", true}}) {
    Carry(dish, Position("Racks"));
    Wait(1);
    EXPECT_EQ(IsIn(dish, "Racks"), goesIn) << dish;
  }
  EXPECT_EQ(Get<Extensions::TYEStackable>("Plate1").stack.size(), 2u);
  EXPECT_FALSE(IsIn("Banana", "Plate4"));
  // The plate must come back from the restart still in its racked pose: turned by 72 degrees,
  // lowered by 0.6 and shrunk to 0.8. It also can't be stacked while it is there.
  Restart();
  Transform& plate = Thing("Plate4").transform;
  EXPECT_NEAR(plate.LocalEulerAngles().z, 72, 0.1f);
  EXPECT_NEAR(plate.LocalPosition().y, -0.6f, 0.01f);
  EXPECT_NEAR(plate.LocalScale().x, 0.8f, 0.01f);
  EXPECT_FALSE(Get<Extensions::TYEStackable>("Plate4").IsEnabled());
  // Taking the plate out has to undo all of that, or it would lie crooked and small and take
  // neither food nor other plates.
  Carry("Plate4", At(5, 0.6f));
  Wait(1);
  EXPECT_NEAR(Thing("Plate4").transform.LocalEulerAngles().z, 0, 0.1f);
  EXPECT_NEAR(Thing("Plate4").transform.LocalScale().x, 1, 0.01f);
  Carry("Apple", "Plate4");
  EXPECT_TRUE(IsIn("Apple", "Plate4"));
  EXPECT_TRUE(Get<Extensions::TYEStackable>("Plate4").IsEnabled());
}

TEST_F(FlatChores, TheDishwasherLocksItsDoorOnlyWhileItRuns) {
  Go("Kitchen");
  Tap("DishwasherButton");
  EXPECT_FALSE(IsSounding("Racks")) << "it is empty";
  Tap("DishwasherButton");
  Carry("Cup1", "Racks");
  Tap("DishwasherDoor");
  Carry("Cup2", Position("Racks"));
  EXPECT_FALSE(IsIn("Cup2", "Racks"));
  Tap("DishwasherButton");
  // The machine is running now, so this tap must do nothing and the door stays shut.
  Tap("DishwasherDoor");
  EXPECT_TRUE(IsSounding("Racks"));
  EXPECT_TRUE(Shows("DishwasherDoor/Closed"));
  Restart();
  // The restart has ended the washing and with it the lock, so one tap is enough to open the door.
  Tap("DishwasherDoor");
  EXPECT_TRUE(Shows("DishwasherDoor/Open"));
}

TEST_F(FlatChores, APetEmptiesTheBowlByHalvesAndTheSackFillsIt) {
  Go("Kitchen");
  Carry("Apple", Position("PetBowl") + Vector2{0, 0.4f});
  Carry("Apple", At(12, 0.5f));
  EXPECT_TRUE(Shows("PetBowl/Full"));
  Carry("Pearl", "PetBowl/Full");
  EXPECT_TRUE(Heard("eat"));
  // The half that is left has to be saved too, or the pet would find a full bowl again.
  Restart();
  EXPECT_TRUE(Shows("PetBowl/Half"));
  EXPECT_FALSE(Shows("PetBowl/Full"));
  Carry("Pearl", "PetBowl/Half");
  Wait(2);
  EXPECT_FALSE(Shows("PetBowl/Half"));
  EXPECT_FALSE(IsIn("Pearl", "PetBowl"));
  Carry("Pearl", At(17, 0.5f));
  Tap("Sack");
  EXPECT_TRUE(Shows("PetBowl/Full"));
  // Held at the bowl for 1.5 seconds, the pet eats both halves in one go, without being put down
  // in between.
  Hold("Pearl", "PetBowl/Full", 1.5f);
  EXPECT_FALSE(Shows("PetBowl/Full") || Shows("PetBowl/Half"));
}

TEST_F(FlatChores, TheWashingMachineWashesBehindItsShutDoorAndGivesTheClothesBack) {
  Go("Bathroom");
  auto turnDoor = [&] { Tap("WasherDoor"), Wait(0.4f); };
  // The comma runs the tap first and then returns whether the drum turns, so asking the question
  // also presses the button.
  auto starts = [&] { return Tap("WasherButton"), Shows("Washer/Whirl"); };
  // The door starts open. It is shut here so that the empty drum is the one reason left for the
  // machine not to start.
  turnDoor();
  EXPECT_FALSE(starts()) << "it is empty";
  turnDoor();
  for (auto piece : {"WashShirt", "WashDress", "WashHoodie", "WashPyjamas"}) {
    Carry(piece, "Washer/Drum");
    EXPECT_TRUE(IsIn(piece, "Washer")) << piece;
  }
  EXPECT_FALSE(starts()) << "it is open";
  turnDoor();
  EXPECT_FALSE(Shows("WashShirt"));
  EXPECT_TRUE(starts());
  // A restart ends the washing but keeps the clothes in and the door shut, so the next press
  // starts it again without any other step.
  Restart();
  EXPECT_FALSE(Shows("Washer/Whirl") || Shows("Washer/Running"));

  EXPECT_TRUE(starts());
  // At 4.7 seconds the machine must still be running and locked; half a second later, at 5.2, it
  // must be done.
  Wait(4.7f);
  EXPECT_FALSE(CanTouch("WasherDoor"));
  EXPECT_TRUE(Shows("WasherDoor/Shut") && Shows("Washer/Running") && IsSounding("Washer"));
  EXPECT_FALSE(Heard("ready"));
  Wait(0.5f);
  EXPECT_TRUE(Heard("ready"));
  EXPECT_TRUE(Shows("Washer/Idle"));
  turnDoor();
  Carry("WashPyjamas", At(-15, 0.5f));
  EXPECT_FALSE(IsIn("WashPyjamas", "Washer"));
}

TEST_F(FlatChores, TheTrayOpensUnderTheDetergentAndTheHolderKeepsOnlySoap) {
  Go("Bathroom");
  // The bottle is held over the tray and not dropped: the tray is open just as long as it is
  // there.
  Keep("Detergent", "Washer/Tray");
  EXPECT_EQ(Picture("Washer/Tray"), "tray-open");
  LetGo();
  EXPECT_EQ(Picture("Washer/Tray"), "tray-shut");
  for (auto [thing, stays] : {std::pair{"Sponge", false}, {"LeafSoap", true}}) {
    Carry(thing, "SoapHolder");
    Wait(1);
    EXPECT_EQ(IsIn(thing, "SoapHolder"), stays) << thing;
    // The holder hangs above a height of 4, so this tells a thing that stays on it from one that
    // has fallen to the floor.
    EXPECT_EQ(Position(thing).y > 4, stays) << thing;
  }
}

TEST_F(FlatChores, ThePinkMachineBlowsBubblesInTheColourOfTheLastBottle) {
  Go("Bathroom");
  Hold("RedBottle", "PinkMachine", 0.2f);
  Keep("GreenBottle", "PinkMachine");
  EXPECT_TRUE(Shows("PinkMachine/Open"));
  LetGo();
  EXPECT_TRUE(Shows("PinkMachine/Shut"));
  // A bottle without its data has no colour to give, so the machine must keep the green of the
  // bottle before it.
  Destroy(&Get<Extensions::TYEDataHolder>("YellowBottle"));
  Hold("YellowBottle", "PinkMachine", 0.2f);
  Wait(1);
  for (bool restarts : {false, true}) {
    if (restarts) Restart();
    EXPECT_FALSE(Shows("PinkMachine/Running"));
    Tap("PinkMachine");
    EXPECT_TRUE(Shows("PinkMachine/Running"));
    auto& bubbles = Get<ParticleSystem>("PinkMachine");
    ASSERT_GT(bubbles.ParticleCount(), 0);
    // The first bubble is compared with the green bottle's own colour, in both rounds, so the
    // choice has to survive the restart as well.
    EXPECT_EQ(bubbles.Particles()[0].color, Get<Extensions::TYEDataHolder>("GreenBottle").colors);
  }
  Wait(0.6f);
  EXPECT_TRUE(Shows("PinkMachine/Idle"));
}

TEST_F(Showroom, ABushPuffsAtEveryTapAndDandelionsOnlyWhenTheLastPuffIsOver) {
  Go("Toys");
  Put("tap-effect", At(-2, 7), "Bush").AddComponent<Custom::Apartment::TYCApartmentBushTapper>();
  Put("tap-effect", At(2, 7), "Seeds").AddComponent<Custom::Apartment::TYCStreetParticlePlayOnPointer>();
  WaitFrames(2);
  for (auto [prop, isBush] : {std::pair{"Bush", true}, {"Seeds", false}}) {
    SCOPED_TRACE(prop);
    auto& effect = Get<ParticleSystem>(prop);
    effect.main.loop = false;
    // A puff lasts half a second here. The second tap comes at 0.6, when nothing new is emitted
    // but earlier particles may still fly: the bush puffs again, while the dandelion waits until
    // they are gone.
    effect.main.duration = 0.5f;
    Tap(prop);
    EXPECT_TRUE(effect.IsEmitting());
    EXPECT_EQ(Distance(Position(effect), Position(prop)) < 0.01f, isBush) << "seeds fly from the finger";
    Wait(0.6f);
    Tap(prop);
    EXPECT_EQ(effect.IsEmitting(), isBush);
  }
}

TEST_F(Showroom, ASprinklerGoesOnAfterARestartAndOneTapStopsIt) {
  Go("Toys");
  Put("tap-effect", At(0, 7), "Spray").AddComponent<Custom::Apartment::TYCStreetParticlePlayAndStopOnPointer>();
  WaitFrames(2);
  Tap("Spray");
  Restart();
  // The first round checks the state that came back from the restart, before any new tap. The taps
  // then have to switch it off and on again.
  for (bool runs : {true, false, true}) {
    EXPECT_EQ(Get<ParticleSystem>("Spray").IsEmitting(), runs);
    Tap("Spray");
  }
}

}
