/*
 * Follows a cake from the mould through machine, cake place, decoration and cutting to the last
 * eaten slice. Baking has a fixed order: fill the mould, hold it over the funnel, confirm, turn
 * the knob, open the hatch. Tests that only need a cake skip this and have a store hand one out
 * through the machine's output. Cakes, slices and decorations are reused, so many checks ask
 * whether a piece has come home, also when a pause or restart cuts in.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/food/crafting.h"
#include "locations/bakery/cake_handler.h"
#include "locations/bakery/cake_machines.h"
#include "locations/bakery/cake_socket.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;
using Extensions::TYECrafting;

class Cakes : public PlayedApp {
 protected:
  Cakes() : PlayedApp("bakery") { Go("Kitchen"); }

  void FillMould(const char* mould) {
    Carry("BakingEgg1", mould);
    Wait(1);
    Carry("FlourBrown", mould);
    Wait(1);
    Hold("BakingMilk", mould, 2);
    Wait(1);
    // A recipe is there only once egg, flour and milk are all in. A failed ASSERT leaves just this
    // helper, and the calling test goes on.
    ASSERT_TRUE(Get<TYECrafting>(mould).GetLastRecipe());
  }
  void Bake() {
    FillMould("Mould1");
    Hold("Mould1", "BigMachine/Funnel", 2.5f);
    Wait(1);
    Tap("Confirm");
    Wait(1);
    Tap("BigMachine/BakeKnob");
    Wait(4);
  }
  // One from the machine's store, onto the floor.
  SceneObject& TakeOut(const char* spawner) {
    auto& source = Get<TYClickSpawner>(spawner);
    auto& output = Get<TYSocket>("BigMachine/Output");
    // Emptied first so that the first toy found is the cake handed out now. The second emptying
    // frees that cake, so the reference has to be taken between the two. Tests find cakes by name
    // again after a restart instead of keeping the reference.
    output.DiscardAll();
    EXPECT_TRUE(Extensions::HandOutWholeCake(source));
    SceneObject& cake = output.FirstToy()->object;
    output.DiscardAll();
    Wait(1);
    return cake;
  }
  // A finger rests on it, and lays the slice aside.
  void Cut(SceneObject& cake) {
    Press(cake.transform.Find("Sprites"), 0.6f);
    Wait(1);
  }
  static int SlicesLeft(const Which& cake) { return Get<TYClickSpawner>(cake).itemsLeft; }
};

TEST_F(Cakes, ACakeIsPouredChosenBakedAndTakenOut) {
  Sounds();
  Bake();
  EXPECT_TRUE(IsIn("RoseRoundCake1", "BigMachine/Output"));
  EXPECT_FALSE(CanTouch("RoseRoundCake1")) << "behind the door";
  Tap("BigMachine/Hatch");
  Wait(1);
  Carry("RoseRoundCake1", "CakePlace");
  Wait(1);
  EXPECT_TRUE(IsIn("RoseRoundCake1", "CakePlace"));
}

TEST_F(Cakes, CakesAreStackedDecoratedCarriedAndCutFromTheTop) {
  std::vector<SceneObject*> cakes;
  // Round, wave and pleat go on top of each other here, unlike on the stands of the party table,
  // which want one shape.
  for (auto store : {"RoundRose", "WaveLemon", "PleatCocoa"}) {
    cakes.push_back(&TakeOut(store));
    Carry(*cakes.back(), "CakePlace");
    Wait(1);
    EXPECT_TRUE(IsIn(*cakes.back(), "CakePlace")) << store;
  }
  SceneObject &bottom = *cakes[0], &middle = *cakes[1], &top = *cakes[2];
  // The bottom cake counts those above it: 2 now, and 1 as soon as the top one is eaten up.
  EXPECT_EQ(Get<TYCBakeryCakeHandlerv2>(bottom).accepted, 2);
  for (std::string decoration : {"Cherry", "Heart", "Bow"}) {
    Carry(decoration + "Cell", "CakePlace");
    Wait(1);
    EXPECT_TRUE(IsIn("Decoration" + decoration + "1", "CakePlace")) << decoration;
  }
  EXPECT_TRUE(IsIn("DecorationCherry1", top));
  // The upper cakes are below this one in the scene tree, so carrying the bottom moves the whole
  // tower.
  Carry(bottom, At(-6, 0.6f));
  Wait(1);
  EXPECT_FALSE(IsIn(bottom, "CakePlace"));
  EXPECT_TRUE(IsIn(top, bottom));
  for (int i = 0; i < 5; ++i) {
    Cut(top);
    EXPECT_EQ(SlicesLeft(top), 4 - i);
  }
  EXPECT_EQ(Get<TYCBakeryCakeHandlerv2>(bottom).accepted, 1);
  Cut(middle);
  EXPECT_EQ(SlicesLeft(middle), 4);
}

TEST_F(Cakes, ATowerIsTheSameAfterARestartAndIsCutFromTheTopDown) {
  for (auto store : {"RoundRose", "WaveLemon"}) {
    Carry(TakeOut(store), "CakePlace");
    Wait(1);
  }
  Carry("CherryCell", "CakePlace");
  Wait(1);
  Restart();
  Wait(1);
  Go("CakeTable");
  EXPECT_TRUE(IsIn("LemonWaveCake1", "RoseRoundCake1"));
  EXPECT_TRUE(IsIn("DecorationCherry1", "LemonWaveCake1"));
  // Three cakes fit when nothing decorates them, so it is the cherry that keeps this third one
  // off.
  Carry(TakeOut("PleatCocoa"), "CakePlace");
  Wait(1);
  EXPECT_FALSE(IsIn("CocoaPleatCake1", "CakePlace")) << "nothing goes on top of a cherry";
  Carry("RoseRoundCake1", At(-6, 0.6f));
  Wait(1);
  Cut(Thing("LemonWaveCake1"));
  EXPECT_FALSE(IsIn("DecorationCherry1", "LemonWaveCake1")) << "the first slice takes it along";
  EXPECT_EQ(SlicesLeft("RoseRoundCake1"), 5);
}

TEST_F(Cakes, AnEatenCakeComesBackWholeWhereverItsSlicesAre) {
  SceneObject& cake = TakeOut("RoundRose");
  Carry(cake, At(-7, 0.6f));
  for (int i = 0; i < 5; ++i) Cut(cake);
  EXPECT_FALSE(cake.IsActive());
  Restart();  // its slices lie about, and it waits switched off
  Wait(1);
  // Destroying a slice sends it back to its cake's own store; the other four still lie about.
  Get<TYDraggableObject>("Slice2").DestroyMe();
  EXPECT_EQ(Thing("Slice2").transform.Parent()->object.name, "Slices") << "it went home";
  auto& store = Get<TYClickSpawner>("RoundRose");
  // The first cake still misses slices, so the store passes it over and hands out 2, 3 and 4. The
  // output is emptied each time to make room for the next.
  for (auto* whole : {"RoseRoundCake2", "RoseRoundCake3", "RoseRoundCake4"}) {
    EXPECT_TRUE(Extensions::HandOutWholeCake(store));
    EXPECT_EQ(store.SpawnedDraggable()->object.name, whole) << "whose slices nobody has";
    Get<TYSocket>("BigMachine/Output").DiscardAll();
  }
  // With the other three given out, only the first cake is left. Slices on the floor are fetched
  // back for it, but one in somebody's hands is not, so the store refuses until Slice5 is put
  // down.
  Carry("Slice5", "CH_Baker");
  EXPECT_FALSE(Extensions::HandOutWholeCake(store)) << "somebody still holds a slice";
  Carry("Slice5", At(-8, 0.6f));
  EXPECT_TRUE(Extensions::HandOutWholeCake(store));
  EXPECT_EQ(SlicesLeft("RoseRoundCake1"), 5);
  EXPECT_EQ(Get<TYClickSpawner>("RoseRoundCake1").poolTransform->ChildCount(), 5);
}

TEST_F(Cakes, ABakeThatARestartInterruptsIsFinished) {
  FillMould("Mould1");
  // The finger stays on the funnel, and the pause comes well before the 2.5 that a full pouring
  // gets. The machine must not have accepted anything, and the same mould can then be poured
  // without filling it again.
  Keep("Mould1", "BigMachine/Funnel");
  Wait(0.5f);
  Pause();  // in the middle of pouring: nothing is lost
  Wait(1);
  EXPECT_FALSE(Get<TYCBakeyCakeMachinev2>("BigMachine").hasAccepted);
  Hold("Mould1", "BigMachine/Funnel", 2.5f);
  Wait(1);
  Tap("Confirm");
  Restart();  // while the picture of the colour grows
  Wait(1);
  // The growing picture must have reached its full size, and the choice must have been kept, since
  // the knob is turned next without confirming again.
  EXPECT_EQ(Thing("BigMachine/Colours/Shown").transform.LocalScale().x, 1);
  Tap("BigMachine/BakeKnob");
  Wait(0.5f);
  // Breaks off soon after the knob is turned, where a normal bake is given 4. The cake has to lie
  // in the output all the same, and the machine must be idle.
  Restart();
  Wait(1);
  EXPECT_TRUE(IsIn("RoseRoundCake1", "BigMachine/Output"));
  EXPECT_FALSE(Get<TYCBakeyCakeMachinev2>("BigMachine").isPreparingFood);
}

TEST_F(Cakes, AMouldStandsUprightHoweverItLeavesTheFunnel) {
  enum class Leaves { LetGo, Pause, RestartOnTheWayBack };
  for (auto how : {Leaves::LetGo, Leaves::Pause, Leaves::RestartOnTheWayBack}) {
    SCOPED_TRACE(static_cast<int>(how));
    // Pouring that was broken off leaves the mould full, so it is filled only if its recipe is
    // gone.
    if (!Get<TYECrafting>("Mould1").GetLastRecipe()) FillMould("Mould1");
    Keep("Mould1", "BigMachine/Funnel");
    Wait(0.3f);
    // The last case also lets go first and restarts while the mould is on its way back.
    how == Leaves::Pause ? Pause() : LetGo();
    if (how == Leaves::RestartOnTheWayBack) Restart();
    Wait(1.5f);
    EXPECT_NEAR(Thing("Mould1/Sprites").transform.LocalAngle(), 0, 0.01f);
    EXPECT_FALSE(Get<TYCBakeyCakeMachinev2>("BigMachine").hasAccepted);
  }
}

TEST_F(Cakes, WhoeverEatsASliceSendsItsCherryBackToTheRack) {
  Carry(TakeOut("RoundRose"), "CakePlace");
  Wait(1);
  Carry("CherryCell", "CakePlace");
  Wait(1);
  Carry("RoseRoundCake1", At(-6, 0.6f));
  Cut(Thing("RoseRoundCake1"));
  auto slice = Get<TYClickSpawner>("RoseRoundCake1").SpawnedDraggable();
  EXPECT_TRUE(IsIn("DecorationCherry1", slice));
  Hold(slice, "CH_Baker/Sprites/Mouth", 6);
  Wait(1);
  // Eating returns the slice to its cake's tree and the cherry to its cell, but the cake doesn't
  // grow: 4 slices stay on it.
  EXPECT_TRUE(IsIn(slice, "RoseRoundCake1")) << "it is eaten";
  EXPECT_TRUE(IsIn("DecorationCherry1", "CherryCell"));
  EXPECT_EQ(SlicesLeft("RoseRoundCake1"), 4);
  Carry("CherryCell", At(-8, 0.6f));
  Wait(1);
  EXPECT_TRUE(CanTouch("DecorationCherry1"));
}

TEST_F(Cakes, TheNextBigCakeComesWhenOneIsServedAndItsSlicesStay) {
  for (int i = 0; i < 5; ++i) Cut(Thing("BigCake"));
  EXPECT_FALSE(Thing("BigCake").IsActive());
  Wait(5);
  EXPECT_TRUE(IsIn("BigCake2", "CakeTop"));
  EXPECT_EQ(SlicesLeft("BigCake2"), 5);
  EXPECT_TRUE(CanTouch(Thing("BigCake2").transform.Find("Sprites")));
  // The new cake brings five slices of its own, so those of the old one needn't come back and its
  // pool stays empty.
  EXPECT_EQ(Get<TYClickSpawner>("BigCake").poolTransform->ChildCount(), 0) << "the guests still have theirs";
}

TEST_F(Cakes, APaleCakeShowsWhereTheHeldOneCouldGo) {
  auto& table = Get<TYCBakeryCakeSocket>("CakePlace");
  Carry(TakeOut("RoundRose"), "CakePlace");
  Wait(1);
  SceneObject& second = TakeOut("WaveLemon");
  Keep(second, At(-11, 2));
  EXPECT_TRUE(table.cake1->IsEnabled());
  EXPECT_FALSE(table.plate->IsEnabled()) << "it would stand on the other one";
  Carry("RoseRoundCake1", At(-6, 0.6f));
  // The second finger has moved the lower cake while the first still holds the other; the pale
  // pictures get one frame to follow.
  WaitFrames(1);
  EXPECT_TRUE(table.plate->IsEnabled()) << "which a second finger has taken away";
  LetGo();
  EXPECT_FALSE(table.cake1->IsEnabled());
  Wait(1);
  Cut(second);
  Keep(second, At(-11, 2));
  EXPECT_FALSE(table.cake1->IsEnabled()) << "a cake that is cut isn't stacked";
  LetGo();
}

}
