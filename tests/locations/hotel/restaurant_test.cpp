/*
 * Tries out the restaurant's tables, lids, candles, tray rack and bottle bin by carrying things
 * about and asking where they end up. The checks look at three sides of a thing: the socket it is
 * in, whether its sprites show and whether it can be touched. Several tests destroy or bin
 * something and wait for it to come back to its place, and a restart in between shows that the
 * arrangement holds.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/household/fire.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

using namespace Core;

class Restaurant : public Hotel {
 protected:
  Restaurant() { Go("Restaurant"); }
  // Looks at the sprites alone, as a toy below a lid is still active and in its dish.
  static bool IsSeen(const Which& toy) { return Get<TYDraggableObject>(toy).Sprites()->object.IsActive(); }
};

TEST_F(Restaurant, PlatesAndCutleryHaveTheirPlacesOnTheTables) {
  for (auto [toy, place, fits] : {std::tuple("BiscuitPlate", "Napkin", false),
                                  {"Spoon1", "Setting/PlatePlace", false},
                                  {"Cupcake1", "Setting/PlatePlace", false},
                                  {"Spoon1", "Napkin", true},
                                  {"BiscuitPlate", "Setting/PlatePlace", true}}) {
    SCOPED_TRACE(std::string(toy) + " " + place);
    auto& thing = Get<TYDraggableObject>(toy);
    // The socket's question is whether to ignore the toy, so a yes means that it doesn't fit, and
    // the answer is turned round. Nothing is carried, which leaves the tables as they were for the
    // next pair.
    EXPECT_EQ(!Get<TYSocket>(std::string("BerryTable/") + place).draggableIgnoreInterogations.Ask(thing, {}), fits);
  }
}

TEST_F(Restaurant, APlateComesBackWithItsFoodSideBySide) {
  EXPECT_NEAR(Position("Cookie2").x, Position("BiscuitPlate").x - 0.45f, 0.02f);
  EXPECT_NEAR(Position("Cookie3").x, Position("BiscuitPlate").x + 0.45f, 0.02f);
  Carry("Cookie1", At(3, 0.5f));
  Restart();  // the others stay where they are
  EXPECT_NEAR(Position("Cookie2").x, Position("BiscuitPlate").x - 0.45f, 0.02f);
  // The cookie has to be back on the plate before the plate goes into the bin, as all three are
  // expected to return with it.
  Carry("Cookie1", "BiscuitPlate");
  Carry("BiscuitPlate", "Bin");
  EXPECT_TRUE(WaitUntil([] { return IsIn("BiscuitPlate", "BiscuitTable/Setting/PlatePlace"); }));
  Wait(1);
  for (auto* cookie : {"Cookie1", "Cookie2", "Cookie3"}) EXPECT_TRUE(IsIn(cookie, "BiscuitPlate"));
  Carry("RedCrayon", At(0, 0.5f));
  EXPECT_TRUE(Heard("clink"));  // the glass
}

TEST_F(Restaurant, LidsHideWhatLiesBelowThem) {
  // In the first round the lid ends up beside its dish, so Cupcake1 lies open and can be carried
  // to the second dish.
  for (auto [lid, dish, food] : {std::tuple("BellCover", "Cloth", "Melon"), {"DishLid", "Dish/Food", "Pie"}}) {
    SCOPED_TRACE(lid);
    EXPECT_FALSE(IsSeen(food));
    EXPECT_FALSE(CanTouch(food));
    Carry(lid, At(3, 0.5f));
    EXPECT_TRUE(IsSeen(food));
    EXPECT_TRUE(CanTouch(food));
    Carry("Cupcake1", dish);
    EXPECT_TRUE(IsIn("Cupcake1", dish));
    Carry(lid, dish);
    EXPECT_FALSE(IsSeen("Cupcake1"));
    Restart();
    EXPECT_FALSE(IsSeen("Cupcake1"));
    EXPECT_FALSE(CanTouch(food));
    Carry(lid, At(3, 0.5f));
    EXPECT_TRUE(CanTouch("Cupcake1"));
  }
}

TEST_F(Restaurant, WhatComesBackToItsDishBelowALidStaysHidden) {
  for (auto [lid, dish, food] : {std::tuple("BellCover", "Cloth", "Melon"), {"DishLid", "Dish/Food", "Pie"}}) {
    SCOPED_TRACE(lid);
    Carry(lid, At(3, 0.5f));
    Carry(food, At(12, 0.5f));
    // The lid goes back on before the food is destroyed, so the food has to return into a covered
    // dish and be hidden there without the lid moving again.
    Carry(lid, dish);
    Get<TYDraggableObject>(food).DestroyMe();  // eaten
    Wait(35);                                  // as long as that takes
    EXPECT_TRUE(IsIn(food, dish));
    EXPECT_FALSE(IsSeen(food));
    Carry(lid, At(3, 0.5f));
    EXPECT_TRUE(CanTouch(food));
  }
}

TEST_F(Restaurant, TheFanBlowsTheCandlesOut) {
  auto isLit = [](const char* candle) { return Get<Extensions::TYECandle>(candle).isLit; };
  Tap("Candle1/Wick");
  Tap("Candle2/Wick");
  Wait(3);
  EXPECT_TRUE(isLit("Candle1"));
  Tap("FloorFan");
  EXPECT_TRUE(WaitUntil([&] { return !isLit("Candle1") && !isLit("Candle2"); }, 2.6f));
  Restart();  // it goes on
  Tap("Candle1/Wick");
  EXPECT_TRUE(isLit("Candle1"));
  EXPECT_TRUE(WaitUntil([&] { return !isLit("Candle1"); }, 3.1f));
  Tap("FloorFan");
  Tap("Candle1/Wick");
  // With the fan running a candle was out within 3.1 s, so one that still burns after 4 s shows
  // that the fan has stopped.
  Wait(4);
  EXPECT_TRUE(isLit("Candle1"));
}

TEST_F(Restaurant, TheTrayRackIsFullWithTwo) {
  // The board's collider is on while the rack has room for a tray. With two in the rack it is off,
  // and a third tray falls through to the shelf.
  auto board = [] { return Get<BoxCollider>("Trolley/Board").IsEnabled(); };
  EXPECT_TRUE(board());
  Carry("Tray2", Position("Trolley") + Vector2{0.7f, 3});  // it falls
  Wait(1);
  EXPECT_TRUE(IsIn("Tray2", "Rack"));
  EXPECT_NEAR(Position("Tray2").y, Position("Tray1").y, 0.01f);
  EXPECT_FALSE(board());
  Restart();
  EXPECT_FALSE(board());
  Carry("Tray3", Position("Trolley") + Vector2{0, 3});
  Wait(1);
  EXPECT_TRUE(IsIn("Tray3", "Trolley/Shelf"));
  // Taking one of the two trays out has to bring the board back without a restart.
  Carry("Tray1", At(10, 0.5f));
  EXPECT_TRUE(board());
}

TEST_F(Restaurant, TheBottleBinTakesABottleThatHasJustPouredAndGivesItBack) {
  // The absolute value, as the bottle may lean to either side.
  auto tilt = [] { return std::abs(Thing("Juice/Sprites").transform.LocalAngle()); };
  Put("food/cup", At(7, 0.5f), "Glass");
  Wait(0.1f);
  Keep("Juice", "Glass");
  // Makes sure that the bottle has begun to pour, since it has to go into the bin straight from
  // that state and come back upright.
  EXPECT_TRUE(WaitUntil([&] { return tilt() > 10; }, 2));
  LetGo();
  Carry("Juice", "BottleBin/Inside");
  EXPECT_TRUE(IsIn("Juice", "BottleBin"));
  EXPECT_TRUE(WaitUntil([] { return IsIn("Juice", "BottlePlank") && CanTouch("Juice"); }, 40));
  EXPECT_NEAR(tilt(), 0, 0.1f);
}

}
