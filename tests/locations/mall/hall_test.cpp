#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/made_assets.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/photo_booth.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pens.h"
#include "extensions/pets/pet_controller.h"
#include "locations/mall/received_reactions.h"
#include "locations/mall/socket_placing.h"
#include "locations/mall/tap_effects.h"
#include "tests/fixtures/mall.h"

namespace Tillory::Test {

using namespace Custom;

class MallHall : public Mall {
 protected:
  MallHall() { Go("Hall"); }

  void Board(const char* who) {
    for (auto step : {"Step1", "Step2", "Step3"}) {
      if (Get<TYSocket>(step).Count() == 0) return Carry(who, step);
    }
  }
  static bool IsOnAStep(const char* who) { return static_cast<bool>(Get<TYDraggableObject>(who).HoldingSocket()); }
  static bool Hums() { return Get<TYCMallSoundManager>("Escalator").IsPlaying(); }

  static Ref<Sprite> PhotoOn(const Which& print) { return Get<TYSprites>(print).MainSprite()->sprite; }
  static Ref<TYDraggableObject> PrintInSlot() { return Get<TYSocket>("PhotoBooth/Slot").FirstToy(); }
  static size_t Jets(const char* fish) { return Thing(fish).GetComponentsBelow<ParticleSystem>().size(); }

