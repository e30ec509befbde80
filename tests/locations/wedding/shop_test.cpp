/*
 * Plays the shop of the wedding app, where cakes are sent to the party or cut into slices, and
 * things laid on a table are wrapped into gift boxes. The fixture already goes to the shop, and In
 * tells by name what a socket holds, which is how the tests follow cakes and boxes from place to
 * place. Restarts, and one trip to another app, check that nothing is lost or doubled when the
 * state is saved and loaded.
 */
#include "core/pool/click_spawner.h"
#include "core/pool/identifier.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Core;

class WeddingShop : public PlayedApp {
 protected:
  WeddingShop() : PlayedApp("wedding") { Go("Shop"); }

  static std::string In(const Which& socket) {
    // An empty socket gives an empty string, so a test can compare names without looking for a toy
    // first.
    auto toy = Get<TYSocket>(socket).FirstToy();
    return toy ? toy->object.name : "";
  }
  static std::ptrdiff_t BoxesLeft() { return std::ssize(Thing("Flat/Boxes").GetComponentsBelow<SpriteRenderer>()); }
};

// ---- Cakes

TEST_F(WeddingShop, ThereIsAlwaysAWholeCakeAndTheButtonSendsItToTheParty) {
  ASSERT_EQ(In("CakePlace"), "RoseCake");
  Tap("SendCake");
  Wait(0.2f);
  EXPECT_FALSE(CanTouch("RoseCake"));
  Tap("SendCake");
  Wait(0.5f);
  EXPECT_EQ(In("PartyCakePlace"), "RoseCake");
  EXPECT_EQ(In("CakePlace"), "");
  // The first extra tap came while the cake was under way, and this one finds the place empty;
  // neither may send anything.
  Tap("SendCake");
  Wait(2.5f);
  EXPECT_EQ(In("CakePlace"), "LemonCake");
  Tap("SendCake");
  // Long enough for both steps: above, the cake had arrived after 0.7 seconds and the next one
  // stood there 2.5 seconds later, 3.2 in all.
  Wait(3.5f);
  EXPECT_EQ(In("PartyCakePlace"), "LemonCake");
  EXPECT_FALSE(Thing("RoseCake").IsActive()) << "the last one makes way";
  EXPECT_EQ(In("CakePlace"), "BerryCake");
  Restart();
  EXPECT_EQ(In("PartyCakePlace"), "LemonCake");
  EXPECT_EQ(In("CakePlace"), "BerryCake");
  Tap("SendCake");
  Wait(3.5f);
  EXPECT_EQ(In("CakePlace"), "RoseCake");
}

TEST_F(WeddingShop, ACakeThatIsLeftOnItsWayHasArrived) {
  Tap("SendCake");
  Wait(0.2f);
  Restart();
  EXPECT_EQ(In("PartyCakePlace"), "RoseCake");
  EXPECT_FLOAT_EQ(Thing("CakePlace").transform.LocalPosition().x, -1.3f);
  Go("Party");
  EXPECT_TRUE(CanTouch("RoseCake"));
}

TEST_F(WeddingShop, ACakeIsCutAndComesBackWhole) {
  auto slicesLeft = [] { return Get<TYClickSpawner>("RoseCake/Sprites").itemsLeft; };
  for (int slice = 1; slice <= 5; ++slice) {
    Press("RoseCake/Sprites", 0.6f);
    EXPECT_EQ(slicesLeft(), 5 - slice);
    Wait(0.3f);
  }
  EXPECT_FALSE(Thing("RoseCake").IsActive()) << "it is eaten up";
  Wait(2.5f);
  EXPECT_EQ(In("CakePlace"), "LemonCake");
  // In the order of the first test the lemon and the berry cake go here, which brings the eaten
  // rose cake round again. The last loop then meets lemon, berry and rose, each with five slices.
  for (int cake = 0; cake < 2; ++cake) {
    Get<TYDraggableObject>(In("CakePlace")).DestroyMe();
    Wait(2.5f);
  }
  ASSERT_NE(In("CakePlace"), "");
  Get<TYDraggableObject>(In("CakePlace")).DestroyMe();
  Wait(2.5f);
  for (int cake = 0; cake < 3; ++cake) {
    EXPECT_EQ(Get<TYClickSpawner>(Text(In("CakePlace"), "/Sprites")).itemsLeft, 5);
    Get<TYDraggableObject>(In("CakePlace")).DestroyMe();
    Wait(2.5f);
  }
}

TEST_F(WeddingShop, WhatLiesOnACakeStaysInPlayWhenThatGoesHome) {
  Put("toys/duck", At(0, 0.5f), "SmallDuck").transform.SetParent(Thing("RoseCake/Sprites").transform);
  Get<TYDraggableObject>("RoseCake").DestroyMe();
  EXPECT_FALSE(IsIn("SmallDuck", "RoseCake"));
}

// ---- Presents

