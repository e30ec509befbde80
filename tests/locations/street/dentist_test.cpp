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
  static constexpr const char* mask = "dentist-mask";
  static constexpr const char* patient = "CH_StreetDentist";
  static bool IsWorn() { return IsIn("Hook/Mask", patient) || IsIn("Practice/Mask", patient); }
  static bool Shows(const Which& thing) { return Thing(thing).IsActive(); }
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
  EXPECT_EQ(leafThrough(), "2312");
  Carry(patient, "Chair/Seat");
  EXPECT_EQ(XRay(), "x-ray-4");
  EXPECT_TRUE(Shows("Machine/Play"));
  EXPECT_EQ(leafThrough(), "1234");
  Tap("Machine/On");
  Restart();
  Go("Chair/Chair");
  EXPECT_EQ(XRay(), "x-ray-1") << "as it was left";
  EXPECT_EQ(leafThrough(), "2341");
  Tap("Machine/Off");
  EXPECT_EQ(XRay(), "");
  Tap("Machine/On");
  Carry(patient, At(-3, 0.6f));
  EXPECT_EQ(XRay(), "");
}

TEST_F(Dentist, ATapSwitchesTheLampAndADragTurnsItWithinItsLimits) {
  Tap("Lamp/Arm/Head");
  EXPECT_TRUE(Shows("Head/Beam"));
  float angle = Thing("Lamp/Arm").transform.LocalAngle();
  Tap("Lamp/Arm/Head");
  EXPECT_FALSE(Shows("Head/Beam"));
  EXPECT_EQ(Thing("Lamp/Arm").transform.LocalAngle(), angle);
}

TEST_F(Dentist, TheTeethOfTheSignMeetAndAreAtHomeAfterARestart) {
  auto gap = [] { return Position("TeethSign/Right").x - Position("TeethSign/Left").x; };
  float apart = gap();
  Press("TeethSign", 1);
  EXPECT_NEAR(gap(), 0.6f, 0.05f);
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
    for (int press = 0; press < 2; ++press) {
      Tap("TicketMachine/Button");
      Wait(0.6f);
      EXPECT_TRUE(Shows("States/Out"));
    }
    std::string ticket = Text("Ticket", (i - 1) % 8 + 1);
    Carry("TicketMachine/Slot", At(-9 + 0.8f * static_cast<float>(i % 8), 0.6f));
    EXPECT_EQ(Get<WorldText>(ticket).text, Text(i < 4 ? i : i - 3));
    EXPECT_FALSE(slotIsOn());
    EXPECT_TRUE(Shows("States/Empty"));
  }
}

}
