/*
 * Runs a beauty contest in which a show begins by itself once all three places on stage are taken,
 * crowns somebody and lets the podiums rest before the next. The fixture puts the three
 * contestants up and gives short checks for whether the show is on, who holds the prizes and
 * whether all is at rest. The tests interrupt the show at many moments, put toys in its way and
 * repeat it, and they end with the stars and lamp chains.
 */
#include "core/rooms/full_view.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class ContestStage : public PlayedApp {
 protected:
  // In seconds: how long to wait from a running show to its end, and from there until the podiums
  // are golden again.
  static constexpr float show = 12.7f, rest = 10;
  ContestStage() : PlayedApp("beauty-contest") {}
  void SetUp() override { Go("Stage"); }

  void PutAllOnStage() {
    Carry("CH_ContestCometLady", "LeftStage");
    Carry("CH_ContestPeonyGirl", "MiddleStage");
    Carry("CH_ContestGoldenMan", "RightStage");
  }
  static bool IsShowOn() { return FullView::IsAnyOn(); }
  static std::string Platforms() {
    return Picture("LeftStage/Podium") + " " + Picture("MiddleStage/Podium") + " " + Picture("RightStage/Podium");
  }
  // Who wears and holds all four prizes.
  static std::string Winner() {
    std::string winner;
    for (auto* who : {"CH_ContestCometLady", "CH_ContestPeonyGirl", "CH_ContestGoldenMan"}) {
      auto& slots = Person(who).socketData;
      auto holds = [](const Ref<TYSocket>& slot, const char* prize) {
        // Only the start of the name is compared, so any copy of a prize counts.
        return slot->FirstToy() && slot->FirstToy()->object.name.starts_with(prize);
      };
      bool isMan = Person(who).gender == CharacterGender::Male;
      // Each prize has to be in its own place, and the sash must fit the gender. Without a full
      // set nobody's name is added and the result stays empty.
      if (holds(slots.hat, "PrizeCrown") && holds(slots.leftHand, "PrizeBouquet") &&
          holds(slots.rightHand, "PrizeTrophy") && holds(slots.accesory, isMan ? "PrizeSkySash" : "PrizeRoseSash"))
        winner += who;
    }
    return winner;
  }
  static void ExpectAllAtRest() {
    EXPECT_FALSE(IsShowOn());
    for (std::string stage : {"LeftStage", "MiddleStage", "RightStage"}) {
      // Low marks where the podium belongs at rest, so the check needs no fixed height.
      EXPECT_NEAR(Position(stage + "/Podium").y, Position(stage + "/Low").y, 0.001f);
      EXPECT_FALSE(Thing(stage + "/Spotlight").IsActiveSelf());
    }
    EXPECT_FALSE(Thing("Boards").IsActiveSelf());
    EXPECT_TRUE(CanTouch("CH_ContestCometLady"));
  }
  static constexpr auto gold = "podium-gold podium-gold podium-gold";
  static constexpr auto silver = "podium-silver podium-silver podium-silver";
};

TEST_F(ContestStage, OneOfThreeIsCrownedAndAllRest) {
  PutAllOnStage();
  // The show begins about two seconds after the last place is filled: not yet at 1.9, but on at
  // 2.2.
  Wait(1.9f);
  EXPECT_FALSE(IsShowOn());
  Wait(0.3f);
  EXPECT_TRUE(IsShowOn());
  Wait(show);
  ExpectAllAtRest();
  EXPECT_NE(Winner(), "");
  EXPECT_EQ(Platforms(), silver);
  // Pressed while the podiums are still silver, the button must do nothing, not even later: 12.5
  // seconds cover the rest of 10 and the usual delay.
  Tap("PlayButton");
  Wait(rest + 2.5f);
  EXPECT_EQ(Platforms(), gold);
  EXPECT_FALSE(IsShowOn()) << "it doesn't begin by itself when they have rested";
  Tap("PlayButton");
  Wait(2.2f);
  EXPECT_TRUE(IsShowOn());
}

TEST_F(ContestStage, WhoeverLeavesBeforeItBeginsIsFree) {
  PutAllOnStage();
  Wait(1);
  Go("Salon");
  Wait(3);
  EXPECT_FALSE(IsShowOn());
  Go("Stage");
  // Coming back starts the delay anew, though nobody was moved.
  Wait(2.2f);
  EXPECT_TRUE(IsShowOn());
}

TEST_F(ContestStage, WhoIsTakenAwayStopsItFromBeginning) {
  PutAllOnStage();
  Wait(1);
  Carry("CH_ContestPeonyGirl", At(0, 0.6f));
  Wait(3);
  EXPECT_FALSE(IsShowOn());
  Carry("CH_ContestPeonyGirl", "MiddleStage");
  Wait(2.2f);
  EXPECT_TRUE(IsShowOn());
}

