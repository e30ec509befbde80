/*
 * Covers the sports table with its three games, the rack, and the baseball game with its window. A
 * game here depends on who stands where, what is in their hands and whether the place is in view,
 * so the tests change one of these at a time and ask whether a ball is in play. The helpers of
 * SportsTable and Baseball turn that question into a plain value; some of them let time pass
 * themselves.
 */
#include "locations/school/sports.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/school/baseball.h"
#include "tests/fixtures/school.h"

namespace Tillory::Test {

// ---- The sports table

class SportsTable : public School {
 protected:
  static constexpr auto gymnastsHand = "CH_SchoolGymnast/Sprites/LeftHand";
  static constexpr auto captainsHand = "CH_SchoolCaptain/Sprites/RightHand";

  // It is somewhere else a moment later, again and again.
  bool Flies(const char* ball) {
    // Asks for three moves of at least 0.1, each within 0.4 seconds, so a ball that drops once and
    // then lies still does not count as flying. A true answer takes 1.2 seconds, a false one may
    // come sooner.
    for (int i = 0; i < 3; ++i) {
      Vector2 before = Position(ball);
      Wait(0.4f);
      if (Distance(before, Position(ball)) < 0.1f) return false;
    }
    return true;
  }
  // Of shuttlecocks and tennis balls.
  static std::string BallInPlay() {
    // Two balls at once give "several", which matches no expected name, so a ball left over from
    // an earlier game makes the test fail.
    auto balls = Scene::Current().FindAll<Custom::TYCSchoolForBalls>();
    return balls.empty() ? "" : balls.size() == 1 ? balls[0]->object.name : "several";
  }
  static std::string ShelvesInLocker() {
    std::string found;
    for (auto shelf : {"VolleyballShelf", "BadmintonShelf", "TennisShelf"}) {
      // A shelf counts as being in the locker when its local height is below 1. Each name is
      // followed by a space, which the expected strings must have too, and two shelves at once
      // would give both names.
      if (Thing(shelf).transform.LocalPosition().y < 1) found += Text(shelf, " ");
    }
    return found;
  }
  void Choose(int taps) {
    for (int i = 0; i < taps; ++i) {
      Tap("ChangeGame");
      Wait(1.2f);
    }
  }
};

TEST_F(SportsTable, VolleyballIsPlayedAtFirstSightAndWheneverSomebodyGetsTheBall) {
  Go("SportsTable");
  Wait(1);
  EXPECT_TRUE(Flies("Volleyball"));
  // Neither a pause nor a restart lets the game go on by itself; handing over the ball does. That
  // also has a game running again when the second pass restarts.
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    restarts ? Restart() : Pause();
    Go("SportsTable");
    Wait(2);
    EXPECT_FALSE(Flies("Volleyball"));
    Carry("Volleyball", gymnastsHand);
    EXPECT_TRUE(Flies("Volleyball"));
  }
  Carry("CH_SchoolCaptain", At(2, 0.7f));
  Wait(2);
  EXPECT_FALSE(Flies("Volleyball"));
}

TEST_F(SportsTable, AFingerCatchesTheVolleyball) {
  Go("SportsTable");
  Wait(1);
  Keep("Volleyball", At(-1.6f, 3));
  Vector2 held = Position("Volleyball");
  Wait(1);
  EXPECT_LT(Distance(held, Position("Volleyball")), 0.01f);
  // The ball must be in the finger's hold and not have ended up in the gymnast's hand as well.
  EXPECT_EQ(Get<TYSocket>(gymnastsHand).Count(), 0);
  LetGo();
  Wait(2);
  EXPECT_FALSE(Flies("Volleyball"));
}

TEST_F(SportsTable, TheLeverChoosesTheGameAndTheShelfInTheLocker) {
  Go("SportsTable");
  Tap("GymLocker");
  Wait(1);
  float highest = Position("Net").y;
  // One tap a pass goes round the games: badminton lowers the net by 0.5, tennis by 1, and
  // volleyball brings it back to where it began.
  for (auto [shelf, lower] : {std::pair{"BadmintonShelf ", 0.5f}, {"TennisShelf ", 1}, {"VolleyballShelf ", 0}}) {
    SCOPED_TRACE(shelf);
    Choose(1);
    EXPECT_EQ(ShelvesInLocker(), shelf);
    EXPECT_NEAR(highest - Position("Net").y, lower, 0.01f);
    EXPECT_TRUE(Get<Extensions::TYEClickObjectAnimation>("GymLocker").IsOpen());
  }
  // Leaves volleyball first, as otherwise its shelf and net height after the restart would prove
  // nothing.
  Choose(1);
  Restart();
  EXPECT_EQ(ShelvesInLocker(), "VolleyballShelf ");
  EXPECT_NEAR(Position("Net").y, highest, 0.01f);
}

