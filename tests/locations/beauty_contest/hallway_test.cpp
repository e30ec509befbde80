/*
 * Walks through a hallway of shops: a goods cabinet with a wheel, baskets and boxes to fill with
 * flowers, a sticker cabinet, and logos and pictures that answer a tap. The cabinet tests read
 * which page is in view and compare it after every button. Others take goods off the shelves and
 * pack them, then restart to see what is kept and what is filled up again.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Core;

class ContestHallway : public PlayedApp {
 protected:
  ContestHallway() : PlayedApp("beauty-contest") { Go("Hallway"); }

  static std::string ShownPage(std::initializer_list<std::string_view> names) {
    std::string shown;
    for (auto name : names) {
      // A page counts as shown when it lies within 1 of its parent's height. The names are joined,
      // so two pages in view at once give a string that matches no expected one.
      if (std::abs(Thing(name).transform.LocalPosition().y) < 1) shown += name;
    }
    return shown;
  }
  static std::string Goods() {
    return ShownPage({"BasketsPage1", "BasketsPage2", "WrappingsPage1", "WrappingsPage2", "BoxesPage1", "BoxesPage2",
                      "BowsPage1", "BowsPage2"});
  }
  // Rounding hides small errors of the turn, and the remainder makes a full turn of 360 read as 0
  // again.
  static int Wheel() { return static_cast<int>(std::lround(Thing("KindWheel/Disc").transform.LocalAngle())) % 360; }
  void Turn(const Which& button) {
    Tap(button);
    Wait(0.7f);
  }
};

TEST_F(ContestHallway, TheCabinetLeadsThroughItsGoodsInARing) {
  // Next and Back move by one page through all eight, while the wheel jumps to the first page of
  // the following kind. Each kind has its quarter turn: baskets 0, wrappings 90, boxes 180, bows
  // 270.
  const std::pair<const char*, std::pair<const char*, int>> steps[]{
      {"GoodsBack", {"BowsPage2", 270}},     {"GoodsNext", {"BasketsPage1", 0}},
      {"GoodsNext", {"BasketsPage2", 0}},    {"GoodsNext", {"WrappingsPage1", 90}},
      {"GoodsBack", {"BasketsPage2", 0}},    {"KindWheel", {"WrappingsPage1", 90}},
      {"KindWheel", {"BoxesPage1", 180}},    {"KindWheel", {"BowsPage1", 270}},
      {"KindWheel", {"BasketsPage1", 0}},    {"GoodsNext", {"BasketsPage2", 0}},
      {"KindWheel", {"WrappingsPage1", 90}},
  };
  EXPECT_EQ(Goods(), "BasketsPage1");
  for (auto& [button, result] : steps) {
    Turn(button);
    EXPECT_EQ(Goods(), result.first);
    EXPECT_EQ(Wheel(), result.second);
  }
  // The steps end on WrappingsPage1, so two quick taps may move only one page on.
  Tap("GoodsNext");
  Tap("GoodsNext");
  Wait(0.7f);
  EXPECT_EQ(Goods(), "WrappingsPage2") << "no second press on the way";
  Tap("KindWheel");
  Restart();
  EXPECT_EQ(Goods(), "BasketsPage1");
  EXPECT_EQ(Wheel(), 0);
}

TEST_F(ContestHallway, ThreeFlowersFanOutOfABasketOrPaperWhereverTheyAreDroppedOnIt) {
  // The number picks the flowers of each round: Daisy1, Rose1 and Sun1 go in the basket, Daisy2,
  // Rose2 and Sun2 in the paper.
  for (auto [shelf, holder, number] :
       {std::tuple{"Basket1Shelf", "Basket1a", 1}, {"Wrapping1Shelf", "Wrapping1a", 2}}) {
    Carry(shelf, At(-12, 1));
    std::set<int> places;
    for (auto [bucket, name] : {std::pair{"DaisyBucket", "Daisy"}, {"RoseBucket", "Rose"}, {"SunBucket", "Sun"}}) {
      std::string flower = Text(name, number);
      Carry(bucket, At(-15, 1));
      Carry(flower, Position(holder) + Vector2(0, 0.2f));
      EXPECT_TRUE(IsIn(flower, holder)) << flower;
      // Equal angles would fall together in the set, so a size of 3 proves that each flower leans
      // its own way.
      places.insert(static_cast<int>(std::lround(Thing(flower).transform.EulerAngles().z)));
    }
    EXPECT_EQ(places.size(), 3u);
    Carry(holder, At(-5, 1));
    // Brings the wrappings into view for the second round.
    Turn("KindWheel");
  }
  Restart();
  EXPECT_TRUE(IsIn("Daisy2", "Wrapping1a"));
  EXPECT_TRUE(CanTouch("Daisy2"));
}

TEST_F(ContestHallway, WhatTheShelvesHandOutStaysWhenTheNextOneIsTaken) {
  Carry("HeartRoll", At(12, 1));
  Carry("HeartRoll", At(13, 1));
  for (auto sticker : {"HeartSticker1", "HeartSticker2"})
    EXPECT_TRUE(Thing(sticker).IsActive()) << "one for each cheek";
  // Carrying from the shelf hands out a new basket each time, first Basket1a and then Basket1b.
  Carry("Basket1Shelf", At(-12, 1));
  Carry("Basket1Shelf", At(-10, 1));
  for (auto basket : {"Basket1a", "Basket1b"}) EXPECT_TRUE(Thing(basket).IsActive()) << basket;
}

TEST_F(ContestHallway, PackedBoxesStayAndTheirShelfIsFullAgainTheNextDay) {
  auto stands = [] { return Get<SpriteRenderer>("Box1Shelf").IsEnabled(); };
  auto showBoxes = [&] {
    // Two turns lead from baskets past wrappings to boxes. This is needed after every restart,
    // because the cabinet opens at its first page again.
    for (int turn = 0; turn < 2; ++turn) Turn("KindWheel");
  };
  showBoxes();
  for (auto [box, flower] :
       {std::pair{"Box1", "Daisy1"}, {"Box1b", "Daisy2"}, {"Box1c", "Rose1"}, {"Box1d", "Rose2"}}) {
    ASSERT_TRUE(stands());
    Carry("Box1Shelf", At(-8, 1));
    Thing(flower).SetActive(true);
    // The flower is switched on and given straight to the box's socket, without going through a
    // bucket.
    ASSERT_TRUE(Get<TYSocket>(Text(box, "/Sprites")).Receive(Get<TYDraggableObject>(flower))) << flower;
    // The fifth character sets the place: "Box1" ends there, which gives -12, while b, c and d
    // give -10, -8 and -6.
    Carry(box, At(-12 + 2 * (box[4] ? box[4] - 'a' : 0), 1));
  }
  EXPECT_FALSE(stands());
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(3, 0.5f), "Ann");
  WaitFrames(3);
  // Asks the bucket for two more roses while Rose1 and Rose2 are already packed.
  for (auto hand : {"LeftHand", "RightHand"}) Carry("RoseBucket", Text("Ann/Sprites/", hand));
  EXPECT_TRUE(IsIn("Rose1", "Box1c")) << "nobody unpacks a present for the bucket";
  for (int day = 0; day < 3; ++day) {
    Restart();
    showBoxes();
    EXPECT_TRUE(stands());
    EXPECT_TRUE(IsIn("Rose2", "Box1d"));
  }
  Carry("Box1Shelf", At(-8, 1));
  // However many restarts went by, the shelf has a single box to give, so taking it empties the
  // shelf.
  EXPECT_FALSE(stands()) << "there was one new box";
}

TEST_F(ContestHallway, AStickerCabinetIsARingOfPages) {
  auto page = [] { return ShownPage({"StickerPage1", "StickerPage2", "StickerPage3"}); };
  EXPECT_EQ(page(), "StickerPage1");
  for (auto shown : {"StickerPage3", "StickerPage2", "StickerPage1"}) {
    Tap("StickersBack");
    EXPECT_EQ(page(), shown);
  }
  for (auto shown : {"StickerPage2", "StickerPage3", "StickerPage1"}) {
    Tap("StickersNext");
    EXPECT_EQ(page(), shown);
  }
}

TEST_F(ContestHallway, TheShopsLogosAnswer) {
  auto colour = [] { return Get<SpriteRenderer>("FlowerLogo/Flower2").color; };
  Color first = colour();
  Tap("FlowerLogo");
  Tap("FlowerLogo");
  Wait(0.5f);
  // Two quick taps count as one step. Four more, each given time to fade, bring the first colour
  // back, so the ring has five steps.
  EXPECT_NEAR(colour().b, 0x41 / 255.f, 0.01f) << "no second press while it fades";
  for (int taps = 0; taps < 4; ++taps) {
    Tap("FlowerLogo");
    Wait(0.5f);
  }
  EXPECT_EQ(colour(), first);

  auto lean = [] { return Thing("MakeUpLogo/Sign").transform.LocalAngle(); };
  Tap("MakeUpLogo");
  Wait(0.2f);
  EXPECT_GT(lean(), 5);
  Restart();
  EXPECT_EQ(lean(), 0);
  Tap("MakeUpLogo");
  // Angles run from 0 to 360, so 345 to 355 is a lean of 5 to 15 degrees to the other side.
  EXPECT_TRUE(WaitUntil([&] { return lean() > 345 && lean() < 355; })) << "and to the other side";
  EXPECT_TRUE(WaitUntil([&] { return lean() == 0; }));
}

TEST_F(ContestHallway, AWinnersPictureSwings) {
  Go("Square");
  auto lean = [] { return Thing("Winner2").transform.LocalAngle(); };
  for (int tap : {1, 2}) {
    Tap("Winner2");
    // The picture swings first to between -20 and -16 degrees, then less far to the other side,
    // and comes to rest at exactly 0. The second tap checks that it can be set going again.
    EXPECT_TRUE(WaitUntil([&] { return lean() > 340 && lean() < 344; }, 1)) << tap;
    EXPECT_TRUE(WaitUntil([&] { return lean() > 14 && lean() < 18; }, 1)) << tap;
    EXPECT_TRUE(WaitUntil([&] { return lean() == 0; }, 1)) << tap;
    Wait(0.1f);
  }
}

}
