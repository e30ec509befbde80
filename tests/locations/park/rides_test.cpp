/*
 * Rides the big wheel and the boat and fires the cannon, checking what can be seen at chosen
 * seconds of each ride. Both rides take pictures that a booth shows on its screen and prints into
 * a tray, and the helpers read the screen and the tray. Many tests also pause or restart in the
 * middle of a ride, because a save must hold seats, riders and cabins in their resting places
 * while the running game goes on undisturbed. The waits add up from the start of a ride, so
 * changing one shifts all later checks of that test.
 */
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/characters/character_controller.h"
#include "locations/park/boat_ride.h"
#include "locations/park/cannon.h"
#include "locations/park/save_places.h"
#include "locations/park/wheel.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class Rides : public PlayedApp {
 protected:
  Rides() : PlayedApp("park") {}

  static Ref<Sprite> Shown(const char* screen) { return Get<SpriteRenderer>(screen).sprite; }
  // The one that lies in the tray.
  static TYDraggableObject& Print(const char* tray) { return *Get<TYSocket>(Text(tray, "/Slot")).FirstToy(); }
  static Ref<Sprite> PictureOn(const TYDraggableObject& print) { return print.Sprites()->MainSprite()->sprite; }
  // The wait covers one whole step of the wheel, so the next cabin is down when this returns.
  void Turn() {
    Tap("TurnWheel");
    Wait(4.5f);
  }
};

// ---- The big wheel

TEST_F(Rides, CabinsKeepThePicturesOfAllWhoRodeButTheNextOneDown) {
  Go("BigWheel");
  // The cabins come down as 3, 2, 1, 0.
  struct Case {
    const char *rider, *cabin;
    std::vector<int> pictures;
  };
  // Riders stay seated from case to case, and a case without a rider only turns the wheel. The
  // third turn adds no picture, the fourth drops that of cabin 3 and adds 0, the fifth drops 2 and
  // adds 3.
  for (auto& [rider, cabin, pictures] : {Case{"CH_ParkBalloonSeller", "Cabin1", {3}},
                                         {"CH_ParkLionChild", "Cabin4", {2, 3}},
                                         {nullptr, nullptr, {2, 3}},
                                         {"CH_ParkCarouselKeeper", "Cabin2", {0, 2}},
                                         {nullptr, nullptr, {0, 3}}}) {
    if (rider) Carry(rider, Text(cabin, "/Seat"));
    Turn();
    // Filled in rising order of the index, so it can be compared directly with the sorted lists
    // above.
    std::vector<int> kept;
    for (int i = 0; i < 4; ++i) {
      if (TYCFrosk1WheelCart::carts.at(i)->HasCapture()) kept.push_back(i);
    }
    EXPECT_EQ(kept, pictures);
  }
  EXPECT_EQ(TYCFrosk1WheelCart::Captures().size(), 2u);
  EXPECT_NEAR(Thing("Cabin1").transform.EulerAngles().z, 0, 0.01f);
  EXPECT_TRUE(IsIn("CH_ParkBalloonSeller", "Cabin1"));

  Restart();  // a new round, without pictures
  Go("BigWheel");
  EXPECT_TRUE(TYCFrosk1WheelCart::Captures().empty());
  EXPECT_EQ(TYCFrosk1WheelCart::GetLowerCartIndex(), 3);
  // The riders were saved in their cabins, so a single turn already gives a picture again.
  Turn();
  EXPECT_EQ(TYCFrosk1WheelCart::Captures().size(), 1u);
  EXPECT_EQ(TYCFrosk1WheelCart::GetLowerCartIndex(), 2);
}

TEST_F(Rides, ACabinThatSwaysIsSavedUpright) {
  Go("BigWheel");
  Get<Animator>("Cabin1").SetEnabled(false);  // or it would put it upright
  Get<TYCFrosk1ResetTransform>("Cabin1").SetLocalRotation(5);
  Pause();
  // Pausing writes the save but must not straighten the cabin that is still swaying on screen.
  // Only the loaded one is upright.
  EXPECT_NEAR(Get<TYCFrosk1ResetTransform>("Cabin1").LocalRotation(), 5, 0.01f);
  Restart();
  EXPECT_NEAR(Get<TYCFrosk1ResetTransform>("Cabin1").LocalRotation(), 0, 0.01f);
}

