/*
 * Checks the teleporter pod and the rocket launch in the space hall. The Pod fixture seats the
 * professor first, so its cases can press Go at once. They then change the choice, call the trip
 * off, empty the pod or leave the game on the way, and check where passenger and camera end up.
 * The SpaceHall fixture reads the launch from its lamps, its button and the planet in the window.
 */
#include "core/sockets/socket.h"
#include "engine/drawing/sprite_renderer.h"
#include "locations/museum/rocket_launch.h"
#include "locations/museum/teleporter.h"
#include "tests/fixtures/museum.h"

namespace Tillory::Test {

class Pod : public Museum {
 protected:
  Pod() { Go("SpaceHall"), Carry("CH_MuseumProfessor", "Pod/Inside"), Wait(0.5f); }
};

TEST_F(Pod, SendsToThePlaceThatWasChosenLast) {
  // One step right and two left make one step left of the start, which is Knights. Both left steps
  // come after Go, so the destination is taken at departure and not at the press.
  Tap("Pod/Right"), Tap("Pod/Go"), Tap("Pod/Left"), Tap("Pod/Left");
  EXPECT_FALSE(CanTouch("CH_MuseumProfessor"));
  EXPECT_TRUE(Get<SpriteRenderer>("Places/Knights").IsEnabled() && !Get<SpriteRenderer>("Places/Egypt").IsEnabled());
  Wait(3);
  EXPECT_EQ(Room(), "Knights");
  EXPECT_TRUE(IsIn("CH_MuseumProfessor", "Places/Knights") && CanTouch("CH_MuseumProfessor"));
}

TEST_F(Pod, SecondPressCallsItOff) {
  Tap("Pod/Go"), Wait(0.5f), Tap("Pod/Go"), Wait(3);
  EXPECT_EQ(Room(), "SpaceHall");
  EXPECT_TRUE(IsIn("CH_MuseumProfessor", "Pod/Inside") && CanTouch("CH_MuseumProfessor"));
  EXPECT_EQ(Picture("Pod/Beam"), "");
}

TEST_F(Pod, WhoArrivesBeforeSomebodyElseHasLeftTakesTheirPlace) {
  Tap("Pod/Go"), Wait(3);
  Go("SpaceHall"), Go("Pod/Go");
  // The professor still occupies the place in Egypt when Tom arrives. Tom must get it, and the
  // professor must be put out but stay within reach.
  Put("people/boy", At(10, 0.8f), "Tom");
  Carry("Tom", "Pod/Inside"), Wait(0.5f);
  Tap("Pod/Go"), Wait(4);
  EXPECT_EQ(Room(), "Egypt");
  EXPECT_TRUE(IsIn("Tom", "Places/Egypt") && !IsIn("CH_MuseumProfessor", "Places/Egypt"));
  EXPECT_TRUE(CanTouch("Tom") && CanTouch("CH_MuseumProfessor"));
}

TEST_F(Pod, EmptiedOnTheWayItOnlyStops) {
  Tap("Pod/Go");
  // With nobody inside, the trip has to end without moving the camera to another room, and the
  // animation flag must be cleared.
  Get<TYSocket>("Pod/Inside").DiscardAll();
  Wait(3);
  EXPECT_EQ(Room(), "SpaceHall");
  EXPECT_FALSE(Get<Custom::TYCTeleporter>("Pod").animationIsPlaying);
  EXPECT_TRUE(CanTouch("CH_MuseumProfessor"));
}

TEST_F(Pod, LeftOnTheWayItHasArrivedAfterARestart) {
  Tap("Pod/Go"), Wait(0.5f);
  Restart(), Wait(1);
  EXPECT_EQ(Picture("Pod/Beam"), "");
  Go("Egypt"), Go("Places/Egypt/Pad"), Wait(1);
  EXPECT_TRUE(IsIn("CH_MuseumProfessor", "Places/Egypt") && CanTouch("CH_MuseumProfessor"));
}

TEST_F(Pod, PausedOnTheWayItHasArrivedAndTheCameraStays) {
  Tap("Pod/Go"), Wait(0.5f);
  // A pause completes the trip at once for the passenger, while the camera stays in the space
  // hall, unlike after a normal trip.
  Pause(), Wait(2);
  EXPECT_EQ(Room(), "SpaceHall");
  EXPECT_EQ(Picture("Pod/Beam"), "");
  Go("Egypt"), Go("Places/Egypt/Pad"), Wait(1);
  EXPECT_TRUE(IsIn("CH_MuseumProfessor", "Places/Egypt"));
}

class SpaceHall : public Museum {
 protected:
  SpaceHall() { Go("SpaceHall"); }

  static std::string Lamps() { return Thing("CountDown").IsActive() ? Picture("CountDown") : "none"; }
  // In the middle of the window.
  static std::string Planet() {
    // The pictures scroll past, so the planet is the one whose centre lies within 0.1 of the
    // window's. Between two planets the answer is "none".
    for (auto& picture : Thing("Flight").GetComponentsBelow<SpriteRenderer>()) {
      if (Distance(Vector2(picture->transform.Position()), Position("PlanetsScroll")) < 0.1f)
        return picture->sprite->name;
    }
    return "none";
  }
};

TEST_F(SpaceHall, ALaunchEndsAtTheNextPlanetWithAllAtRest) {
  Wait(1);
  EXPECT_TRUE(Planet().ends_with("earth")) << Planet();
  Tap("Launch");
  EXPECT_EQ(Lamps(), "count-6");
  EXPECT_EQ(Picture("Launch"), "launch-pressed");
  // The lamps count down once a second: from 6 to 3 after 3.1 seconds. The planet changes towards
  // the end, by 6.3 seconds.
  Wait(3.1f);
  EXPECT_EQ(Lamps(), "count-3");
  EXPECT_TRUE(Planet().ends_with("earth"));
  Wait(3.2f);
  EXPECT_TRUE(Planet().ends_with("moon")) << Planet();
  EXPECT_EQ(Lamps(), "none");
  EXPECT_EQ(Picture("Launch"), "launch");

  // Calls the launch off at four different moments. The long wait afterwards shows that nothing of
  // a cancelled countdown goes on and moves the planet.
  for (float seconds : {0.5f, 0.6f, 0.7f, 1.5f}) {
    Tap("Launch"), Wait(seconds), Tap("Launch");
    EXPECT_EQ(Picture("Rocket/Rocket"), "rocket-rest");
  }
  EXPECT_EQ(Lamps(), "none");
  EXPECT_EQ(Picture("Launch"), "launch");
  Wait(6);
  EXPECT_TRUE(Planet().ends_with("moon"));

  Tap("Launch");
  EXPECT_EQ(Lamps(), "count-6");
  Wait(0.5f);
  // A countdown is not resumed or completed after a restart; lamps, button and flag are all back
  // at rest.
  Restart();
  EXPECT_EQ(Lamps(), "none");
  EXPECT_EQ(Picture("Launch"), "launch");
  EXPECT_FALSE(Get<Custom::TYCMuseumLaunchButton>("Launch").isOn);
}

TEST_F(SpaceHall, TheMonitorTakesThreePressesForEachFurtherPicture) {
  std::string shown;
  for (int press = 1; press <= 11; ++press) {
    Tap("Monitor/Monitor");
    auto& screen = Get<SpriteRenderer>("Monitor/Body/Screen");
    shown += screen.IsEnabled() ? screen.sprite->name.back() : '-';
  }
  // Each picture lasts three presses. The tenth press switches the screen off, and the eleventh
  // begins again with the first picture.
  EXPECT_EQ(shown, "111222333-1");
}

}
