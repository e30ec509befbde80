/*
 * Tests the ways between the floors, the helicopter and the lights on the roof by taps and carried
 * figures. The cord's ladder and the pole exclude each other: with the ladder down only the climb
 * takes people, with it up only the pole. The helicopter needs both rotors running and its door
 * shut before it takes off, and its flight of roughly eight seconds locks most of its panel. Tests
 * leave the game in the midst of these movements and expect people, ladder and helicopter at the
 * end of their way.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "locations/fire_station/helicopter.h"
#include "locations/fire_station/helipad_ladder.h"
#include "locations/fire_station/helipad_panel.h"
#include "locations/fire_station/station_lights.h"
#include "tests/fixtures/fire_station.h"

namespace Tillory::Test {

using namespace Custom;

class StationRoof : public FireStation {
 protected:
  // On the floor of that room, as if a child had put them there.
  static void ExpectStandingIn(const char* who, const char* room) {
    SCOPED_TRACE(who);
    EXPECT_TRUE(IsIn(who, room)) << Thing(who).Path();
    // Someone who belongs to the room but still hangs on the pole or ladder is higher than this.
    EXPECT_LT(Position(who).y, 1.9f);
    EXPECT_EQ(Person(who).charState(), CharState::Standing);
    EXPECT_TRUE(Person(who).addToMenu);
    EXPECT_TRUE(CanTouch(who));
  }
  static bool Takes(const char* socket) { return Get<Collider>(socket).IsEnabled(); }
  // Adds the panel's path itself, so callers pass the bare name, such as "Paint".
  static bool CanBePressed(const char* button) { return Get<Collider>(Text("Panel/", button)).IsEnabled(); }
};

TEST_F(StationRoof, ThePoleLeadsDownAndTheCameraFollows) {
  Go("ControlRoom");
  Carry("CH_StationChief", "Slide/Place");
  Wait(0.7f);
  EXPECT_EQ(Room(), "Hallway");
  // The camera is in the Hallway before the person is: the position shows that the slide is still
  // going on.
  EXPECT_GT(Position("CH_StationChief").y, 3) << "still on the way";
  Wait(1.5f);
  ExpectStandingIn("CH_StationChief", "Hallway");
}

TEST_F(StationRoof, LeftOnThePoleOrTheLadderTheyHaveArrived) {
  for (bool isUpwards : {false, true}) {
    for (float seconds : {0.1f, 0.4f, 0.9f}) {
      for (bool restarts : {true, false}) {
        SCOPED_TRACE(Text(isUpwards ? "ladder " : "pole ", seconds, restarts ? " restart" : " pause"));
        Go("ControlRoom");
        // The ladder keeps its state from one case to the next, so the cord is pulled only where
        // it does not fit: down for the climb, up for the pole, whose socket is shut while the
        // ladder is down.
        if (Get<TYCFireStationOpenLadder>("Ladder").isgoingdown != isUpwards) {
          Tap("Cord");
          Wait(2);
        }
        auto& guest = PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(-8, 0.6f), "CH_Guest");
        Wait(0.1f);
        Carry(guest, isUpwards ? "Climb/Place" : "Slide/Place");
        Wait(seconds);
        restarts ? Restart() : Pause();
        Go(isUpwards ? "OnRoof" : "OnMat");
        Wait(1);
        ExpectStandingIn("CH_Guest", isUpwards ? "Helipad" : "Hallway");
        Destroy(&Thing("CH_Guest"));  // the next one has the same name
        Wait(0.1f);
      }
    }
  }
}

TEST_F(StationRoof, TheCordLowersTheLadderAndShutsThePole) {
  // Gathers what has to change together: the flag, both sockets, the hatches seen from either
  // room, and the height of the lowest shown section, -4.31 when down and 1.896 when up.
  auto expectDown = [](bool isDown) {
    EXPECT_EQ(Get<TYCFireStationOpenLadder>("Ladder").isgoingdown, isDown);
    EXPECT_EQ(Takes("Climb/Place"), isDown);
    EXPECT_EQ(Takes("Slide/Place"), !isDown);
    for (auto open : {"Ladder/HatchOpen", "LadderCorner/HatchOpen"}) EXPECT_EQ(Thing(open).IsActive(), isDown) << open;
    for (auto shut : {"Ladder/HatchShut", "LadderCorner/HatchShut", "Ladder/Sign"})
      EXPECT_EQ(Thing(shut).IsActive(), !isDown) << shut;
    EXPECT_NEAR(Thing("Section3").transform.LocalPosition().y, isDown ? -4.31f : 1.896f, 0.001f);
  };
  Go("Cord");
  expectDown(false);
  Tap("Cord");
  Wait(0.5f);
  // If this second pull counted, the ladder would go up again and the check below would fail.
  Tap("Cord");  // it is on the way already
  Wait(1.5f);
  expectDown(true);
  Restart();
  // No wait after the restart: the ladder must be down from the first moment, not come down again.
  expectDown(true);

  Carry("Phone/Hook/Handset", "CH_StationChief");
  Go("Cord");
  Carry("CH_StationChief", "Climb/Place");
  Wait(1.5f);
  EXPECT_EQ(Room(), "Helipad");
  ExpectStandingIn("CH_StationChief", "Helipad");
  // What the chief held does not come up the ladder; it stays in the room it belongs to.
  EXPECT_TRUE(IsIn("Handset", "ControlRoom"));
  Go("Cord");
  Tap("Cord");
  Wait(1);
  // Restarted during the movement, the ladder must finish upwards and open the pole again.
  Restart();
  Wait(0.5f);
  expectDown(false);
}

TEST_F(StationRoof, TheHelicopterFliesOnlyWhenAllIsReady) {
  auto& helicopter = Get<TYCFireStationHelicopterMovement>("Helicopter");
  Go("TakeOff");
  Vector2 pad = Position("Helicopter");
  // Each call is an attempt of its own: it presses TakeOff and compares the place 0.3 seconds
  // later with the pad, so a flight begun here has to be waited out below.
  auto flies = [&] {
    Tap("Panel/TakeOff");
    Wait(0.3f);
    return Distance(helicopter.WorldPosition(), pad) > 0.1f;
  };
  EXPECT_FALSE(flies());
  Tap("Panel/TailRotor");
  // One running rotor is enough to lock the paint, though not enough to fly.
  EXPECT_FALSE(CanBePressed("Paint"));
  EXPECT_FALSE(flies());
  Tap("Panel/TopRotor");
  Tap("Panel/Door");
  Wait(0.4f);
  EXPECT_TRUE(Thing("Door/Open").IsActive());
  // With the door open the button itself is locked, whereas with a rotor missing it can be pressed
  // without effect.
  EXPECT_FALSE(CanBePressed("TakeOff"));
  Tap("Panel/Door");
  Wait(0.4f);
  EXPECT_TRUE(Thing("Door/Shut").IsActive());
  EXPECT_TRUE(flies());
  for (auto button : {"TailRotor", "TopRotor", "Door", "TakeOff", "Paint"})
    EXPECT_FALSE(CanBePressed(button)) << button;
  EXPECT_TRUE(CanBePressed("Lights"));
  // With the 0.3 seconds inside flies() this makes 8.5 since the take-off, enough for the whole
  // flight.
  Wait(8.2f);
  EXPECT_LT(Distance(helicopter.WorldPosition(), pad), 0.01f);
  for (auto button : {"TailRotor", "TopRotor", "Door", "TakeOff", "Paint"}) EXPECT_TRUE(CanBePressed(button)) << button;
  EXPECT_FALSE(Thing("Rotor/Turning").IsActive());

  Color first = Get<SpriteRenderer>("Helicopter/Body").color;
  for (int coats = 1; coats <= 4; ++coats) {
    Tap("Panel/Paint");
    Wait(0.5f);
    // The colours go round in four: coats 1 to 3 differ from the first colour, and the fourth
    // brings it back.
    EXPECT_EQ(Get<SpriteRenderer>("Helicopter/Body").color == first, coats == 4) << coats;
  }
}

TEST_F(StationRoof, WhoSitsInTheHelicopterFliesAlongAlsoThroughARestart) {
  Go("Helicopter");
  Vector2 pad = Position("Helicopter");
  Carry("CH_StationPilot", Vector2(pad.x + 1.7f, pad.y + 2));
  auto& guest = PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(-1, 0.6f), "CH_Guest");
  Wait(0.1f);
  Carry(guest, Vector2(pad.x - 0.3f, pad.y + 2));
  auto expectSeated = [&](const char* when) {
    SCOPED_TRACE(when);
    for (auto who : {"CH_StationPilot", "CH_Guest"}) {
      EXPECT_TRUE(IsIn(who, "Helicopter/Seats")) << who;
      EXPECT_EQ(Person(who).charState(), CharState::Sitting) << who;
      // Taking a seat changes the parent, which must not leave the figure stretched or shrunk.
      EXPECT_LT(Distance(Thing(who).transform.LocalScale(), {1, 1, 1}), 0.001f) << who;
      EXPECT_TRUE(Person(who).addToMenu);
    }
  };
  expectSeated("on the pad");
  // The first three times fall within the flight and the last after its end. Both rotors must be
  // off at the start of each round, because the taps below switch them on.
  for (float seconds : {1.f, 4.f, 7.f, 9.f}) {
    SCOPED_TRACE(seconds);
    Go("TakeOff");
    Tap("Panel/TailRotor");
    Tap("Panel/TopRotor");
    Tap("Panel/TakeOff");
    Wait(seconds);
    if (seconds < 8) {
      EXPECT_GT(Distance(Position("Helicopter"), pad), 1);
      for (auto who : {"CH_StationPilot", "CH_Guest"}) EXPECT_TRUE(IsIn(who, "Helicopter/Seats")) << who;
      // A restart puts the helicopter back on the pad, while after a pause it flies on: 7 seconds
      // and the 2 below are enough to land.
      seconds == 7 ? Pause() : Restart();
      if (seconds == 7) Wait(2);  // it flies on
    }
    Go("Helicopter");
    Wait(1);
    EXPECT_LT(Distance(Position("Helicopter"), pad), 0.01f);
    expectSeated("afterwards");
  }
}

TEST_F(StationRoof, ItsMissionLowersTheLadderAndSmokeRisesUntilItHasFlown) {
  auto smokes = [](const char* name) {
    auto smoke = Get<Extensions::TYEInstantiateParticleSystem>(name).ParticleSystem();
    // The effect may not have been created yet, which counts as no smoke.
    return smoke && smoke->IsEmitting();
  };
  Go("Selector");
  // From the preset 1 two steps to the left lead past 0 round to the last mission, the
  // helicopter's.
  Tap("Selector/Left");
  Wait(0.3f);
  Tap("Selector/Left");
  Wait(0.3f);
  Tap("MissionButton");
  Wait(2);
  EXPECT_EQ(Room(), "Helipad");
  EXPECT_TRUE(Get<TYCFireStationOpenLadder>("Ladder").isgoingdown);
  EXPECT_TRUE(smokes("Smoke1") && smokes("Smoke2"));
  // Called directly, so rotors and door need not be made ready first.
  Get<TYCFireStationHelicopterMovement>("Helicopter").StartFlying();
  Wait(8.5f);
  EXPECT_FALSE(smokes("Smoke1") || smokes("Smoke2"));
}

TEST_F(StationRoof, EachPressOfTheLightsPlaysAnotherPatternAndTheFourthIsDark) {
  // Gives one digit for each bulb in the order of the list, so a change of pattern shows as a
  // change of the text.
  auto lit = [] {
    std::string row;
    for (auto& bulb : Get<TYCFireStationLightsColor>("Chain").lightsList) row += bulb->IsEnabled() ? '1' : '0';
    return row;
  };
  Go("TakeOff");
  for (bool areOn : {true, true, false, true}) {
    Tap("Panel/Lights");
    Wait(1);
    std::string before = lit();
    // A running pattern must change the row within a second; a dark chain has to stay as it was
    // for that long.
    EXPECT_EQ(WaitUntil([&] { return lit() != before; }, 1), areOn);
    EXPECT_EQ(Get<TYCFireStationLightsColor>("Chain").isPlaying(), areOn);
  }
  Restart();
  // The last press had left a pattern running, but a restart does not take it up again.
  EXPECT_EQ(lit().find('1'), std::string::npos);
}

}
