/*
 * Checks the dance school's auditorium: two stages that levers and stars move, discs that bring
 * light, and a podium that lifts a winner. A stage is down at height 0 and up at 7.4, and most
 * checks compare these heights after a wait. Restart() is called at rest and in mid-movement,
 * because a save has to leave each thing in a settled state.
 */
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_controller.h"
#include "locations/dance_school/spotlights.h"
#include "locations/dance_school/stages.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class DanceAuditorium : public PlayedApp {
 protected:
  DanceAuditorium() : PlayedApp("dance-school") {}
  void SetUp() override { Go("Auditorium"); }
  static constexpr const char *dj = "CH_DanceDj", *djStage = "DjPlace/DjFloor", *harpStage = "HarpPlace/HarpFloor",
                              *turntable = "Discs/Turntable", *disc = "Disc214";
  static float Height(const Which& part) { return Thing(part).transform.LocalPosition().y; }
  // The alpha of the place's Night sprite: 0 in full light, about 0.7 during a show.
  static float Darkness(const char* place) { return Get<SpriteRenderer>(std::string(place) + "/Night").color.a; }
};

TEST_F(DanceAuditorium, ALeverDrawsAStageUpWithoutThoseWhoStoodThereAndLowersItAgain) {
  Carry(disc, turntable);
  EXPECT_TRUE(IsIn(dj, djStage));
  Tap("DjLever");
  // Were this tap to count, the stage would turn back and not be at 7.4 after the wait.
  Tap("DjLever");  // it is on its way
  Wait(2);
  EXPECT_FLOAT_EQ(Height(djStage), 7.4f);
  EXPECT_FLOAT_EQ(Height("DjPlace/Discs"), 7.4f);
  // Dancer and disc are put off the stage and stay near the floor, where a child can still reach
  // them.
  EXPECT_FALSE(IsIn(dj, djStage));
  EXPECT_FALSE(IsIn(disc, turntable));
  EXPECT_LT(Position(dj).y, 1.6f);
  EXPECT_TRUE(CanTouch(disc));
  Restart();
  EXPECT_FLOAT_EQ(Height(djStage), 7.4f);
  Tap("DjLever");
  // A stage on its way is found at its goal after a restart, here all the way down.
  Restart();  // halfway
  EXPECT_FLOAT_EQ(Height(djStage), 0);
  Carry(dj, "DjFloor/Places");
  EXPECT_TRUE(IsIn(dj, djStage));
  Tap("DjLever");
  Wait(1.5f);
  EXPECT_FLOAT_EQ(Height(djStage), 7.4f);
}

TEST_F(DanceAuditorium, AStarLetsAStageComeDownInAShowWhichALeverOrASaveEnds) {
  auto lampsAreLit = [] {
    int lit = 0;
    for (auto lamp : {"Lamp1", "Lamp2", "Lamp3", "Lamp4"})
      lit += Get<SpriteRenderer>(std::string(lamp) + "/Beam").IsEnabled();
    return lit;
  };
  EXPECT_EQ(lampsAreLit(), 4);
  Tap("DjStar");
  // In the midst of the show: the stage hangs above 3, its place is dark and two of the four lamps
  // are out.
  Wait(6);
  EXPECT_FALSE(IsIn(dj, djStage));
  EXPECT_GT(Height(djStage), 3);
  EXPECT_NEAR(Darkness("DjPlace"), 0.7f, 0.02f);
  EXPECT_EQ(lampsAreLit(), 2);
  Restart();
  EXPECT_FLOAT_EQ(Height(djStage), 0);
  EXPECT_FLOAT_EQ(Darkness("DjPlace"), 0);
  EXPECT_EQ(lampsAreLit(), 4);
  Carry(dj, "DjFloor/Places");
  EXPECT_TRUE(IsIn(dj, djStage));
  Tap("DjStar");
  Restart();  // it has just begun to go up
  // Longer than a whole show, which is over after 12 s at the harp below, so a show that had gone
  // on would have been noticed.
  Wait(13);
  EXPECT_FLOAT_EQ(Height(djStage), 0);
  EXPECT_FLOAT_EQ(Darkness("DjPlace"), 0);

  Tap("HarpStar");
  Wait(9);
  EXPECT_GT(Height(harpStage), 0.5f);
  Wait(3);
  EXPECT_FLOAT_EQ(Height(harpStage), 0);
  EXPECT_FLOAT_EQ(Darkness("HarpPlace"), 0);
  Tap("HarpStar");
  Wait(5);
  // The lever breaks into the show 5 s after its start. It takes the stage up and brings the light
  // back.
  Tap("HarpLever");
  Wait(2.5f);
  EXPECT_FLOAT_EQ(Height(harpStage), 7.4f);
  EXPECT_FLOAT_EQ(Darkness("HarpPlace"), 0);
}