  // A socket for toys, with one more component.
  template <class T>
  static T& PutBox() {
    auto& box = Put("furniture/toybox", At(9, 0.6), "Box");
    auto& socket = Get<TYSocket>(box);
    socket.MoveAnimation = false;
    return socket.object.AddComponent<T>();
  }
};

TEST_F(MallHall, TwoRideTheEscalatorUpAndOneDownAgain) {
  Board("CH_MallGirl");
  Board("CH_MallShopper");
  ASSERT_TRUE(WaitUntil([] { return !IsOnAStep("CH_MallGirl"); }));
  EXPECT_EQ(Room(), "Arcade");
  WaitFrames(3);
  EXPECT_TRUE(Hums());
  Wait(4);
  EXPECT_FALSE(Hums());
  for (auto who : {"CH_MallGirl", "CH_MallShopper"}) {
    EXPECT_TRUE(IsIn(who, "Arcade")) << who;
    EXPECT_TRUE(Person(who).addToMenu);
  }
  EXPECT_NEAR(Position("CH_MallGirl").x, Position("UpperLanding").x - 1.4f, 0.05f);
  EXPECT_NEAR(std::abs(Position("CH_MallShopper").x - Position("CH_MallGirl").x), 1, 0.5f);  // beside the girl
  EXPECT_EQ(Position("Step3"), Position("UpperLanding"));

  Board("CH_MallGamer");
  Wait(8);
  EXPECT_EQ(Room(), "Hall");
  EXPECT_NEAR(Position("CH_MallGamer").x, Position("LowerLanding").x - 1.4f, 0.05f);
  EXPECT_EQ(Position("Step1"), Position("LowerLanding"));
}

TEST_F(MallHall, WhoIsLiftedOffTheEscalatorEndsTheRide) {
  Board("CH_MallGirl");
  Wait(0.5f);
  Carry("CH_MallGirl", At(-2, 0.6));
  Wait(4);
  EXPECT_EQ(Room(), "Hall");
  EXPECT_FALSE(Hums());
  for (auto step : {"Step1", "Step2", "Step3"}) EXPECT_EQ(Position(step), Position("LowerLanding"));
}

TEST_F(MallHall, ASaveSetsRidersDownAlsoWhenAnEarlierOneHasArrived) {
  Board("CH_MallGirl");
  Board("CH_MallShopper");
  ASSERT_TRUE(WaitUntil([] { return !IsOnAStep("CH_MallGirl"); }));
  ASSERT_TRUE(IsOnAStep("CH_MallShopper"));
  Restart();
  Go("UpperLanding");
  Wait(2);
  EXPECT_TRUE(IsIn("CH_MallShopper", "Arcade"));
  EXPECT_NEAR(Position("CH_MallShopper").y, 1.1f, 0.1f);
  EXPECT_TRUE(Person("CH_MallShopper").addToMenu);

  Board("CH_MallGamer");
  Wait(2);  // all but out of sight
  Pause();
  Wait(6);
  EXPECT_EQ(Room(), "Arcade");
  EXPECT_FALSE(Hums());
  EXPECT_NEAR(Position("CH_MallGamer").y, 1.1f, 0.1f);
}

TEST_F(MallHall, ARiderArrivesWithoutTheCameraWhenThatHasGoneToTheTitleOrTheMap) {
  // The second one goes beside the first.
  for (auto [who, room, beside] : {std::tuple{"CH_MallGirl", "MainMenu", 0.f}, {"CH_MallShopper", "GPS", 1.5f}}) {
    Go("Hall");
    Board(who);
    Go(room);
    Wait(7);
    EXPECT_EQ(Room(), room);
    Go("UpperLanding");
    Wait(1);
    EXPECT_TRUE(IsIn(who, "Arcade")) << who;
    EXPECT_NEAR(Position(who).x, Position("UpperLanding").x - 1.4f + beside, 0.05f);
    EXPECT_NEAR(Position(who).y, 1.1f, 0.1f);
    EXPECT_TRUE(CanTouch("CH_MallGirl") && CanTouch(who));
  }
}

TEST_F(MallHall, TwoHundredPhotographsKeepNoMorePicturesThanTen) {
  Carry("CH_MallGirl", "PhotoBooth/Seat");
  Tap("PhotoBooth/Curtain");
  auto take = [&](int photographs) {
    for (; photographs > 0; --photographs) {
      auto before = PrintInSlot();
      Get<TYCMallPhotoBooth>("PhotoBooth").GenerateNewItem();
      WaitFrames(2);
      EXPECT_TRUE(PrintInSlot() && PrintInSlot() != before && PhotoOn(PrintInSlot())->number == 0);
    }
    return MadeAssets::Count();
  };
  size_t atFirst = take(0), afterTen = take(10);
  EXPECT_GT(afterTen, atFirst);
  EXPECT_EQ(take(190), afterTen);
}

TEST_F(MallHall, TheBoothPhotographsOnlyBehindItsCurtainAndPrintsShowTemplatesAfterRestarts) {
  Tap("PhotoBooth/Curtain");
  Wait(2);
  EXPECT_FALSE(PrintInSlot()) << "nobody is in it";
  Tap("PhotoBooth/Curtain");
  Wait(1);
  Carry("CH_MallGirl", "PhotoBooth/Seat");
  Wait(2);
  EXPECT_FALSE(PrintInSlot()) << "it is open";

  for (auto shown : {"smile-1", "smile-2"}) {
    Tap("PhotoBooth/Curtain");
    Wait(1.8f);  // it is on its way out
    ASSERT_TRUE(PrintInSlot());
    EXPECT_FALSE(PhotoOn(PrintInSlot())->name.ends_with("smile-1"));
    Restart();
    Go("PhotoBooth");
    EXPECT_TRUE(PhotoOn(PrintInSlot())->name.ends_with(shown));
    EXPECT_NEAR(Distance(Position(PrintInSlot()), Get<TYCMallPhotoBooth>("PhotoBooth").moveTo), 0, 0.01f);
    Tap("PhotoBooth/Curtain");
    Wait(1);
  }
}

TEST_F(MallHall, APrintThatIsTakenEarlyStaysWhereItIsPutAndCanBeThrownAway) {
  auto& booth = Get<TYCMallPhotoBooth>("PhotoBooth");
  Carry("CH_MallGirl", "PhotoBooth/Seat");
  for (auto [delay, slide] : {std::pair{3.f, 1.f}, {0.f, 4.f}}) {  // before its slide, and during it
    booth.photoDelay = delay;
    booth.duration = slide;
    Tap("PhotoBooth/Curtain");
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(PrintInSlot()); }));
    WaitFrames(3);
    auto print = PrintInSlot();
    Carry(print, At(-17, 0.5));
    Wait(5);
    EXPECT_NEAR(Position(print).x, At(-17, 0).x, 0.1f) << delay;
    Carry(print, "Rest/Bin");
    Wait(2);
    EXPECT_FALSE(print->Active());
    Tap("PhotoBooth/Curtain");
    Wait(1);
  }
}