TEST_F(Rides, TheWheelsBoothTurnsItsPicturesOverAndPrintsThem) {
  Go("BigWheel");
  // Without pictures the buttons must do nothing: no blank print and nothing on the screen.
  Tap("PrintRider");
  EXPECT_EQ(Get<TYSocket>("WheelTray/Slot").Count(), 0);
  Tap("LaterRider");
  EXPECT_FALSE(Shown("WheelMachine/Screen"));

  Carry("CH_ParkBalloonSeller", "Cabin1/Seat");
  Turn();
  Carry("CH_ParkLionChild", "Cabin4/Seat");
  Turn();
  Pause();  // nothing is heard twice afterwards
  auto pictures = TYCFrosk1WheelCart::Captures();
  ASSERT_EQ(pictures.size(), 2u);
  Tap("FetchRiders");
  EXPECT_EQ(Shown("WheelMachine/Screen"), pictures[0]);
  // With two pictures, turning over goes round in both directions: from 0 later to 1 and 0, then
  // earlier to 1 and 0 again.
  for (auto [button, shown] :
       {std::pair{"LaterRider", 1}, {"LaterRider", 0}, {"EarlierRider", 1}, {"EarlierRider", 0}}) {
    Tap(button);
    EXPECT_EQ(Shown("WheelMachine/Screen"), pictures[static_cast<size_t>(shown)]) << button;
  }
  Tap("PrintRider");
  Wait(1);
  // Kept as a reference to the first print, since the tray holds the second one after the next
  // press.
  auto& print = Print("WheelTray");
  EXPECT_EQ(PictureOn(print), pictures[0]);
  EXPECT_EQ(Get<Extensions::TYEDataHolder>(print).strings.substr(0, 4), "ffd8");  // a JPG
  // A printed picture leaves the screen's pile, so the other one moves up.
  EXPECT_EQ(Shown("WheelMachine/Screen"), pictures[1]);
  Tap("PrintRider");
  Wait(1);
  EXPECT_FALSE(Shown("WheelMachine/Screen"));
  EXPECT_TRUE(CanTouch(print));  // it fell out
  Tap("FetchRiders");            // the cabins still have them
  EXPECT_EQ(Shown("WheelMachine/Screen"), pictures[0]);

  // The name finds the same print again after the restart. It then shows one of the "smile-"
  // pictures instead of the photograph.
  std::string name = Print("WheelTray").object.name;
  Restart();
  Go("WheelMachine");
  EXPECT_TRUE(Picture(Text(name, "/Sprites/Picture")).starts_with("smile-"));
  Go("BigWheel");
  Turn();
  Turn();
  Tap("FetchRiders");
  Tap("PrintRider");
  Wait(1);
  EXPECT_EQ(Get<Extensions::TYEDataHolder>(Print("WheelTray")).strings.substr(0, 4), "ffd8");
}

// ---- The boat

TEST_F(Rides, TheBoatTakesItsRidersThroughTheTunnelAndPhotographsThem) {
  Go("BoatRide");
  Carry("CH_ParkClown", "Seat2");
  Tap("StartBoat");
  // The checks fall at 3, 6.5, 9.2 and 12.2 seconds: up the ramp, out of the picture,
  // photographed, and back at the landing.
  Wait(3);
  EXPECT_GT(Position("CH_ParkClown").y, 4);
  Wait(3.5f);
  EXPECT_GT(Position("CH_ParkClown").x, At(23, 0).x);  // out of the picture
  EXPECT_FALSE(Person("CH_ParkClown").IsInMenu());
  EXPECT_FALSE(Shown("BoatMachine/Screen"));
  Wait(2.7f);
  EXPECT_TRUE(Shown("BoatMachine/Screen"));
  Wait(3);
  EXPECT_NEAR(Position("Seat2").x, At(-9.9f, 0).x, 0.05f);
  EXPECT_TRUE(IsIn("CH_ParkClown", "Seat2"));
  for (auto sound : {"Water", "Riders"}) EXPECT_FALSE(Get<TYCMallSoundManager>(Text("BoatRide/", sound)).IsPlaying());

  auto picture = Shown("BoatMachine/Screen");
  // The first press empties the screen. The second has nothing left to print and must leave the
  // print in the tray as it is.
  for (int i = 0; i < 2; ++i) {  // once is enough
    Tap("PrintRiders");
    Wait(1);
    EXPECT_EQ(PictureOn(Print("BoatTray")), picture);
    EXPECT_FALSE(Shown("BoatMachine/Screen"));
  }
}

