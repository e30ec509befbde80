#include "locations/park/moles.h"

#include "core/rooms/camera_manager.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"
#include "engine/input/touches.h"
#include "locations/park/catching.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class ParkGames : public PlayedApp {
 protected:
  ParkGames() : PlayedApp("park") {}

  static int Number(const char* counter) { return std::stoi(Get<WorldText>(counter).text); }
  static Vector2 OnScreen(Vector2 place) {
    return Vector2(TYCameraManager::Instance()->GameCamera().WorldToScreen(Vector3(place)));
  }
  void Poke(const Which& thing) {
    Touches::Down(7, OnScreen(Position(thing) + Vector2{0, 1}));
    WaitFrames(2);
    Touches::Up(7);
    WaitFrames(1);
  }
};

class Moles : public ParkGames {
 protected:
  Moles() {
    Go("Moles");
    TYCFrosk1WhackAMoleSettings::timeBonusChance = 0;
    Tap("Moles/Booth/PlayScreen/Play");
  }
  ~Moles() override { TYCFrosk1WhackAMoleSettings::timeBonusChance = 20; }

  // One that has just risen.
  TYCFrosk1Mole& Next() {
    auto up = [] {
      return std::ranges::find_if(TYCFrosk1MoleFactory::moles, [](auto& mole) {
        return mole->isActive && mole->LocalPositionY() > -0.2f && Picture(mole) == "mole";
      });
    };
    EXPECT_TRUE(WaitUntil([&] { return up() != TYCFrosk1MoleFactory::moles.end(); }));
    return **up();
  }
};

TEST_F(Moles, CountOnceEachAsTheyAreHit) {
  auto& mole = Next();
  Poke(mole);
  EXPECT_EQ(Picture(mole), "mole-hit");
  EXPECT_TRUE(WaitUntil([] { return Get<TYCFrosk1WhacAMoleHammer>("Mallet").isAnimating; }, 1));
  Poke(mole);  // on its way down
  Wait(1.5f);
  EXPECT_FALSE(mole.isActive);
  EXPECT_EQ(Number("Moles/Booth/Counters/Points"), 1);
}

TEST_F(Moles, BringAClockOrACloudAlong) {
  for (bool isClock : {true, false}) {
    SCOPED_TRACE(isClock);
    auto& mole = Next();
    mole.timeBonusSpriteRenderer->SetEnabled(isClock);
    mole.bombSpriteRenderer->SetEnabled(!isClock);
    int before = Number("Moles/Booth/Counters/Seconds");
    Poke(mole);
    Wait(1);
    EXPECT_NEAR(Number("Moles/Booth/Counters/Seconds") - before, isClock ? 4 : -6, 1);
    EXPECT_FALSE(mole.timeBonusSpriteRenderer->IsEnabled() || mole.bombSpriteRenderer->IsEnabled());
  }
}

TEST_F(Moles, GetQuickerUntilTheGameEnds) {
  auto& game = Get<TYCFrosk1WhacAMole>("Moles/Booth");
  Wait(21);
  EXPECT_NEAR(game.PopupSpeed(), 3.2f, 0.01f);
  EXPECT_NEAR(TYCFrosk1WhackAMoleSettings::spawnIntervall, 1, 0.01f);
  Wait(12);
  EXPECT_FALSE(game.IsPlaying());
  EXPECT_FLOAT_EQ(game.PopupSpeed(), 3);
  EXPECT_FLOAT_EQ(TYCFrosk1WhackAMoleSettings::afkTime, 1.5f);
  Wait(3);
  for (auto& mole : TYCFrosk1MoleFactory::moles) EXPECT_FALSE(mole->isActive);
}

TEST_F(Moles, WhoGoesOnHittingBesideTheResultDoesNotBeginANewGame) {
  auto& game = Get<TYCFrosk1Game>("Moles/Booth");
  game.StopGame();
  for (int i = 0; i < 3; ++i) {
    Wait(0.5f);
    Poke("Hole5");
  }
  Wait(0.4f);
  Tap("ResetScreen/Play");
  EXPECT_FALSE(game.IsPlaying());
}

