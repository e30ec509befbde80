/*
 * Plays the garage of the police app: the car's drives, its seats, the jack and the siren. A tap
 * on the gate sends the car off if a driver sits in it and no jack is below it, and it returns by
 * itself in less than 16 seconds. The tests therefore wait about 4 seconds to find it away and 15
 * or more to find it back. Leaving the game or the room during a drive must end with the car
 * parked and its driver seated.
 */
#include "engine/drawing/sprite_renderer.h"
#include "engine/machines/state_machine.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class PoliceCar : public PlayedApp {
 protected:
  PoliceCar() : PlayedApp("police") { Go("Garage"); }

  static Vector2 Place() { return Thing("PoliceCar").transform.LocalPosition(); }
  // Reads the angle as the shortest turn from 0, so 356.9 becomes -3.1 and can be compared with a
  // signed tilt.
  static float Tilt() { return LerpAngle(0, Thing("PoliceCar").transform.LocalAngle(), 1); }
  // The bound is narrow, so a car that has only just begun to roll no longer counts as parked.
  static bool IsParked() { return std::abs(Place().x - 9.81f) < 0.001f; }
};

TEST_F(PoliceCar, DrivesOutWithItsPassengersAndComesBack) {
  Tap("Police_backDoor");
  Wait(1);
  Carry("CH_PoliceMechanic", "BackSeat");
  Tap("GarageGate");
  // By now the car stands at the far end of its way. Door and gate are closed to the finger until
  // it is back.
  Wait(6.5f);
  EXPECT_NEAR(Place().x, 24, 0.01f);
  for (auto& thing : {"Police_frontDoor", "GarageGate"}) EXPECT_FALSE(CanTouch(thing)) << thing;
  Wait(9);
  EXPECT_TRUE(IsParked());
  EXPECT_EQ(Picture("Police_backDoor"), "back-pane");  // shut before it left
  for (auto& who : {"CH_PoliceMechanic", "CH_PoliceDriver"}) EXPECT_TRUE(IsIn(who, "PoliceCar")) << who;
  for (auto& thing : {"Police_frontDoor", "GarageGate"}) EXPECT_TRUE(CanTouch(thing)) << thing;
  Tap("GarageGate");
  Wait(4);
  EXPECT_FALSE(IsParked());
}

TEST_F(PoliceCar, WhoComesFirstThroughADoorGetsTheFirstSeat) {
  PutPerson(Core::CharacterBodyType::Child, Core::CharacterGender::Male, At(1, 0.6f), "Boy");
  Tap("Police_backDoor");
  Wait(1);
  // Both are let go at the very same point by the door. The first to come gets BackSeat, the next
  // one RearSeat.
  Carry("Boy", At(4.9f, 2.9f));
  EXPECT_TRUE(IsIn("Boy", "BackSeat"));
  Carry("CH_PoliceMechanic", At(4.9f, 2.9f));
  EXPECT_TRUE(IsIn("CH_PoliceMechanic", "RearSeat"));
  Restart();
  // BackSeat is empty for a moment while the mechanic sits in RearSeat, and the boy must get his
  // old seat back.
  Carry("Boy", At(1, 0.6f));
  Carry("Boy", At(4.9f, 2.9f));
  EXPECT_TRUE(IsIn("Boy", "BackSeat")) << "they were only lifted out for a moment";
}

TEST_F(PoliceCar, WhoDrivesSitsDownAgainBesideTheirPassenger) {
  // With the seat beside it taken, the driver must still find the driver's seat and be able to
  // start the car.
  Carry("CH_PoliceMechanic", "Seats/FrontSeat");
  Carry("CH_PoliceDriver", At(2, 0.6f));
  Carry("CH_PoliceDriver", "Seats/DriverSeat");
  EXPECT_TRUE(IsIn("CH_PoliceDriver", "DriverSeat"));
  EXPECT_TRUE(IsIn("CH_PoliceMechanic", "FrontSeat"));
  Tap("GarageGate");
  Wait(5);
  EXPECT_FALSE(IsParked());
}

TEST_F(PoliceCar, StaysWithoutADriverOrWithAJackBelowIt) {
  Carry("Jack", "Places/Left");
  Tap("GarageGate");
  Wait(4);
  EXPECT_TRUE(IsParked());
  Carry("Jack", At(2.3f, 1.5f));
  // The jack is gone now, so only the missing driver can keep the car in place. The front door is
  // opened to lift the driver out.
  Tap("Police_frontDoor");
  Wait(1);
  Carry("CH_PoliceDriver", At(2, 0.6f));
  Tap("GarageGate");
  Wait(1);
  Tap("GarageGate");
  Wait(4);
  EXPECT_TRUE(IsParked());
}

