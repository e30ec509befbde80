#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class ContestWardrobe : public PlayedApp {
 protected:
  ContestWardrobe() : PlayedApp("beauty-contest") {}

  static constexpr auto man = "CH_ContestGoldenMan";
  static constexpr auto platform = "Platform";

  static std::string RoomOf(const Which& thing) {
    for (Transform* each = &Thing(thing).transform; each; each = each->ParentPointer()) {
      if (each->object.name == "Stage" || each->object.name == "Wardrobe") return each->object.name;
    }
    return {};
  }
  void Ride(std::string_view from) {
    Go(from);
    Tap(Text(from, "Lift/LiftButton"));
  }
};

TEST_F(ContestWardrobe, TheLiftTakesThoseWhoStandOnItBetweenItsRooms) {
  Go("Stage");
  Carry(man, "Platform/RightFloor");
  EXPECT_FALSE(Thing("StageLift/AfterTheLift").IsActive());
  // From either room, up and down.
  for (auto [from, to] :
       {std::pair{"Stage", "Wardrobe"}, {"Stage", "Stage"}, {"Wardrobe", "Wardrobe"}, {"Wardrobe", "Stage"}}) {
    Ride(from);
    Tap(Text(from, "Lift/LiftButton"));
    Wait(3);
    EXPECT_EQ(RoomOf(platform), to);
    EXPECT_EQ(Thing("StageLift/AfterTheLift").IsActive(), std::string_view(to) == "Wardrobe");
    Go(to);
    EXPECT_TRUE(IsIn(man, platform));
    EXPECT_TRUE(CanTouch(man));
    EXPECT_NEAR(Position(man).x, Position("Platform/RightFloor").x, 0.01f) << "in the middle of their floor";
  }
}

TEST_F(ContestWardrobe, ALiftLeftOnItsWayHasArrivedAndStartsAtTheStage) {
  Go("Stage");
  Carry(man, "Platform/LeftFloor");
  int gate = Get<SpriteRenderer>("StageLift/Opening/Gate").sortingOrder;
  Ride("Stage");
  Wait(1);
  EXPECT_GT(Get<SpriteRenderer>("StageLift/Opening/Gate").sortingOrder, gate);
  Pause();
  EXPECT_EQ(RoomOf(platform), "Wardrobe");
  EXPECT_EQ(Get<SpriteRenderer>("StageLift/Opening/Gate").sortingOrder, gate);
  Restart();
  EXPECT_EQ(RoomOf(platform), "Stage");
  Go("Stage");
  EXPECT_TRUE(IsIn(man, platform));
  EXPECT_GT(Position(man).y, 1.5f);
  Carry(man, At(9, 0.6f));
  EXPECT_FALSE(IsIn(man, platform));
}

TEST_F(ContestWardrobe, ClosetCurtainsShutAndOpenAlsoWhenTheyAreLeftInBetween) {
  Go("Wardrobe");
  auto isShut = [] {
    bool isDrawn = Thing("ClosetCurtains/Drawn").IsActive();
    for (auto gathered : {"GatheredLeft", "GatheredRight"}) EXPECT_EQ(Thing(gathered).IsActive(), !isDrawn);
    for (auto piece : {"Left1", "Right3"}) EXPECT_EQ(Thing(Text("ClosetCurtains/", piece)).IsActive(), isDrawn);
    return isDrawn;
  };
  Tap("GatheredRight");
  Wait(1);
  EXPECT_TRUE(isShut());
  EXPECT_FALSE(CanTouch("VelvetSuit"));
  Tap("ClosetCurtains/Drawn");
  Wait(0.2f);
  Pause();
  EXPECT_FALSE(isShut());
  Tap("GatheredLeft");
  Wait(0.2f);
  Restart();
  EXPECT_TRUE(isShut());
  Tap("ClosetCurtains/Drawn");
  Wait(1);
  EXPECT_FALSE(isShut());
  EXPECT_TRUE(CanTouch("VelvetSuit"));
}

TEST_F(ContestWardrobe, ATissueSticksOutOfTheBoxUntilTheLastOneIsOut) {
  Go("Wardrobe");
  auto sticksOut = [] { return Get<SpriteRenderer>("TissueBox/Next").IsEnabled(); };
  for (float x : {6.5f, 7.5f, 9.5f, 10.5f}) {
    EXPECT_TRUE(sticksOut());
    Carry("TissueBox", At(x, 0.5f));
  }
  EXPECT_FALSE(sticksOut());
  Restart();
  EXPECT_FALSE(sticksOut());
  Get<TYDraggableObject>("Tissue2").DestroyMe();
  Wait(0.1f);
  EXPECT_TRUE(sticksOut());
}

}
