#include "locations/airport/control_panel.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Airport;

class Panel : public PlayedApp {
 protected:
  Panel() : PlayedApp("airport") { Go("Tower"); }

  // The names of the screens in its three places.
  static std::string Shown() {
    auto& panel = Get<TYCAirportControlPanel>("Panel");
    std::string names;
    for (int place = 0; place < 3; ++place) {
      for (auto& screen : panel.screens) {
        if (Distance(Position(*screen), Position(panel.screenPoss->transform.Child(place))) < 0.01f)
          names += screen->name + " ";
      }
    }
    return names;
  }
};

TEST_F(Panel, ArrowsShiftAllScreensAndAButtonBringsOneThatIsFree) {
  EXPECT_EQ(Shown(), "Radar Weather Lights ");
  for (auto [button, shown] : {std::pair{"Left", "Wind Radar Weather "},
                               {"Button1", "Lights Radar Weather "},
                               {"Button1", "Bird Radar Weather "},
                               {"Button3", "Bird Radar Lights "},
                               {"Button2", "Bird Weather Lights "},
                               {"Right", "Wind Lights Bird "},
                               {"Right", "Radar Bird Wind "}}) {
    Tap(std::string("Panel/") + button);
    EXPECT_EQ(Shown(), shown) << button;
  }
  Restart();
  Go("Tower");
  EXPECT_EQ(Shown(), "Radar Weather Lights ");
}

TEST_F(Panel, TwoLampsOfARowAreLitAndTwoLightsNeverShareAHole) {
  auto& row = Get<TYCAirportControlPanelLights>("Panel/Row");
  auto& field = Get<TYCAirportControlPanelLights>("LampField");
  for (int step = 0; step < 20; ++step) {
    EXPECT_EQ(std::ranges::count_if(row.lightPoses, [](auto& lamp) { return lamp->IsActive(); }), 2);
    EXPECT_GT(Distance(Position(*field.light1), Position(*field.light2)), 0.3f);
    Wait(0.5f);
  }
}

TEST_F(Panel, TheMicrophoneCracklesWhenItIsLetGo) {
  Press("Microphone", 0.5f);
  EXPECT_TRUE(Heard("static"));
}

}