TEST_F(ContestStage, NoFingerDisturbsTheShow) {
  Put("toys/duck", At(0.5f, 0.6f), "Duck");
  Carry("Duck", At(1, 0.7f));
  PutAllOnStage();
  Wait(1);
  // The finger still holds the duck in front of the stage when the show begins, and the show must
  // take it out of the hand.
  Keep("Duck", At(-2.1f, 1.2f));
  Wait(1.2f);
  ASSERT_TRUE(IsShowOn());
  EXPECT_FALSE(Get<TYDraggableObject>("Duck").IsMoving());
  LetGo();
  Wait(2);
  EXPECT_FALSE(CanTouch("CH_ContestPeonyGirl"));
  EXPECT_FALSE(CanTouch("PlayButton"));
  EXPECT_GT(std::abs(Position("Duck").x - At(0, 0).x), 6) << "it is in the way";
  // Two seconds of the show have already passed.
  Wait(show - 2);
  ExpectAllAtRest();
  EXPECT_TRUE(CanTouch("Duck"));
}

TEST_F(ContestStage, WhatStandsInTheWayMovesAsideOnceAndNotIntoAHeap) {
  for (float x : {-3.f, 0.5f, 3.f}) Put("toys/duck", At(x, 0.6f), Text("Duck", x));
  PutAllOnStage();
  std::vector<float> places;
  for (int round = 0; round < 3; ++round) {
    ASSERT_TRUE(WaitUntil(IsShowOn, 3));
    Wait(2);
    std::vector<float> now;
    for (float x : {-3.f, 0.5f, 3.f}) now.push_back(Position(Text("Duck", x)).x - At(0, 0).x);
    // The first round sets the places. The later rounds must find the ducks at exactly the same
    // ones, so they aren't pushed further each time.
    if (round == 0) places = now;
    EXPECT_EQ(now, places);
    // With the two seconds above this spans the whole show and the rest, so the button works
    // again.
    Wait(show + rest - 2);
    Tap("PlayButton");
  }
  EXPECT_LT(places[0], -6);
  EXPECT_GT(places[1], 6);
  // The two ducks on the right must end more than 0.5 apart and not on one spot.
  EXPECT_GT(places[2], places[1] + 0.5f);
}

TEST_F(ContestStage, HoweverItEndsAllIsAtRest) {
  PutAllOnStage();
  // Six moments of the show, each with four ways to end it: the back button, a pause, leaving the
  // room and a restart.
  for (float seconds : {1.f, 2.f, 3.5f, 6.5f, 9.f, 11.5f}) {
    for (int end = 0; end < 4; ++end) {
      SCOPED_TRACE(Text(seconds, " s, end ", end));
      ASSERT_TRUE(WaitUntil(IsShowOn, 3));
      Wait(seconds);
      if (end == 0) PressBack();
      if (end == 1) Pause();
      if (end == 2) Go("Salon"), Wait(1), Go("Stage");
      if (end == 3) Restart();
      // After a restart the podiums are golden at once. The other endings leave them silver, and
      // they need their ten seconds first.
      if (end != 3) {
        ExpectAllAtRest();
        EXPECT_EQ(Platforms(), silver);
        Wait(rest + 0.2f);
      }
      EXPECT_EQ(Platforms(), gold);
      // The button can't be touched during a show, so it is pressed only when none is on.
      if (!IsShowOn()) Tap("PlayButton");
    }
  }
}

TEST_F(ContestStage, ThePrizesNeverRunOut) {
  PutAllOnStage();
  // Seven winners in a row each need a full set, with a restart after the fourth round.
  for (int round = 0; round < 7; ++round) {
    SCOPED_TRACE(round);
    ASSERT_TRUE(WaitUntil(IsShowOn, 3));
    Wait(show);
    EXPECT_NE(Winner(), "");
    Wait(rest);
    if (round == 3) Restart();
    if (!IsShowOn()) Tap("PlayButton");
  }
}

TEST_F(ContestStage, TheSeventhPressOnAStarIsForAll) {
  for (std::string note : {"key-c ", "key-d ", "key-e ", "key-g ", "key-a ", "star-c "}) {
    Sounds();
    Tap("Star2");
    EXPECT_EQ(Sounds(), note);
  }
  Tap("Star2");
  Wait(1);
  // The seventh press sounds eight times, and the eighth press begins the row of notes again.
  EXPECT_EQ(Sounds(), "stars stars stars stars stars stars stars stars ");
  Tap("Star2");
  EXPECT_EQ(Sounds(), "key-c ");
}

TEST_F(ContestStage, ChainsOfLampsAreDarkOnceInFourTouches) {
  for (auto [room, chain] : {std::pair{"Stage", "LampChain"}, {"Salon", "Mirror"}}) {
    SCOPED_TRACE(chain);
    Go(room);
    auto& lamp = Get<SpriteRenderer>(std::string(chain) + "/Lamp3");
    for (bool lit : {true, true, true, false, true}) {
      // The lamps may blink, so the chain counts as dark only if this lamp never lights up within
      // four seconds. The check comes before each touch, so the chain is dark after the third and
      // lit again after the fourth.
      EXPECT_EQ(WaitUntil([&] { return lamp.IsEnabled() && lamp.object.IsActive(); }, 4), lit);
      Tap(chain);
    }
  }
}

}