TEST_F(PoliceCar, ASaveFindsItParkedAndADriveThatIsOnlyPausedGoesOn) {
  // The moments are spread over a whole drive, from just after the tap to shortly before the
  // return.
  for (float seconds : {0.3f, 1.5f, 4.f, 7.f, 12.f, 14.f}) {
    for (bool byRestart : {false, true}) {
      SCOPED_TRACE(Text("left after ", seconds, byRestart ? " for good" : " for a while"));
      // Every combination starts from a fresh game, so nothing carries over from the drive before.
      Reinstall();
      Go("Garage");
      Tap("GarageGate");
      Wait(seconds);
      byRestart ? Restart() : Pause();
      if (byRestart) EXPECT_TRUE(IsParked());
      // Longer than a whole drive, so even one paused after 0.3 seconds has come to its end.
      Wait(17);
      EXPECT_TRUE(IsParked());
      EXPECT_TRUE(IsIn("CH_PoliceDriver", "DriverSeat"));
      Go("Garage");
      Tap("GarageGate");
      Wait(4);
      EXPECT_FALSE(IsParked());
    }
  }
}

TEST_F(PoliceCar, TheJackFreesTheTyreOfItsOwnSide) {
  for (auto [place, tyre, other, tilt] :
       {std::tuple{"Places/Left", "BackTire", "FrontTire", -3.1f}, {"Places/Right", "FrontTire", "BackTire", 3.1f}}) {
    for (bool pumps : {true, false}) {
      SCOPED_TRACE(Text(place, pumps ? " pumped" : " tapped"));
      Carry("Jack", place);
      // Below the car but not yet raised, the jack does not free the tyre.
      EXPECT_FALSE(CanTouch(tyre));
      // Five strokes up and down raise the car as far as one tap on the base does. The loop does
      // not run when pumps is false.
      for (int stroke = 0; pumps && stroke < 5; ++stroke) {
        Carry("Jack/Handle", Position("Jack/Handle") + Vector2{0, 2});
        Carry("Jack/Handle", Position("Jack/Handle") - Vector2{0, 2});
      }
      if (!pumps) Tap("Jack/Base");
      EXPECT_NEAR(Tilt(), tilt, 0.01f);
      EXPECT_FALSE(CanTouch(other));
      // The raised car and its tilt are kept, and the tyre of the other side stays fixed.
      Restart();
      EXPECT_NEAR(Tilt(), tilt, 0.01f);
      EXPECT_FALSE(CanTouch(other));
      Carry(tyre, At(8, 0.6f));
      Carry(tyre, "PoliceCar");
      EXPECT_TRUE(IsIn(tyre, "PoliceCar"));
      // Taking the jack away lets the car down, which fixes the tyre again. It also leaves the
      // jack free for the next round.
      Carry("Jack", At(2.3f, 1.5f));
      EXPECT_NEAR(Tilt(), 0, 0.001f);
      EXPECT_TRUE(IsParked());
      EXPECT_FALSE(CanTouch(tyre));
    }
  }
}

TEST_F(PoliceCar, LeavesAJackAloneThatAFingerSlides) {
  auto isHinted = [] { return Get<SpriteRenderer>("HintLeft").IsEnabled(); };
  EXPECT_FALSE(isHinted());
  // The hint shows only while the jack is held at its place, not before.
  Keep("Jack", "Places/Left");
  EXPECT_TRUE(isHinted());
  Tap("GarageGate");
  Wait(1.5f);
  // The jack is let go 1.5 seconds after the tap on the gate, and the place must not take it then.
  LetGo();
  Wait(16);
  EXPECT_TRUE(IsParked());
  EXPECT_FALSE(IsIn("Jack", "Places"));
  Keep("Jack", "Places/Left");
  // The restart comes with the jack still in the hand. The hint must not stay lit, and the place
  // must take a jack again.
  Restart();
  EXPECT_FALSE(isHinted());
  Carry("Jack", "Places/Left");
  EXPECT_TRUE(IsIn("Jack", "Places"));
}

TEST_F(PoliceCar, TakesASirenAlongThatStaysOnUntilItIsTapped) {
  auto isOn = [] { return Get<StateMachine>("bigSiren").State() == "On"; };
  Carry("bigSiren", "SirenPlace");
  Wait(1);
  Tap("bigSiren");
  EXPECT_TRUE(isOn());
  Tap("GarageGate");
  // Covers a whole drive, through which the siren stays on and in its place on the car.
  Wait(17);
  EXPECT_TRUE(IsIn("bigSiren", "PoliceCar"));
  Restart();
  EXPECT_TRUE(isOn());
  Tap("bigSiren");
  EXPECT_FALSE(isOn());
}

TEST_F(PoliceCar, WhoIsElsewhereMeanwhileFindsItWithItsDriver) {
  Tap("GarageGate");
  // The car is still under way when the room is left, and the drive has to finish without being
  // watched.
  Wait(3.5f);
  Go("Office");
  Wait(15);
  Go("Garage");
  Wait(1);
  EXPECT_TRUE(IsParked());
  EXPECT_TRUE(IsIn("CH_PoliceDriver", "DriverSeat"));
}

}
