/*
 * Plays the dentist's corner with taps and drags and judges the outcome by what holds a thing,
 * what is shown and what can be touched. Every test starts at the chair, where SetUp goes; the
 * ticket tests move on to their machine. Several break off with a pause or a restart and then go
 * back, to see what has survived.
 */
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"
#include "engine/physics/collider.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class Dentist : public PlayedApp {
 protected:
  Dentist() : PlayedApp("street") {}
  void SetUp() override { Go("Chair/Chair"); }
  static constexpr const char* patient = "CH_StreetDentist";
  static bool IsWorn() { return IsIn("OxygenMask", patient); }
  static bool Hangs() { return IsIn("OxygenMask", "Bottle/Hook"); }
  // The order matters: a mask given to somebody who doesn't sit goes back to its hook. A failed
  // ASSERT_TRUE leaves only this helper, and the calling test runs on.
  void SitDownAndBreathe() {
    Carry(patient, "Chair/Seat");
    Wait(0.5f);
    Carry("OxygenMask", patient);
    Wait(0.5f);
    ASSERT_TRUE(IsWorn());
  }
  // A hidden screen reads as an empty string, so one comparison tells both whether it is on and
  // which picture it has.
  static std::string XRay() { return Shows("Machine/Screen") ? Picture("Machine/Screen") : ""; }
};

TEST_F(Dentist, TheScreenShowsItsLastPictureOnlyWhileSomebodySits) {
  auto leafThrough = [&] {
    std::string seen;
    for (int i = 0; i < 4; ++i) {
      Tap("Machine/On");
      Wait(0.3f);
      seen += XRay().back();
    }
    return seen;
  };
  EXPECT_EQ(XRay(), "");
  // With the chair empty three pictures go round, so after 2 and 3 come 1 and 2.
  EXPECT_EQ(leafThrough(), "2312");
  Carry(patient, "Chair/Seat");
  EXPECT_EQ(XRay(), "x-ray-4");
  EXPECT_TRUE(Shows("Machine/Play"));
  // With a patient there are four, and the 4 is already showing, so the taps bring 1, 2, 3 and 4.
  EXPECT_EQ(leafThrough(), "1234");
  // One tap past the 4 gives 1, which the restart has to keep; the round then goes on with 2, 3, 4
  // and 1.
  Tap("Machine/On");
  Restart();
  Go("Chair/Chair");
  EXPECT_EQ(XRay(), "x-ray-1") << "as it was left";
  EXPECT_EQ(leafThrough(), "2341");
  Tap("Machine/Off");
  EXPECT_EQ(XRay(), "");
  // Switched on again, so that the empty screen below is due to the patient leaving and not to the
  // Off button.
  Tap("Machine/On");
  Carry(patient, At(-3, 0.6f));
  EXPECT_EQ(XRay(), "");
}

TEST_F(Dentist, OnlyWhoSitsKeepsTheMaskOn) {
  Carry(patient, At(-7.2f, 0.6f));
  Wait(1);
  Carry("OxygenMask", patient);
  Wait(1);
  EXPECT_TRUE(Hangs());
  SitDownAndBreathe();
  Carry("OxygenMask", At(3, 5));  // it isn't so long
  Wait(1);
  EXPECT_TRUE(Hangs());
  SitDownAndBreathe();
  Carry(patient, At(-3, 0.6f));
  Wait(1);
  EXPECT_TRUE(Hangs());
  Carry(patient, "Chair/Seat");
  Wait(1);
  EXPECT_TRUE(Hangs()) << "who got up has to be helped again";
}

TEST_F(Dentist, TheMaskFitsPeopleOfAnySizeAndEachSoundsLikeThemselves) {
  using enum CharacterBodyType;
  using enum CharacterGender;
  const struct {
    CharacterBodyType type;
    CharacterGender gender;
    std::vector<const char*> sounds;
  } cases[] = {{Adult, Female, {"woman-1", "woman-2"}},
               {Teenager, Male, {"man-1", "man-2"}},
               {Child, Female, {"chatter", "smile"}},
               {Baby, Male, {"chatter", "smile"}}};
  for (auto& [type, gender, sounds] : cases) {
    SCOPED_TRACE(static_cast<int>(type));
    PutPerson(type, gender, At(-3, 0.6f), "Patient");
    Wait(0.1f);
    Carry("Patient", "Chair/Seat");
    Wait(0.5f);
    Sounds();
    Carry("OxygenMask", "Patient");
    Wait(1);
    EXPECT_TRUE(IsIn("OxygenMask", "Patient"));
    EXPECT_TRUE(std::ranges::any_of(sounds, [&](auto* sound) { return Heard(sound); }));
    // The next round reuses the name "Patient", the seat and the mask, so all three have to be
    // free.
    Carry("Patient", At(-3, 0.6f));
    Destroy(&Thing("Patient"));
    Wait(0.5f);
  }
}

TEST_F(Dentist, WhoWearsTheMaskHasItOnAgainWhenTheGameOrTheCameraIsBack) {
  SitDownAndBreathe();
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"pause", [&] { Pause(); }},
      {"restart", [&] { Restart(); }},
      {"off screen",
       [&] {
         LookAway();
         EXPECT_TRUE(Hangs());
       }},
      {"restart off screen",
       [&] {
         LookAway();
         Restart();
       }},
  };
  // The mask is put on once, before the loop, so every way starts from what the one before it
  // brought back.
  for (auto& [name, leave] : ways) {
    SCOPED_TRACE(name);
    leave();
    Go("Chair/Chair");
    Wait(2);
    EXPECT_TRUE(IsWorn());
  }
  // Once the mask has been taken off by hand, a restart must not put it on again.
  Carry("OxygenMask", At(-7, 4.5f));
  EXPECT_TRUE(Hangs());
  Restart();
  Go("Chair/Chair");
  Wait(1);
  EXPECT_TRUE(Hangs());
}

