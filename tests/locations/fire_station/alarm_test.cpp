#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/sound/audio_source.h"
#include "extensions/characters/character_controller.h"
#include "locations/fire_station/air_horn.h"
#include "locations/fire_station/mission_lamps.h"
#include "locations/fire_station/signals.h"
#include "locations/fire_station/speaker.h"
#include "locations/fire_station/station_alarm.h"
#include "locations/fire_station/station_lights.h"
#include "tests/fixtures/fire_station.h"

namespace Tillory::Test {

using namespace Custom;

class StationAlarm : public FireStation {
 protected:
  static bool Plays(std::string_view sound) {
    return std::ranges::any_of(Scene::Current().FindAll<AudioSource>(), [&](auto& source) {
      return source->IsPlaying() && source->Clip() && source->Clip()->name == sound;
    });
  }
  static bool AreEyesOpen(const Which& who) { return Person(who).visualData.AreEyesOpen(); }
  bool Blinks(const char* who) {
    return WaitUntil([&] { return !AreEyesOpen(who); }, 15) && WaitUntil([&] { return AreEyesOpen(who); }, 2);
  }
  // All of it says the same.
  void ExpectSounding(bool isOn) {
    EXPECT_EQ(Get<TYCFireStationAllAlarmButton>("MissionButton").isOn, isOn);
    EXPECT_EQ(Get<TYCFireStationSpeakerSound>("AlarmCorner/Speaker").isOn, isOn);
    EXPECT_EQ(Plays("siren"), isOn);
    EXPECT_EQ(Plays("call"), isOn);
    auto sirens = Scene::Current().FindAll<TYCFireStationAlarmSound>(true);
    EXPECT_EQ(sirens.size(), 4u);
    for (auto& siren : sirens) {
      Transform& post = *siren->transform.Parent();
      SCOPED_TRACE(post.object.Path());
      EXPECT_EQ(post.Find("On")->object.IsActive(), isOn);
      EXPECT_EQ(post.Find("Off")->object.IsActive(), !isOn);
      EXPECT_EQ(siren->isOn, isOn);
      EXPECT_EQ(WaitUntil([&] { return post.Find("Glow")->object.IsActive(); }, 1.1f), isOn) << "it blinks";
    }
    float size = Thing("MissionButton").transform.LocalScale().x;
    EXPECT_EQ(WaitUntil([&] { return Thing("MissionButton").transform.LocalScale().x != size; }, 0.3f), isOn);
    if (!isOn) EXPECT_EQ(size, 1);
  }
};

TEST_F(StationAlarm, EachButtonSwitchesAllOfItAlsoAfterARestart) {
  Wait(1);
  ExpectSounding(false);
  bool isOn = false;
  for (auto room : {"Dorm", "Hallway", "ControlRoom", "Garage"}) {
    SCOPED_TRACE(room);
    Go(room);
    Tap("Alarm");
    ExpectSounding(isOn = !isOn);
    Restart();
    if (room == std::string_view("Dorm")) Tap("Alarm"), Tap("Alarm");  // before it has begun anew
    Wait(1);
    ExpectSounding(isOn);
  }
}

TEST_F(StationAlarm, AMissionSoundsItUntilTheCrewIsBack) {
  for (bool byCar : {true, false}) {
    SCOPED_TRACE(byCar);
    Go("MissionButton");
    Tap("MissionButton");
    Wait(1);
    ExpectSounding(true);
    Go("Garage");
    Tap("StartButton");
    Wait(7);
    ASSERT_EQ(Room(), "Mision");
    byCar ? Tap("HomeSign") : Go("Exterior");
    Wait(4);
    ExpectSounding(false);
    Restart();
    Wait(1);
    ExpectSounding(false);
  }
}

TEST_F(StationAlarm, WhoLiesInBedIsAwakeWhileItSounds) {
  Go("Bed3");
  Wait(1);
  EXPECT_FALSE(AreEyesOpen("CH_StationSleeper"));
  Tap("Alarm");
  Go("Bed3");
  Wait(0.1f);
  EXPECT_TRUE(AreEyesOpen("CH_StationSleeper"));
  PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(-5, 0.5f), "CH_Guest");
  Wait(0.1f);
  Carry("CH_Guest", "Bed3/Place");
  Wait(1);
  EXPECT_TRUE(IsIn("CH_Guest", "Bed3"));
  for (auto who : {"CH_StationSleeper", "CH_Guest"}) EXPECT_TRUE(AreEyesOpen(who)) << who;

