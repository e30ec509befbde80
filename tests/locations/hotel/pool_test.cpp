/*
 * Drops people and toys into the pool and checks where they come to rest, how the diving board and
 * the slide lead there, and when a whale pistol squirts. Heights are taken at the lowest point of
 * a thing, against the water's surface or the ground below it. Most tests break off a movement by
 * a restart or a new grip, since what was under way must end in a proper place.
 */
#include "core/sockets/socket.h"
#include "core/toys/physics_link.h"
#include "extensions/characters/character_controller.h"
#include "locations/hotel/pool_props.h"
#include "locations/hotel/swimming_pool.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

class Pool : public Hotel {
 protected:
  void SetUp() override { Go("Pool"); }
  static float Foot(const char* toy) { return Get<TYPhysics>(toy).Bottom(); }
  // Things float a little below the surface: the ring at 3.05 - 0.05 = 3.0 and the duck at 3.05 -
  // 0.2 = 2.85. The boy without a ring stands on the ground at 2.35.
  static constexpr float surface = 3.05f, ground = 2.35f;
};

TEST_F(Pool, ThingsAndWhoHasARingFloatAndOthersStandAlsoAfterARestart) {
  PutPerson(CharacterBodyType::Adult, CharacterGender::Male, At(-1, 0.5f), "CH_Swimmer");
  Wait(0.2f);
  Carry("PoolRing", "CH_Swimmer/Sprites/Neck");
  Carry("CH_Swimmer", At(-1, 5));
  Carry("CH_HotelDiverBoy", At(-4, 2.8f));
  Carry("PoolDuck1", At(-6, 6));
  auto expectAtRest = [] {
    EXPECT_NEAR(Foot("PoolRing"), surface - 0.05f, 0.03f);
    EXPECT_NEAR(Foot("CH_HotelDiverBoy"), ground, 0.03f);
    EXPECT_NEAR(Foot("PoolDuck1"), surface - 0.2f, 0.03f);
    for (auto toy : {"CH_Swimmer", "CH_HotelDiverBoy", "PoolDuck1"}) EXPECT_TRUE(IsIn(toy, "SwimmingPool")) << toy;
  };
  Wait(2);
  expectAtRest();
  Restart();
  Go("Pool");
  Sounds();
  Wait(1);
  // Those who were in the water already must not splash into it again when the room is restored.
  EXPECT_FALSE(Heard("splash"));
  expectAtRest();
}

TEST_F(Pool, WhatIsLeftWhileItPopsUpIsAtRestAfterwards) {
  for (float seconds : {0.1f, 0.3f, 0.6f}) {
    SCOPED_TRACE(seconds);
    Carry("PoolDuck1", At(-6, 3));
    Wait(seconds);
    Restart();
    Go("Pool");
    // Checked without a Wait: the duck must lie at its height at once, wherever it was on its way.
    EXPECT_NEAR(Foot("PoolDuck1"), surface - 0.2f, 0.03f);
  }
}

TEST_F(Pool, TheBoardAndTheSlideEndInTheWaterAlsoAfterARestart) {
  for (auto way : {"DivingBoard/Board/Tip", "Slide/Top"}) {
    // Zero stands for a pass without a restart; the others break off the jump or the slide early
    // and later.
    for (float leftAfter : {0.f, 0.1f, 0.5f}) {
      SCOPED_TRACE(Text(way, " ", leftAfter));
      Carry("CH_HotelDiverBoy", way);
      if (leftAfter > 0) {
        Wait(leftAfter);
        Restart();
        Go("Pool");
      }
      Wait(3);
      EXPECT_TRUE(IsIn("CH_HotelDiverBoy", "SwimmingPool/Swimmers"));
      EXPECT_EQ(Person("CH_HotelDiverBoy").charState(), CharState::Standing);
    }
  }
}

TEST_F(Pool, WhoComesIntoTheWaterHidesNobodyThere) {
  for (auto way : {"DivingBoard/Board/Tip", "Slide/Top"}) {
    for (auto child : {"CH_HotelDiverBoy", "CH_HotelLifeguard"}) {
      Carry(child, way);
      Wait(3);
    }
    // Both came the same way, so without making room the second would end on the first.
    EXPECT_GT(std::abs(Position("CH_HotelDiverBoy").x - Position("CH_HotelLifeguard").x), 0.5f) << way;
  }
}

TEST_F(Pool, WhoIsTakenOffOnTheWayIsLeftAlone) {
  for (auto way : {"DivingBoard/Board/Tip", "Slide/Top"}) {
    SCOPED_TRACE(way);
    Carry("CH_HotelDiverBoy", way);
    Wait(0.1f);
    Carry("CH_HotelDiverBoy", "DeckChair1/Seat");
    // Long enough for the jump or the slide to have ended, so a leftover step of it would pull the
    // boy off his chair. The way must also be free for the next one.
    Wait(3);
    EXPECT_TRUE(IsIn("CH_HotelDiverBoy", "DeckChair1/Seat"));
    EXPECT_TRUE(Get<TYSocket>(way).Collider()->IsEnabled());
  }
}

TEST_F(Pool, AWhaleSquirtsInAHandThatGetsItButNotAfterARestart) {
  auto squirts = [] {
    return Get<Custom::Hotel::TYEWaterpistol>("WhalePistol1").particle->ParticleSystem()->IsPlaying();
  };
  Carry("WhalePistol1", "CH_HotelDiverBoy/Sprites/LeftHand");
  EXPECT_TRUE(squirts());
  EXPECT_EQ(Picture("WhalePistol1"), "whale-pistol-denim-held");
  Restart();
  Go("Pool");
  // The squirt belongs to the moment of taking hold, so it doesn't start again when the room is
  // restored.
  EXPECT_FALSE(squirts());
  Carry("WhalePistol1", At(-7, 0.6f));
  EXPECT_EQ(Picture("WhalePistol1"), "whale-pistol-denim");
}

}