TEST_F(Dentist, AMaskInTheHandHangsAgainWhateverComesBetween) {
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"pause", [&] { Pause(); }},
      {"restart", [&] { Restart(); }},
      {"the patient is taken away",
       [&] {
         Carry(patient, At(-3, 0.6f));
         LetGo();
       }},
  };
  for (auto& [name, disturb] : ways) {
    SCOPED_TRACE(name);
    SitDownAndBreathe();
    Keep("OxygenMask", At(-6, 5.8f));
    disturb();
    Go("Chair/Chair");
    Wait(1);
    EXPECT_TRUE(Hangs());
    EXPECT_TRUE(CanTouch("OxygenMask"));
  }
}

TEST_F(Dentist, ATapSwitchesTheLampAndADragTurnsItWithinItsLimits) {
  Tap("Lamp/Arm/Head");
  EXPECT_TRUE(Shows("Head/Beam"));
  float angle = Thing("Lamp/Arm").transform.LocalAngle();
  Tap("Lamp/Arm/Head");
  EXPECT_FALSE(Shows("Head/Beam"));
  EXPECT_EQ(Thing("Lamp/Arm").transform.LocalAngle(), angle);
  // Pulled down to y = 2 the arm stops at 32 degrees, pulled up to y = 9 at 352, which is 8
  // degrees to the other side of zero.
  for (auto [y, limit] : {std::pair{2.f, 32.f}, {9.f, 352.f}}) {
    Carry("Lamp/Arm/Head", At(-6, y));
    EXPECT_NEAR(Thing("Lamp/Arm").transform.LocalAngle(), limit, 0.1f);
    EXPECT_FALSE(Shows("Head/Beam")) << "it was no tap";
  }
}

TEST_F(Dentist, TheScannerTrailsTheFingerOnRodsThatKeepTheirLengths) {
  auto apart = [](const char* a, const char* b) { return Distance(Position(a), Position(b)); };
  // The rods are measured before the first pull. The head has to come nearer to the finger, not to
  // reach it.
  float first = apart("Scanner/Long", "Scanner/Short"), second = apart("Scanner/Short", "Scanner/Head");
  for (Vector2 place : {At(1, 6), At(-3, 8), At(-1, 4)}) {
    Vector2 before = Position("Scanner/Head");
    Carry("Scanner/Head", place);
    EXPECT_LT(Distance(Position("Scanner/Head"), place), Distance(before, place));
    EXPECT_NEAR(apart("Scanner/Long", "Scanner/Short"), first, 0.001f);
    EXPECT_NEAR(apart("Scanner/Short", "Scanner/Head"), second, 0.001f);
    Restart();
    Go("Chair/Chair");
  }
}

TEST_F(Dentist, TheTeethOfTheSignMeetAndAreAtHomeAfterARestart) {
  auto gap = [] { return Position("TeethSign/Right").x - Position("TeethSign/Left").x; };
  float apart = gap();
  Press("TeethSign", 1);
  EXPECT_NEAR(gap(), 0.6f, 0.15f);
  EXPECT_FALSE(Get<Collider>("TeethSign").IsEnabled());
  Restart();
  EXPECT_NEAR(gap(), apart, 0.01f);
  EXPECT_TRUE(Get<Collider>("TeethSign").IsEnabled());
}

TEST_F(Dentist, EachPressPrintsOneTicketWithTheNextNumber) {
  Go("TicketMachine");
  auto slotIsOn = [] { return Get<Collider>("TicketMachine/Slot").IsEnabled(); };
  for (int i = 1; i <= 11; ++i) {  // more than there are
    SCOPED_TRACE(i);
    if (i == 4) {
      Tap("TicketMachine/Button");
      Restart();
      Go("TicketMachine");
      EXPECT_TRUE(slotIsOn()) << "the ticket still waits";
    }
    // The second press finds a ticket already out and must not use up a number.
    for (int press = 0; press < 2; ++press) {
      Tap("TicketMachine/Button");
      Wait(0.6f);
      EXPECT_TRUE(Shows("States/Out"));
    }
    // Eight tickets go round: round 8 takes Ticket8 and round 9 Ticket1. The printed number begins
    // at 1 again with the restart in round 4, so Ticket4 reads 1 there, and in round 11 Ticket3
    // reads 8.
    std::string ticket = Text("Ticket", (i - 1) % 8 + 1);
    Carry("TicketMachine/Slot", At(-9 + 0.8f * static_cast<float>(i % 8), 0.6f));
    EXPECT_EQ(Get<WorldText>(ticket).text, Text(i < 4 ? i : i - 3));
    EXPECT_FALSE(slotIsOn());
    EXPECT_TRUE(Shows("States/Empty"));
  }
}

TEST_F(Dentist, ATicketThatIsTakenAsItComesOutLeavesTheSlotEmpty) {
  Go("TicketMachine");
  for (int i = 1; i <= 2; ++i) {
    SCOPED_TRACE(i);
    Tap("TicketMachine/Button");
    // There is no wait after the press, so the ticket is pulled away while it is still coming out.
    Carry("TicketMachine/Slot", At(-9, 0.6f));
    EXPECT_TRUE(Shows("States/Empty"));
    EXPECT_EQ(Get<WorldText>(Text("Ticket", i)).text, Text(i));
  }
}

}
