#include "core/sockets/socket.h"
#include "engine/animation/animator.h"
#include "engine/sound/audio_source.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class StreetYard : public PlayedApp {
 protected:
  StreetYard() : PlayedApp("street") { Go("SkateYard"); }
  void Mount() {
    Go("RedSkateboard");
    Carry("CH_StreetSkaterGirl", "RedSkateboard");
    ASSERT_TRUE(IsIn("CH_StreetSkaterGirl", "RedSkateboard"));
  }
  static std::string Trick() { return Get<Animator>("Trick").State(); }
  static std::string Music(const std::string& place) {
    std::string playing;
    for (auto& source : Thing(place).GetComponentsBelow<AudioSource>(true)) {
      if (source->IsPlaying() && source->loop) playing += source->Clip()->name + " ";
    }
    return playing;
  }
  static int ShownScreens(const std::string& television) {
    int shown = 0;
    for (Transform* screen : Thing(television + "/Screens").transform.Children())
      shown += screen->object.IsActiveSelf();
    return shown;
  }
};

TEST_F(StreetYard, ABoardThatRollsIntoTheRampDoesATrickAndStaysThere) {
  Mount();
  Carry("RedSkateboard", At(1.2f, 0.7f));
  EXPECT_TRUE(WaitUntil([] { return Trick() != "Default"; }, 3));
  EXPECT_TRUE(WaitUntil([] { return Trick() == "Default"; }, 8));
  EXPECT_TRUE(IsIn("RedSkateboard", "Trick"));
  EXPECT_EQ(Person("CH_StreetSkaterGirl").charState(), CharState::Standing);
  Carry("RedSkateboard", At(0, 0.7f));
  EXPECT_FALSE(IsIn("RedSkateboard", "Trick"));
}

TEST_F(StreetYard, WhoIsLeftInMidAirComesDown) {
  Mount();
  Vector2 foot = Position("Trick");
  Carry("RedSkateboard", "Trick");
  Wait(1.4f);
  EXPECT_GT(Position("RedSkateboard").y, foot.y + 0.5f);
  Go("Laundry");
  Wait(2);
  Go("Ramp");
  Wait(1);
  EXPECT_FALSE(IsIn("RedSkateboard", "Trick"));
  EXPECT_LT(Distance(Position("Trick"), foot), 0.01f);
  Carry("RedSkateboard", "Trick");
  Wait(1.4f);
  Restart();
  Go("Ramp");
  Wait(1);
  EXPECT_TRUE(IsIn("RedSkateboard", "Trick"));
  EXPECT_LT(Distance(Position("RedSkateboard"), foot), 0.01f);
  EXPECT_EQ(Person("CH_StreetSkaterGirl").charState(), CharState::Standing);
}

TEST_F(StreetYard, TheScooterComesHomeWithWhoRidesIt) {
  float home = Position("Scooter").x;
  Go("Scooter");
  Tap("Scooter");
  Wait(2);
  EXPECT_FLOAT_EQ(Position("Scooter").x, home) << "nobody sits on it";
  Carry("CH_StreetSkaterGirl", "Scooter/Seat");
  Tap("Scooter");
  Wait(4);
  EXPECT_LT(Position("Scooter").x, home - 3);
  EXPECT_TRUE(WaitUntil([&] { return Position("Scooter").x > home + 1; }, 10));
  Wait(6);
  EXPECT_NEAR(Position("Scooter").x, home, 0.01f);
  EXPECT_TRUE(IsIn("CH_StreetSkaterGirl", "Scooter"));
}

TEST_F(StreetYard, ARestartFindsTheScooterAtHome) {
  float home = Position("Scooter").x;
  Go("Scooter");
  Carry("CH_StreetSkaterGirl", "Scooter/Seat");
  Tap("Scooter");
  Wait(3);
  Restart();
  Go("Scooter");
  Wait(1);
  EXPECT_NEAR(Position("Scooter").x, home, 0.01f);
  Tap("Scooter");
  Wait(4);
  EXPECT_LT(Position("Scooter").x, home - 3);
}