TEST_F(WeddingShop, TheTableWrapsOneThingAtATimeAndNoCupsOrFlowers) {
  Put("toys/duck", At(-2, 0.5f), "SmallDuck");
  Put("toys/ball", At(0, 0.5f), "SmallBall");
  Put("cup", At(1.5f, 0.5f), "SmallCup");
  Wait(0.2f);
  Carry("SmallCup", "WrapPlace");
  Wait(0.5f);
  EXPECT_EQ(In("Ready"), "");
  EXPECT_EQ(In("WrapPlace"), "");
  Carry("SmallDuck", "WrapPlace");
  Wait(0.5f);
  std::string box = In("Ready");
  ASSERT_EQ(box, "WeddingGiftBox1");
  EXPECT_TRUE(IsIn("SmallDuck", box));
  EXPECT_EQ(Get<TYClickSpawner>("Boxes").AvailItemsCount(), 7);
  Carry("SmallBall", "WrapPlace");
  Wait(0.5f);
  EXPECT_FALSE(IsIn("SmallBall", "WrapPlace")) << "the first one waits to be taken";
  Restart();
  EXPECT_TRUE(IsIn("SmallDuck", box));
  Carry(box, At(1, 0.5f));
  Wait(0.5f);
  Tap(Text(box, "/Sprites/Lid"));
  Wait(2);
  EXPECT_FALSE(IsIn("SmallDuck", box)) << "it pops out";
  EXPECT_LT(Distance(Position("SmallDuck"), Position(box)), 3);
  EXPECT_TRUE(CanTouch("SmallDuck"));
}

TEST_F(WeddingShop, WhatIsWornIsAPresentToo) {
  float x = -14;
  for (auto* ware : {"BlossomWreath", "PartyShoes", "LaceGown", "BridalVeil"}) {
    SCOPED_TRACE(ware);
    Carry(ware, "WrapClothes");
    Wait(0.5f);
    std::string box = In("Ready");
    ASSERT_TRUE(IsIn(ware, box));
    EXPECT_LT(Distance(Position(ware), Position(box)), 1.5f) << "it comes out of there";
    // x grows before it is used, so the boxes are opened at -9, -4, 1 and 6, well apart from each
    // other.
    Carry(box, At(x += 5, 0.5f));
    Wait(0.5f);
    Tap(box);  // anywhere
    Wait(2);
    EXPECT_FALSE(IsIn(ware, box));
    EXPECT_TRUE(CanTouch(ware));
  }
  EXPECT_EQ(BoxesLeft(), 2) << "the pile has gone down";
  auto& boxes = Get<TYClickSpawner>("Boxes");
  // In the test before, 7 boxes were available after one had been used, so four wares leave 4, and
  // four more would leave 0. The 1 that remains is a box that was emptied and came back.
  for (int i = 0; i < 4; ++i) {
    EXPECT_TRUE(boxes.GenerateNewItem());
    Get<TYSocket>("Ready").DiscardAll();
  }
  EXPECT_EQ(boxes.AvailItemsCount(), 1) << "an empty one has come back";
  // With no box available the ware cannot be wrapped, and it must stay where it was put, still
  // within reach.
  boxes.SetAvailItemsCount(0);
  Carry("PetalShoes", "WrapClothes");
  Wait(0.5f);
  EXPECT_TRUE(CanTouch("PetalShoes"));
  EXPECT_TRUE(IsIn("PetalShoes", "WrapClothes"));
}

TEST_F(WeddingShop, ASliceThatTravelsInAPresentComesBackOnce) {
  Press("RoseCake/Sprites", 0.6f);
  Wait(0.5f);
  Carry("Line/Slice1", "WrapPlace");
  Wait(0.5f);
  Carry("WeddingGiftBox1", "CH_WeddingPastryCook");
  Wait(0.5f);
  Open("home");
  Wait(1);
  EXPECT_TRUE(IsIn("WeddingGiftBox1", "CH_WeddingPastryCook"));
  Open("wedding");
  Go("Shop");
  auto slices = TYUtilities::FindAllComponentsOfType<TYIdentifier>();
  // A twin would have the same ID, so the slices are counted by the number of the one in the box.
  // The cake must also stay at 4 of its 5 slices and not grow the cut one again.
  const int32_t number = Get<TYIdentifier>("WeddingGiftBox1/Sprites/Lid/Frames/Open/Socket/Slice1").ID;
  EXPECT_EQ(std::ranges::count(slices, number, [](auto& each) { return each->ID; }), 1);
  EXPECT_EQ(Get<TYClickSpawner>("RoseCake/Sprites").itemsLeft, 4);
}

TEST_F(WeddingShop, TwoPresentsAreWrappedFromTheBeginning) {
  for (bool isRestarted : {false, true}) {
    if (isRestarted) Restart();
    EXPECT_TRUE(IsIn("WrappedDuck", "WeddingGiftBox5"));
    EXPECT_TRUE(IsIn("WrappedBear", "WeddingGiftBox6"));
    Wait(2.2f);
  }
  Tap("WeddingGiftBox6/Sprites/Lid");
  Wait(2);
  EXPECT_FALSE(IsIn("WrappedBear", "WeddingGiftBox6"));
  // The presents are set up for the first start only; an opened one must not be wrapped again by a
  // later start.
  Restart();
  EXPECT_FALSE(IsIn("WrappedBear", "WeddingGiftBox6")) << "once";
}

}
