#include <nlohmann/json.hpp>

#include "core/toys/draggable.h"
#include "engine/json.h"
#include "services/reports/room_events.h"
#include "tests/fixtures/played_app.h"
#include "tests/fixtures/reports.h"

namespace Tillory::Test {

// What a child does in a room, and what is reported of it.
struct UseOfProp {
  std::string room, first, second, reported;  // taps the first, or carries it to the second
};

struct ReportingApp {
  std::string name;
  int props;
  std::vector<UseOfProp> uses;
};

class ReportedProps : public PlayedApp, public testing::WithParamInterface<ReportingApp> {
 protected:
  ReportedProps() : PlayedApp(GetParam().name) {}
};

TEST_P(ReportedProps, AreFoundAfterEachStartAndTellOfTheirUse) {
  for (bool isRestarted : {false, true}) {
    if (isRestarted) Restart();
    Wait(0.2f);
    int props = 0;
    for (auto& watcher : Scene::Current().FindAll<FB::FB_RoomsEventBase>()) {
      if (!watcher->Class().ShortName().starts_with("FB_Rooms")) continue;  // what a room tells itself
      ++props;
      auto members = ToJson(watcher->Class(), watcher.Get());
      if (watcher->Class().ShortName() == "FB_RoomsShoppingCart") members.erase("clickable");  // it is carried
      for (auto& [member, value] : members.items())
        EXPECT_FALSE(value.is_null()) << watcher->Class().ShortName() << " finds no " << member;
    }
    EXPECT_EQ(props, GetParam().props);
    for (auto& use : GetParam().uses) {
      Go(use.room);
      Reports reports;
      if (use.second.empty())
        Tap(use.first);
      else if (use.second == "floor")
        Carry(use.first, Position(use.first) + Vector2(isRestarted ? -1 : 1, 0));
      else
        Carry(use.first, use.second);
      Wait(1.2f);
      std::string reported = use.reported.empty() ? "" : Text(use.room, " ", use.reported, "; ");
      EXPECT_EQ(reports.Of("room"), reported) << use.first;
    }
  }
}

INSTANTIATE_TEST_SUITE_P(
    Apps, ReportedProps,
    testing::Values(ReportingApp{"police",
                                 9,
                                 {{"Garage", "smallSiren", "SirenPlace", "smallSiren"},
                                  {"DogYard", "StartKnob", "", "carousel"},
                                  {"Office", "PrintKnob", "", "printer"}}},
                    ReportingApp{"beach", 3, {{"Shore", "WindsurfBoard", "floor", "windsurfboard"}}},
                    ReportingApp{"bakery", 9, {}}, ReportingApp{"mall", 9, {{"Hall", "Trolley", "floor", "trolley"}}},
                    ReportingApp{"fire-station", 1, {}}, ReportingApp{"street", 1, {}},
                    ReportingApp{"spa", 6, {{"Sauna", "196_others_saunaSpoon", "Stones", "stove"}}},
                    ReportingApp{"beauty-contest",
                                 1,
                                 {{"Salon", "HairMachine/Down", "", ""},
                                  {"Salon", "CH_ContestHairdresser", "HairMachine/Chair/Seat", ""},
                                  {"Salon", "HairMachine/Down", "", "hairmachine"},
                                  {"Salon", "HairMachine/Down", "", "hairmachine"},
                                  {"Salon", "CH_ContestHairdresser", "floor", ""}}},
                    ReportingApp{"fashion-show", 3, {{"PhotoStudio", "BackdropRope", "", "backdroprope"}}},
                    ReportingApp{"hospital", 10, {}},
                    ReportingApp{"home", 8, {{"Playground", "CH_Friend2", "Swing/Ropes/Seat", "swing"}}}),
    [](auto& info) {
      std::string name = info.param.name;
      std::ranges::replace(name, '-', '_');
      return name;
    });

}