TEST_F(StreetYard, ADiscPlaysInPlaceOfTheLoudspeakers) {
  Go("Player");
  EXPECT_EQ(Music("Speakers"), "skate-yard skate-yard ");
  Carry("SunDisc", "Turntable");
  Wait(0.2f);
  EXPECT_EQ(Music("Turntable"), "sun ");
  EXPECT_EQ(Music("Speakers"), "");
  Carry("MoonDisc", "Turntable");
  Wait(1);
  EXPECT_EQ(Music("Turntable"), "moon ");
  EXPECT_EQ(Music("Speakers"), "");
  Restart();
  Go("Player");
  Wait(1);
  EXPECT_EQ(Music("Turntable"), "moon ");
  Carry("MoonDisc", At(-3, 0.6f));
  Wait(1);
  EXPECT_EQ(Music("Turntable"), "");
  EXPECT_EQ(Music("Speakers"), "skate-yard skate-yard ");
  Tap("Speakers");
  EXPECT_EQ(Music("Speakers"), "");
}

TEST_F(StreetYard, ATapOnLoudspeakersThatADiscSilencedStartsThem) {
  Go("Player");
  Carry("SunDisc", "Turntable");
  Wait(0.2f);
  Tap("Speakers");
  EXPECT_EQ(Music("Speakers"), "skate-yard skate-yard ");
  Carry("SunDisc", At(-3, 0.6f));
  Wait(1);
  EXPECT_EQ(Music("Speakers"), "skate-yard skate-yard ");
}

TEST_F(StreetYard, ATelevisionShowsOneScreenAlsoAfterARestart) {
  Go("Music/Television");
  EXPECT_EQ(ShownScreens("Music/Television"), 0);
  Tap("Music/Television");
  Wait(1);
  for (int start = 0; start < 3; ++start) {
    SCOPED_TRACE(start);
    EXPECT_EQ(ShownScreens("Music/Television"), 1);
    EXPECT_EQ(ShownScreens("TelevisionCorner/Television"), 1);
    Restart();
    Go("Music/Television");
    Wait(0.7f);
  }
  Tap("Music/Television");
  EXPECT_EQ(ShownScreens("Music/Television"), 0);
}

TEST_F(StreetYard, TheRobotFetchesWhatFallsButNobody) {
  Go("Vacuum");
  float home = Position("Vacuum/Robot").x;
  Carry("WaitingCar", At(14, 3));
  Wait(4);
  EXPECT_TRUE(IsIn("WaitingCar", "Vacuum/Floor")) << "the first one may stay";
  Carry("CH_StreetBoy", At(15, 4));
  Wait(5);
  EXPECT_TRUE(IsIn("CH_StreetBoy", "Vacuum/Floor"));
  EXPECT_FLOAT_EQ(Position("Vacuum/Robot").x, home);
  Carry("WaitingBall", At(13, 3));
  Wait(8);
  EXPECT_FALSE(IsIn("WaitingBall", "Vacuum/Floor"));
  EXPECT_NEAR(Position("Vacuum/Robot").x, home, 0.01f);
}

TEST_F(StreetYard, TheRobotIsWhereThingsVanish) {
  Go("Vacuum");
  Carry("WaitingCar", At(15, 3));
  Wait(1);
  Carry("WaitingBlock", At(12.6f, 3));
  float home = Position("Vacuum/Robot").x;
  ASSERT_TRUE(WaitUntil([&] { return Position("Vacuum/Robot").x < home - 0.5f; }, 5));
  Carry("WaitingBall", At(17, 3));  // behind it
  ASSERT_TRUE(IsIn("WaitingBall", "Vacuum/Floor"));
  float ball = Position("WaitingBall").x;
  ASSERT_TRUE(WaitUntil([] { return !IsIn("WaitingBall", "Vacuum/Floor"); }, 10));
  EXPECT_NEAR(Position("Vacuum/Robot").x, ball, 0.5f);
  Wait(3);
  Carry("WaitingBlock", At(14, 5));
  EXPECT_TRUE(WaitUntil([] { return !IsIn("WaitingBlock", "Vacuum/Floor"); }, 10)) << "only the first one stays";
}

TEST_F(StreetYard, TheSignRestsAfterItsRunAlsoWhenItWasLeft) {
  Go("HangerSign");
  for (bool isLeft : {false, true}) {
    SCOPED_TRACE(isLeft);
    Tap("HangerSign");
    Wait(0.4f);
    EXPECT_FALSE(Thing("HangerSign/Shirt").IsActiveSelf());
    if (isLeft)
      Restart();
    else
      Wait(1);
    for (auto [picture, isShown] :
         {std::pair{"Shirt", true}, {"Shirt2", false}, {"Trousers", true}, {"Trousers2", false}})
      EXPECT_EQ(Thing(std::string("HangerSign/") + picture).IsActiveSelf(), isShown) << picture;
  }
}

}