  LookAway();
  Go("Bed3");
  Wait(1);
  for (auto who : {"CH_StationSleeper", "CH_Guest"}) EXPECT_TRUE(AreEyesOpen(who)) << who << " after a look elsewhere";
  Restart();
  Wait(1);
  for (auto who : {"CH_StationSleeper", "CH_Guest"}) EXPECT_TRUE(AreEyesOpen(who)) << who << " after a restart";
  Tap("Alarm");
  Go("Bed3");
  Wait(0.5f);
  for (auto who : {"CH_StationSleeper", "CH_Guest"}) EXPECT_FALSE(AreEyesOpen(who)) << who;
}

TEST_F(StationAlarm, WhoGetsUpIsAwakeAndBlinks) {
  Go("Bed3");
  Wait(1);
  PutPerson(CharacterBodyType::Adult, CharacterGender::Male, At(-5, 0.5f), "CH_Guest");
  Wait(0.1f);
  for (float seconds : {0.05f, 2.f}) {
    SCOPED_TRACE(seconds);
    Carry("CH_Guest", "Bed3/Place");
    Wait(seconds);
    if (seconds > 1) EXPECT_FALSE(AreEyesOpen("CH_Guest"));
    Carry("CH_Guest", At(-5, 0.5f));
    Wait(0.3f);
    EXPECT_TRUE(WaitUntil([] { return AreEyesOpen("CH_Guest"); }, 0.5f));
    EXPECT_TRUE(Blinks("CH_Guest"));
    EXPECT_FALSE(IsSounding("CH_Guest")) << "snores";
  }
}

TEST_F(StationAlarm, ThingsOfTheControlRoomAnswer) {
  Go("Radar");
  EXPECT_TRUE(Thing("Phone/Free").IsActive());
  Carry("Handset", "CH_StationChief");
  EXPECT_TRUE(Thing("Phone/InUse").IsActive());
  EXPECT_FALSE(Thing("Phone/Free").IsActive());
  Carry("Handset", "Phone/Hook");
  EXPECT_TRUE(Thing("Phone/Free").IsActive());

  Tap("LampSwitch");
  EXPECT_TRUE(Thing("Lamps/Light1").IsActive());
  Restart();
  EXPECT_TRUE(Thing("Lamps/Light1").IsActive());
  EXPECT_TRUE(Get<SpriteRenderer>("LampSwitch/On").IsEnabled());
  Tap("LampSwitch");
  EXPECT_FALSE(Thing("Lamps/Light1").IsActive());

  auto shown = [] { return Get<SpriteRenderer>("AirHorn/Toot").IsEnabled(); };
  Tap("AirHorn");
  EXPECT_FALSE(shown());
  EXPECT_FALSE(Plays("horn"));
  EXPECT_LT(std::abs(std::remainder(Get<TYCFireStationAirHorn>("AirHorn").WorldRotation(), 360)), 20);

  auto dots = [] {
    int lit = 0;
    for (auto& dot : Thing("Radar/Dots").transform.GetComponentsBelow<SpriteRenderer>()) lit += dot->IsEnabled();
    return lit;
  };
  float angle = Thing("Sweep/Hand").transform.LocalEulerAngles().z;
  Wait(1);
  EXPECT_NEAR(std::remainder(Thing("Sweep/Hand").transform.LocalEulerAngles().z - angle - 72, 360), 0, 3);
  for (int i = 0; i < 3; ++i) {
    Tap("Radar");
    Wait(2);
    EXPECT_EQ(dots(), 1);
  }
}

TEST_F(StationAlarm, AStreetLampBreaksAtTheFifthTapAndEachMissionMendsIt) {
  auto shows = [](const char* picture) { return Get<SpriteRenderer>(Text("StreetLamp2/", picture)).IsEnabled(); };
  Go("StreetLamp2");
  for (int taps = 1; taps <= 6; ++taps) {
    Tap("StreetLamp2");
    Wait(0.5f);
    EXPECT_EQ(shows("Lit"), taps < 5) << taps;
    EXPECT_EQ(shows("Broken"), taps >= 5) << taps;
  }
  Get<TYCMissionLamps>("LampsCorner").SetLamps();
  EXPECT_TRUE(shows("Lit"));
  EXPECT_FALSE(shows("Broken"));
  for (int taps = 0; taps < 5; ++taps) Tap("StreetLamp2"), Wait(0.3f);
  EXPECT_TRUE(shows("Broken"));
  Restart();
  EXPECT_FALSE(shows("Broken"));
  Tap("StreetLamp2");
  EXPECT_TRUE(shows("Lit"));
}

}