class FruitCatch : public ParkGames {
 protected:
  FruitCatch() {
    Go("FruitCatch");
    Get<TYCFrosk1FruitGameSpawner>("FruitCatch/Booth/Branch").spawnIntervall = {100, 100};
    Tap("FruitCatch/Booth/PlayScreen/Play");
  }
  // Lets one fall so far beside the bucket's middle.
  void Drop(const char* thing, float beside = 0) {
    auto& falling = Copy(Thing(thing), Vector3(Position("Bucket") + Vector2{beside, 2}), {},
                         &Thing("FruitCatch/Booth/Fallen").transform);
    falling.SetActive(true);
    Wait(2.5f);
  }
};

TEST_F(FruitCatch, WhatFallsIntoTheBucketCounts) {
  Drop("FallingApple");
  EXPECT_EQ(Number("FruitCatch/Booth/Counters/Points"), 1);
  Drop("FallingPear", 0.8f);  // over its rim
  EXPECT_EQ(Number("FruitCatch/Booth/Counters/Points"), 2);
  Drop("FallingOrange", 2);
  EXPECT_EQ(Number("FruitCatch/Booth/Counters/Points"), 2);
  int before = Number("FruitCatch/Booth/Counters/Seconds");
  Drop("FallingClock");
  EXPECT_NEAR(Number("FruitCatch/Booth/Counters/Seconds") - before, 2, 1);
  EXPECT_EQ(Number("FruitCatch/Booth/Counters/Points"), 2);
  EXPECT_EQ(Thing("FruitCatch/Booth/Fallen").transform.ChildCount(), 0);
  EXPECT_FALSE(Thing("Bucket/Mouth").transform.ChildCount());
}

TEST_F(FruitCatch, TheBucketFollowsItsFingerAsFarAsItsTrack) {
  Touches::Down(7, OnScreen(Position("Bucket")));
  WaitFrames(2);
  for (auto [finger, bucket] : {std::pair{1.f, 1.f}, {-40.f, -5.7f}}) {
    float middle = Position("FruitCatch").x;
    Touches::Move(7, OnScreen({middle + finger, 2}));
    WaitFrames(3);
    EXPECT_NEAR(Position("Bucket").x - middle, bucket, 0.1f);
  }
  Touches::Up(7);
}

TEST_F(FruitCatch, WhoPlaysAgainAtOnceGetsNoMoreFruit) {
  auto& game = Get<TYCFrosk1FruitGame>("FruitCatch/Booth");
  game.StopGame();
  game.spawner->spawnIntervall = {2, 2};
  for (int i = 0; i < 4; ++i) {
    game.StartGame();
    Wait(0.3f);
    if (i < 3) game.StopGame();
  }
  Wait(2);
  EXPECT_EQ(Thing("FruitCatch/Booth/Fallen").transform.ChildCount(), 1);
}

TEST_F(ParkGames, TenCandiesFillTheJarAndAKnobBeginsAnew) {
  Go("CandyCatch");
  auto& game = Get<FruitGame>("CandyRain");
  for (int round = 0; round < 2; ++round) {
    SCOPED_TRACE(round);
    Tap("CandyCatch/Booth/Start");
    Wait(0.5f);
    EXPECT_TRUE(game.isPlaying);
    EXPECT_EQ(Picture("Jar"), "jar-0");
    game.candySpawnRate = 100;
    Wait(6);  // what fell has gone
    game.candiesCollected = 9;
    for (bool isCoal : {true, false, false}) {
      EXPECT_TRUE(game.isPlaying);
      auto& item = isCoal ? *game.coal : *game.candy;
      auto& falling = Copy(item, Vector3(Position("CandyCatch/Booth/Boot") + Vector2{0, 1.5f}), {}, &game.transform);
      falling.SetActive(true);
      Wait(2);
    }
    EXPECT_FALSE(game.isPlaying);
    EXPECT_EQ(Picture("Jar"), "jar-10");
    EXPECT_TRUE(Heard("full"));
    game.candySpawnRate = 1.3f;
  }
}

TEST_F(ParkGames, ItRainsNoCandyWhileNobodyLooks) {
  Go("CandyCatch");
  Tap("CandyCatch/Booth/Start");
  auto falling = [] { return Thing("CandyRain").transform.ChildCount() - 2; };  // and what is copied
  Wait(3);
  EXPECT_GT(falling(), 1);
  Go("Arcade");
  Wait(6);
  EXPECT_EQ(falling(), 0);
  Go("CandyCatch");
  Wait(3);
  EXPECT_GT(falling(), 1);
}

}
