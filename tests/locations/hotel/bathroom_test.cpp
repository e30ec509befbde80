/*
 * Plays with the toilet, the paper rolls and the shower by gestures, then checks what is shown,
 * heard or within reach. SetUp enters the Toilet room for each test, and after a Restart the tests
 * enter it again before they go on. A Wait between a gesture and its check gives movements and
 * timed effects their time, so the order of the steps matters.
 */
#include "locations/hotel/bathroom.h"

#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/toilet_paper.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

class HotelBathroom : public Hotel {
 protected:
  void SetUp() override { Go("Toilet"); }
};

TEST_F(HotelBathroom, TheLidCantBeShutOnWhoeverSitsThereAlsoAfterARestart) {
  Carry("CH_HotelLifeguard", "Toilet/Seat");
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    if (isRestarted) {
      Restart();
      Go("Toilet");
      Wait(0.5f);
    }
    EXPECT_FALSE(CanTouch("Toilet/Hinge/ToiletLid"));
  }
  Sounds();
  Carry("CH_HotelLifeguard", At(12, 0.5f));
  EXPECT_TRUE(Heard("flush"));
  Go("Toilet");
  Tap("Toilet/Hinge/ToiletLid");
  Wait(0.6f);
  EXPECT_TRUE(Thing("Toilet/Down").IsActiveSelf());
  EXPECT_FALSE(Thing("Toilet/Up").IsActiveSelf());
}

TEST_F(HotelBathroom, WhatLiesInTheBowlIsBackWhenTheLidIsOpenAgain) {
  Carry("PoolSponge", "Toilet/Water");
  Wait(1.5f);
  Tap("Toilet/Hinge/ToiletLid");
  // The first pass restarts 0.15 s after the tap on the lid, the second after a full second more.
  // Both must find the lid down and the sponge out of reach at once.
  for (float leftAfter : {0.15f, 1.f}) {
    Wait(leftAfter);
    Restart();
    Go("Toilet");
    Wait(0.2f);
    EXPECT_TRUE(Thing("Toilet/Down").IsActiveSelf());
    EXPECT_FALSE(CanTouch("PoolSponge"));
  }
  Tap("Toilet/Hinge/ToiletLid");
  Wait(1);
  EXPECT_TRUE(CanTouch("PoolSponge"));
  EXPECT_TRUE(IsIn("PoolSponge", "Toilet/Water"));
}

TEST_F(HotelBathroom, ARollThatIsFlushedAwayBelowTheLidIsSeenOnTheShelfAgain) {
  Carry("PaperRoll1", "Toilet/Water");
  Wait(1.5f);
  Tap("Toilet/Hinge/ToiletLid");
  Wait(1);
  Tap("Toilet/Flush");
  Wait(3);
  EXPECT_TRUE(IsIn("PaperRoll1", "PaperShelf/Board"));
  EXPECT_EQ(Picture("PaperRoll1"), "roll");
}

TEST_F(HotelBathroom, OnlyFullRollsStandOnTheShelf) {
  for (auto roll : {"PaperRoll1", "PaperRoll2", "PaperRoll3"}) EXPECT_TRUE(IsIn(roll, "PaperShelf/Board")) << roll;
  Carry("PaperRoll1", "Holder/Bar");
  Wait(0.5f);
  for (int i = 1; i <= 5; ++i) {
    Tap("PaperRoll1/Pieces");
    Wait(1.2f);
  }
  EXPECT_TRUE(Get<Extensions::TYEToiletPaper>("PaperRoll1").isEmpty);
  Get<TYDraggableObject>("PaperRoll1").DestroyMe();
  Wait(3);
  // Three seconds alone don't bring the used-up roll back. It returns once its five pieces, Piece1
  // to Piece5, are gone too.
  EXPECT_FALSE(IsIn("PaperRoll1", "PaperShelf/Board"));
  EXPECT_FALSE(CanTouch("PaperRoll1"));
  for (int i = 1; i <= 5; ++i) Get<TYDraggableObject>(Text("Piece", i)).DestroyMe();
  Wait(1);
  EXPECT_TRUE(IsIn("PaperRoll1", "PaperShelf/Board"));
  EXPECT_TRUE(CanTouch("PaperRoll1"));
}

TEST_F(HotelBathroom, TheShowerRinsesOnlyWhileItRuns) {
  auto& shampoo = Thing("PoolShampoo");
  Carry("CH_HotelDiverBoy", "Shower/Place");
  Hold(shampoo, "CH_HotelDiverBoy/Sprites/Hat", 1);
  ASSERT_TRUE(Person("CH_HotelDiverBoy").hasShampooPS());
  // These 7 s are longer than the 6.5 s under running water below, so the foam can't have gone by
  // time alone.
  Wait(7);
  EXPECT_TRUE(Person("CH_HotelDiverBoy").hasShampooPS());
  Tap("Shower/Faucet");
  Wait(6.5f);
  EXPECT_FALSE(Person("CH_HotelDiverBoy").hasShampooPS());
}

}