TEST_F(MallHall, TheBoothKnowsItsCurtainHoweverFastItIsTapped) {
  Get<Extensions::TYEClickObjectAnimation>("PhotoBooth/Curtain").frameSpeed = 0.5f;
  Tap("PhotoBooth/Curtain");
  Tap("PhotoBooth/Curtain");
  Wait(2);
  EXPECT_EQ(Picture("PhotoBooth/Curtain"), "booth-curtain-closed");
  EXPECT_FALSE(Get<TYCMallPhotoBooth>("PhotoBooth").isOpen);
}

TEST_F(MallHall, TheMerryGoRoundTurnsAndHoldsWithItsRider) {
  Carry("CH_MallGirl", "Saddle1");
  Vector2 before = Position("CH_MallGirl");
  Tap("RideKnob");
  Wait(2);
  Tap("RideKnob");
  Vector2 held = Position("CH_MallGirl");
  EXPECT_GT(held.x, before.x + 1.5f);
  Wait(1);
  EXPECT_EQ(Position("CH_MallGirl"), held);
  Restart();
  Go("MerryGoRound");
  Wait(1);
  held = Position("CH_MallGirl");
  Tap("RideKnob");
  Wait(2.5f);
  EXPECT_GT(Distance(Position("CH_MallGirl"), held), 0.5f);
}

TEST_F(MallHall, EverySecondTapMakesAllFishSpoutAndNoneStaysDeafAfterARestart) {
  Tap("LeftFish");
  EXPECT_EQ(Jets("LeftFish"), 1u);
  EXPECT_EQ(Jets("RightFish"), 0u);
  EXPECT_FALSE(CanTouch("LeftFish"));
  Tap("TopFish");
  EXPECT_EQ(Jets("TopFish"), 1u);
  ASSERT_EQ(Jets("RightFish"), 1u);
  EXPECT_NEAR(Distance(Position(Get<ParticleSystem>("RightFish")), Position("RightFish")), 1.15f, 0.01f);
  Wait(3.2f);
  EXPECT_EQ(Jets("Fountain"), 0u);
  Tap("LeftFish");
  Restart();
  EXPECT_TRUE(CanTouch("LeftFish"));
}

TEST_F(MallHall, PensTakeTheirKindsAndShowThemAlsoAfterARestart) {
  Restart();
  Go("Hutch");
  Carry("ShopBunny", Position("PetMat") + Vector2{0, 1.2f});
  Wait(1);
  EXPECT_EQ(Get<Extensions::TYEPetController>("ShopBunny").charState(), CharState::Sitting);
  for (auto [pet, pen, isTaken] : {std::tuple{"ShopDog", "Hutch", false},
                                   {"ShopCat", "Kennel", false},
                                   {"ShopCat", "Hutch", true},
                                   {"ShopDog", "Kennel", true}}) {
    Carry(pet, Position(pen) + Vector2{0, 0.5f});
    Wait(1);
    EXPECT_EQ(IsIn(pet, pen), isTaken) << pet << " in " << pen;
    if (!isTaken) Carry(pet, Position(pet) - Vector2{6, 0.5f});
  }
  EXPECT_EQ(Picture("Hutch/Logo"), "cat");
}

TEST_F(MallHall, TheKennelIsHeardUntilItIsLeft) {
  auto& barks = Get<TYCMallReceiveSound>("Kennel");
  barks.delays = {1, 1};
  barks.sounds = {Get<TYCMallPhotoBooth>("PhotoBooth").sound};  // none that the dog makes itself
  Carry("ShopDog", "Kennel/Straw");
  for (int i = 0; i < 2; ++i) {
    Sounds();
    Wait(1.1f);
    EXPECT_TRUE(Heard("shutter"));
  }
  Carry("ShopDog", At(10, 0.6));
  Sounds();
  Wait(3);
  EXPECT_FALSE(Heard("shutter"));
}

TEST_F(MallHall, TheTrolleyTakesChildrenButNoPets) {
  Carry("ShopCat", Position("ChildSeat"));
  Wait(1);
  EXPECT_FALSE(IsIn("ShopCat", "Trolley"));
  Carry("CH_MallGirl", "ChildSeat");
  EXPECT_TRUE(IsIn("CH_MallGirl", "Trolley"));
}

