#include "extensions/behaviours/sockets/accept_filters.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "tests/fixtures/bare_room.h"

namespace Tillory::Test {

class AcceptFilters : public BareRoom {};

TEST_F(AcceptFilters, BoxesTakeOnlyWhatTheyAllowAlsoAfterARestart) {
  Restart();
  struct Case {
    const char *toy, *box;
    bool isTaken;
  };
  for (auto [toy, box, isTaken] : {Case{"Cheese", "BallsOnly", false},
                                   {"RedBall", "BallsOnly", true},
                                   {"Cheese", "NoFood", false},
                                   {"ShyDuck", "CatsBox", false},
                                   {"Cheese", "CatsBox", true},
                                   {"ShyDuck", "NoFood", true}}) {
    Go(box);
    Carry(toy, Position(box) + Vector2{0, 1}), Wait(1);
    EXPECT_EQ(IsIn(toy, box), isTaken) << toy << " over " << box;
    if (!isTaken) Carry(toy, Position(box) + Vector2{1, -1.4f});
  }
}

TEST_F(AcceptFilters, TagsComeBeforeNumbersAndNumbersBeforeTexts) {
  SceneObject& toy = Add("toys/ball", 12, "Marble");
  toy.tag = "Glass";
  auto& filter = Add("furniture/hook", 15, "Peg").AddComponent<Extensions::TYEAllowDraggable>();
  auto isIgnored = [&] { return filter.HandleIgnore(Toy(toy), {}); };
  filter.useInt = filter.useString = true;
  EXPECT_FALSE(isIgnored()) << "it has no data";
  auto& data = toy.AddComponent<Extensions::TYEDataHolder>();
  data.ints = -7, data.strings = "Round";
  filter.stringVal = {"round"};
  EXPECT_TRUE(isIgnored()) << "its number isn't listed";
  filter.intVal = {"-7"};
  EXPECT_FALSE(isIgnored());
  filter.ignoreInt = true;
  EXPECT_TRUE(isIgnored());
  filter.useTag = true, filter.tagName = {"Glass"};
  EXPECT_TRUE(isIgnored()) << "capitals in the list never match";
  filter.tagName = {"glass"};
  EXPECT_FALSE(isIgnored());
  filter.ignoreTag = true, filter.useInt = false;
  EXPECT_TRUE(isIgnored());
  filter.useTag = false;
  EXPECT_FALSE(isIgnored()) << "its text is listed";
}

class LookInSocket : public BareRoom {};

TEST_F(LookInSocket, ScarfHangsDownUntilItIsTaken) {
  Carry("Scarf", "Hooks"), Wait(0.5f);
  Restart();
  EXPECT_EQ(Picture("Scarf"), "scarf-hanging");
  EXPECT_GT(Toy("Scarf").Physics()->DraggableCollider()->Bounds().size.y, 1.3f);
  Carry("Scarf", At(6, 1));
  EXPECT_EQ(Picture("Scarf"), "scarf-rolled");
  EXPECT_LT(Toy("Scarf").Physics()->DraggableCollider()->Bounds().size.y, 0.7f);
}

TEST_F(LookInSocket, FlowerOpensOverTheVaseAndInIt) {
  Keep("Flower", "Vase");
  EXPECT_EQ(Picture("Flower"), "flower-open");
  LetGo(), Wait(0.5f);
  Restart();
  EXPECT_EQ(Picture("Flower"), "flower-open");
  Carry("Flower", At(6, 1));
  EXPECT_EQ(Picture("Flower"), "flower-closed");
}

}