TEST_F(DanceAuditorium, ThingsStandOnTheHarpsStageUntilItGoesUp) {
  // The harp's stage hangs above at first, unlike the DJ's. This tap brings it down and the later
  // one takes it up.
  Tap("HarpLever");
  Wait(1.5f);
  Carry(disc, Position("HarpPlace") + Vector2(1, 1));
  Wait(1);
  EXPECT_TRUE(IsIn(disc, harpStage));
  Restart();
  EXPECT_TRUE(IsIn(disc, harpStage));
  Tap("HarpLever");
  Wait(1.5f);
  EXPECT_LT(Position(disc).y, 2);
  EXPECT_TRUE(CanTouch(disc));
}

TEST_F(DanceAuditorium, EachDiscBringsItsOwnLightAndItsMusicUntilItIsTakenOut) {
  for (auto number : {"214", "215", "216"}) {
    SCOPED_TRACE(number);
    // Each disc after the first is laid on an occupied turntable and pushes out the one before, so
    // exactly one light may show.
    Carry(std::string("Disc") + number, turntable);  // the last one makes room
    for (bool restarts : {false, true}) {
      if (restarts) Restart();
      Wait(0.7f);
      for (auto light : {"214", "215", "216"})
        EXPECT_EQ(Shows(std::string("DjFloor/Wash") + light), light == std::string_view(number));
      EXPECT_TRUE(Shows("DjFloor/Ball"));
    }
  }
  Carry("Disc216", At(-13, 0.6f));
  EXPECT_FALSE(Shows("DjFloor/Ball") || Shows("DjFloor/Wash216") || Shows("DjFloor/Bulbs"));
  EXPECT_FLOAT_EQ(Thing("DjFloor/LeftSpeaker").transform.LocalScale().x, 1);
}

TEST_F(DanceAuditorium, ATickLiftsTheWinnerAndACrossLowersThem) {
  constexpr const char *winner = "Podium/Winner", *panel = "Jury";
  Carry(dj, winner);
  Tap(panel);
  EXPECT_TRUE(Shows("Jury/Tick"));
  // The lift waits a while after the tick: at 1.5 s the winner is still at 1.178, at 2.7 s the
  // podium has reached 1.95.
  Wait(1.5f);
  EXPECT_FLOAT_EQ(Height(winner), 1.178f);
  Wait(1.2f);
  EXPECT_FLOAT_EQ(Height(winner), 1.95f);
  EXPECT_TRUE(Shows("Podium/Riser4"));
  Restart();
  EXPECT_TRUE(Shows("Jury/Tick"));
  Wait(3);
  EXPECT_FLOAT_EQ(Height(winner), 1.95f);
  EXPECT_TRUE(IsIn(dj, winner));
  // Taps lead the panel from tick to cross to blank and round to the tick again.
  Tap(panel);
  EXPECT_TRUE(Shows("Jury/Cross"));
  Wait(3);
  EXPECT_FLOAT_EQ(Height(winner), 1.178f);
  Tap(panel);
  EXPECT_FALSE(Shows("Jury/Tick") || Shows("Jury/Cross"));
  Tap(panel);
  // The tick is saved before the podium moves, and the lift still has to take place after the
  // restart.
  Restart();  // before it has risen
  Wait(3);
  EXPECT_FLOAT_EQ(Height(winner), 1.95f);
  Tap(panel);
  // From the tick by way of the cross to blank. A blank panel lowers the winner within half a
  // second, without the cross's slow descent.
  Tap(panel);  // at rest at once
  Wait(0.5f);
  EXPECT_FLOAT_EQ(Height(winner), 1.178f);
}

}