TEST_F(Rides, RidersStayInTheBoatWhileNobodyLooks) {
  Go("BoatRide");
  Carry("CH_ParkClown", "Seat2");
  Tap("StartBoat");
  Go("ToMidway");
  // Checked at 2, 4, 6 and 8.5 seconds, all during the ride. At 13 seconds the ride is over, and a
  // rider nobody looks at goes to the menu as usual.
  for (float seconds : {2.f, 2.f, 2.f, 2.5f}) {
    Wait(seconds);
    EXPECT_FALSE(Person("CH_ParkClown").IsInMenu());
  }
  Wait(4.5f);
  EXPECT_TRUE(Person("CH_ParkClown").IsInMenu());
}

TEST_F(Rides, ASaveFindsTheBoatsSeatsAtTheLanding) {
  Go("BoatRide");
  Carry("CH_ParkClown", "Seat3");
  // One save on the ramp, one out of the picture and one near the end. Each restart puts the boat
  // back at the landing, so every pass begins a fresh ride.
  for (float second : {3.f, 6.5f, 9.f}) {
    SCOPED_TRACE(second);
    Tap("StartBoat");
    Wait(second);
    Vector2 place = Position("Seat3");
    Pause();
    EXPECT_LT(Distance(Position("Seat3"), place), 3);  // the ride goes on
    Restart();
    Go("BoatRide");
    EXPECT_TRUE(IsIn("Seat3", "BoatRide"));
    EXPECT_NEAR(Position("Seat3").x, At(-8.58f, 0).x, 0.02f);
    EXPECT_NEAR(Position("Seat3").y, 2.87f, 0.02f);
    EXPECT_TRUE(IsIn("CH_ParkClown", "Seat3"));
    EXPECT_TRUE(CanTouch("CH_ParkClown"));
    // Repeated saving and loading must not pile up save places.
    EXPECT_EQ(Scene::Current().FindAll<TYCFrosk1StaticSavePlace>(true).size(), 1u);
  }
}

TEST_F(Rides, TheBoatIsQuietAgainAlsoWhenSomebodyGotOffOnTheWay) {
  Go("BoatRide");
  Carry("CH_ParkClown", "Seat2");
  Tap("StartBoat");
  Wait(1);
  EXPECT_TRUE(Get<TYCMallSoundManager>("BoatRide/Riders").IsPlaying());
  // The riders' sound has to stop even though the seat is empty when the boat comes back, 12
  // seconds after the start.
  Carry("CH_ParkClown", At(-9, 0.6f));
  Wait(11);
  EXPECT_FALSE(Get<TYCMallSoundManager>("BoatRide/Riders").IsPlaying());
}

TEST_F(Rides, ASpyglassLooksUpTheRamp) {
  Go("Spyglass");
  auto& camera = TYCameraManager::Instance()->CameraTransform();
  Vector3 before = camera.Position();
  Tap("Spyglass");
  EXPECT_NEAR(camera.Position().x, Get<TYCFrosk1CameraOnClick>("Spyglass").goToPosition.x, 0.05f);
  EXPECT_EQ(camera.Position().y, before.y);
  EXPECT_EQ(camera.Position().z, before.z);  // or all that sounds would be out of earshot
}

TEST_F(Rides, ASecondRoundBeginsWhereTheFirstOneEnds) {
  Go("BoatRide");
  Tap("StartBoat");
  Wait(1);
  // Pressed during the first round, which ends after about 12 seconds. At 13.5 the boat is already
  // above its resting height of 2.15, so the second round has begun by itself.
  Tap("RideAgain");
  EXPECT_EQ(Picture("RideAgain"), "again-lit");
  EXPECT_FALSE(Thing("BoatSign/Lit").IsActive());
  Wait(12.5f);
  EXPECT_EQ(Picture("RideAgain"), "again");
  EXPECT_GT(Position("BoatRide/Boat").y, 2.6f);
  Restart();
  EXPECT_TRUE(Thing("BoatSign/Lit").IsActive());
  Go("BoatRide");
  Wait(1);
  // A promised or running second round is not taken up again after loading.
  EXPECT_NEAR(Position("BoatRide/Boat").y, 2.15f, 0.01f);
}