TEST_F(MallHall, AToyKeepsItsOwnPlaceOverARestartAndOthersFallOut) {
  auto& places = PutBox<TYCMallSocketPositions>();
  auto &hole = SceneObject::Create("Hole", &places.transform), &peg = SceneObject::Create("Peg", &places.transform);
  hole.transform.SetLocalPosition({0.5f, 0.2f, 0});
  peg.transform.SetLocalPosition({0.5f, 0.4f, 0});
  places.items = {{"Duck", hole.transform, {{"Sprites", peg.transform}}}};
  Put("toys/duck", At(7, 0.4), "Duck");
  Put("toys/ball", At(6, 0.4), "Ball");
  Wait(0.2f);
  Carry("Ball", "Box/Inside");
  EXPECT_EQ(Get<TYSocket>("Box").Count(), 0);
  Carry("Ball", At(6, 0.4));
  Carry("Duck", "Box/Inside");
  Restart();
  EXPECT_EQ(Get<TYSocket>("Box").Count(), 1);
  EXPECT_NEAR(Distance(Position("Duck"), Position("Hole")), 0, 0.01f);
  EXPECT_NEAR(Distance(Position("Duck/Sprites"), Position("Peg")), 0, 0.01f);
  Carry("Duck", At(7, 0.4));
  Wait(1);
  EXPECT_NEAR(Distance(Position("Duck/Sprites"), Position("Duck")), 0, 0.01f);
}

TEST_F(MallHall, ASocketTurnsItsToyChangesItsOrderAndWakesAPictureUntilItIsLeft) {
  auto& order = PutBox<TYCMallSocketSortOrder>();
  order.defaultSortOrder = 0;
  order.onReceiveSortOrder = 7;
  order.object.AddComponent<TYCMallReceivedRotation>().rotation = 30;
  auto& backdrop = Put("tap", At(9, 5), "Backdrop");
  auto& cycle = backdrop.AddComponent<TYCMallOnClickSprite>();
  cycle.spriteRenderer = backdrop.AddComponent<SpriteRenderer>();
  cycle.sprites = {Get<SpriteRenderer>("LeftFish").sprite, nullptr, Get<SpriteRenderer>("TopFish").sprite};
  backdrop.GetComponent<BoxCollider>()->SetSize({1, 1});
  auto& reset = order.object.AddComponent<TYCMallOnRemoveResetSprite>();
  reset.rOnClickSprite.found = cycle;
  reset.socket = order.Socket();
  Put("toys/duck", At(7, 0.4), "Duck");
  Wait(0.2f);
  EXPECT_FALSE(CanTouch(backdrop));

  Carry("Duck", "Box/Inside");
  Wait(0.5f);
  EXPECT_EQ(order.Socket()->SortingOrder(), 7);
  EXPECT_NEAR(Get<TYDraggableObject>("Duck").LocalRotation(), 30, 0.1f);
  for (auto shown : {"", "fish-honey", "fish-apricot", ""}) {
    Tap(backdrop);
    EXPECT_EQ(Picture(backdrop), shown);
  }
  Carry("Duck", At(7, 0.4));
  EXPECT_EQ(order.Socket()->SortingOrder(), 0);
  EXPECT_EQ(Picture(backdrop), "fish-apricot");
  EXPECT_FALSE(CanTouch(backdrop));
}

TEST_F(MallHall, ASeatTakesTheOrderOfItsSittersSize) {
  auto& seat = Get<TYSocket>("Saddle1");
  seat.object.AddComponent<TYCMallSocketOrderByCharacter>().items = {{CharacterBodyType::Child, 3},
                                                                     {CharacterBodyType::Child, 4}};
  for (auto [who, order] : {std::pair{"CH_MallGirl", 3}, {"CH_MallShopper", 11}}) {
    Carry(who, seat);
    EXPECT_EQ(seat.SortingOrder(), order);
    Carry(who, At(-4, 0.5));
    EXPECT_EQ(seat.SortingOrder(), 11);
  }
}

}