TEST_F(SportsTable, EachGameIsPlayedWithItsOwnRackets) {
  Go("SportsTable");
  Tap("GymLocker");
  Choose(1);
  Carry("SkyRacket", gymnastsHand);
  EXPECT_EQ(BallInPlay(), "");
  Carry("RoseRacket", captainsHand);
  Wait(0.2f);
  EXPECT_EQ(BallInPlay(), "BADMINTONBALL");
  Sounds();
  Wait(1.2f);
  EXPECT_TRUE(Heard("badminton"));
  Choose(1);
  EXPECT_EQ(BallInPlay(), "");
  // The gymnast now has a tennis racket while the captain still holds the one for badminton, and
  // such a pair starts no game.
  Carry("SkyRacket", At(-13, 0.7f));
  Carry("PoppyRacket", gymnastsHand);
  EXPECT_EQ(BallInPlay(), "");
  Carry("RoseRacket", "Rack");
  Carry("HoneyRacket", captainsHand);
  // The ball is there only while the table is in view, and coming back is enough to start the game
  // again.
  for (int i = 0; i < 2; ++i) {
    Go("SportsTable");
    Wait(1);
    EXPECT_EQ(BallInPlay(), "TENNISBALL");
    LookAway();
    EXPECT_EQ(BallInPlay(), "");
  }
  Go("SportsTable");
  Wait(1);
  Carry("CH_SchoolGymnast", At(-13, 0.7f));
  EXPECT_EQ(BallInPlay(), "");
}

TEST_F(SportsTable, TheRackTakesRacketsBackButNothingElseThatIsTooLarge) {
  Go("Rack");
  for (auto [prefab, name, fits] : {std::tuple{"games/racket", "OldRacket", true},
                                    {"toys/duck", "Duck", true},
                                    {"playthings/big-teddy", "BigTeddy", false}}) {
    SCOPED_TRACE(name);
    Put(prefab, At(6, 0.7f), name);
    WaitFrames(2);
    Carry(name, Position("Rack/Inside") + Vector2{0, 0.1f});
    Wait(1);
    EXPECT_EQ(IsIn(name, "Rack"), fits);
  }
}

// ---- Baseball

class Baseball : public School {
 protected:
  // The headmaster's breaks with it.
  static bool IsWindowBroken() {
    // The check sits inside the helper, so each poll of a wait also makes sure that both windows
    // break and mend together.
    bool isBroken = Get<SpriteRenderer>("BrokenGlass").IsEnabled();
    EXPECT_EQ(Get<SpriteRenderer>("BrokenPane").IsEnabled(), isBroken);
    return isBroken;
  }
  static bool IsPlayed() { return Get<SpriteRenderer>("Glove/Middle/Ball").IsEnabled(); }
};

TEST_F(Baseball, TheThirdHitBreaksTheWindowForAMinute) {
  Go("BaseballGame");
  Sounds();
  EXPECT_TRUE(WaitUntil([] { return IsWindowBroken(); }, 12));
  EXPECT_TRUE(Heard("bat bat bat break"));
  Wait(30);
  EXPECT_TRUE(IsPlayed());
  EXPECT_TRUE(IsWindowBroken());
  // The window was still broken after 30 seconds and has 31 more to mend, which puts its minute
  // between 30 and 61.
  EXPECT_TRUE(WaitUntil([] { return !IsWindowBroken(); }, 31));
  EXPECT_TRUE(WaitUntil([] { return IsWindowBroken(); }, 16));
  Restart();
  EXPECT_FALSE(IsWindowBroken());
  EXPECT_TRUE(WaitUntil([] { return IsWindowBroken(); }, 14));
}

TEST_F(Baseball, IsPlayedWhileBothAreNearTheMiddleAndNobodyIsHeld) {
  Go("BaseballGame");
  Wait(1);
  // At -5 the girl is too far from the middle, at -1 near enough. The restart must give the same
  // answer, as she stays where she was put.
  for (auto [x, plays] : {std::pair{-5.f, false}, {-1.f, true}}) {
    SCOPED_TRACE(x);
    Keep("CH_SchoolFirstGirl", At(x, 1));
    EXPECT_FALSE(IsPlayed());
    LetGo();
    Wait(0.5f);
    EXPECT_EQ(IsPlayed(), plays);
    Restart();
    Wait(1);
    EXPECT_EQ(IsPlayed(), plays);
  }
  LookAway();
  EXPECT_FALSE(IsPlayed());
  Go("BaseballGame");
  Keep("CH_SchoolFirstGirl", At(-1, 1));  // as soon as she is in view
  Wait(0.5f);
  EXPECT_FALSE(IsPlayed());
  LetGo();
  LookAway();
  Go("BaseballGame");
  Wait(1);
  EXPECT_TRUE(IsPlayed());
  Carry("Bat", At(5, 0.7f));
  EXPECT_FALSE(IsPlayed());
  Carry("Bat", "CH_SchoolFirstGirl/Sprites/RightHand");  // she plays alone
  EXPECT_TRUE(IsPlayed());
}

}