TEST_F(Rides, WhatIsPutOnTheBowRidesAlongAndIsSavedAtTheLanding) {
  Go("BoatRide");
  auto& duck = Put("toys/duck", At(-12, 0.6f), "Duck");
  WaitFrames(2);
  Carry(duck, "Figurehead");
  // The height at rest, for comparison both on the ramp and after the restart.
  float height = Position("Duck").y;
  Tap("StartBoat");
  Wait(3.5f);
  EXPECT_GT(Position("Duck").y, height + 0.5f);
  Vector2 place = Position("Duck");
  Pause();
  EXPECT_LT(Distance(Position("Duck"), place), 1);
  Restart();
  Go("BoatRide");
  EXPECT_TRUE(IsIn("Duck", "Figurehead"));
  EXPECT_TRUE(IsIn("Figurehead", "BoatRide"));
  EXPECT_NEAR(Position("Duck").y, height, 0.02f);
  EXPECT_NEAR(Position("Figurehead").x, At(-12.1f, 0).x, 0.02f);
}

TEST_F(Rides, WhoSitsInTheMountainIsStillThereAfterwardsAndNobodyElse) {
  Go("Hollow");
  Carry("CH_ParkClown", "Hollow");
  for (int i = 0; i < 2; ++i) {
    // The first pass looks at the running game after a save, the second at what that save brings
    // back.
    i == 0 ? Pause() : Restart();
    Go("Hollow");
    Wait(0.2f);
    EXPECT_TRUE(IsIn("CH_ParkClown", "Hollow"));
    EXPECT_EQ(Person("CH_ParkClown").charState(), Core::CharState::Sitting);
    EXPECT_TRUE(CanTouch("CH_ParkClown"));
  }
  Carry("CH_ParkClown", At(2, 0.6f));
  Wait(1);
  // Saved with the hollow empty, so an earlier sitter must not reappear from the older save.
  Pause();
  EXPECT_FALSE(IsIn("CH_ParkClown", "Hollow"));
  Restart();
  Go("Hollow");
  EXPECT_FALSE(IsIn("CH_ParkClown", "Hollow"));
}

TEST_F(Rides, ARainbowComesAfterRainAndAfterTheSplashAndAFingerDrawsStarsOnIt) {
  Go("BoatRide");
  Tap("StartBoat");
  Wait(9);
  EXPECT_FALSE(Thing("Rainbow").IsActive());
  Wait(2);
  EXPECT_TRUE(Thing("Rainbow").IsActive());
  Wait(18);
  // The rainbow is gone 20 seconds after the cloud is tapped. A finger held for 1 second leaves
  // one star that fades with it, while one held for 19 outlasts the rainbow and finds its stars
  // cleared.
  for (float seconds : {1.f, 19.f}) {  // or until it has gone
    SCOPED_TRACE(seconds);
    EXPECT_FALSE(Thing("Rainbow").IsActive());
    Tap("RainCloud");
    Wait(2);
    auto stars = [] { return Thing("DrawnStars").transform.ChildCount(); };
    EXPECT_EQ(stars(), 0);
    Press("Rainbow/Bow", seconds);
    EXPECT_EQ(stars(), seconds < 2 ? 1 : 0);
    Wait(17);
    EXPECT_EQ(stars(), 0);
  }
}

// ---- The cannon

TEST_F(Rides, TheCannonShootsACometOncePerPress) {
  Go("PaintedCannon");
  // Counts anew at each call, so comets that have vanished drop out.
  auto comets = [] {
    auto bodies = Scene::Current().FindAll<RigidBody>();
    return std::ranges::count_if(bodies, [](auto& body) { return body->object.name == "comet(Clone)"; });
  };
  EXPECT_EQ(comets(), 0);
  auto& shot = Get<TYCFrosk1Cannon>("Shot");
  Tap("LightFuse");
  Wait(0.3f);
  EXPECT_EQ(comets(), 1);
  EXPECT_FALSE(shot.Active());
  // A shot 0.3 seconds after the last is refused and the switch falls back at once. Half a second
  // later the fuse works again, and both comets are in the air together.
  shot.SetActive(true);  // too soon
  EXPECT_FALSE(shot.Active());
  EXPECT_EQ(comets(), 1);
  Wait(0.5f);
  Tap("LightFuse");
  Wait(0.4f);
  EXPECT_EQ(comets(), 2);
  Wait(4);
  EXPECT_EQ(comets(), 0);
}

}
