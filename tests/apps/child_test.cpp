/*
 * A simulated child plays at random in a room, and whatever the inspection finds afterwards
 * becomes the text of the failure. The first suite runs this once for each listed room, with seed
 * and rounds from the environment, so that a failure can be played again. The later tests turn it
 * round: they put in a prop with a known mistake, or spoil a ball by hand, and demand that
 * precisely this is reported. The last one looks at an untouched home and then at one with a
 * foreign component.
 */
#include "core/sockets/socket.h"
#include "core/start/general_game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/content/resources.h"
#include "engine/physics/collider.h"
#include "save/rooms/room_contents.h"
#include "tests/fixtures/all_rooms.h"
#include "tests/fixtures/inspection.h"
#include "tests/fixtures/random_child.h"
#include "tests/props/careless_prop.h"

namespace Tillory::Test {

// An unset variable counts as 1. Text that isn't a number becomes 0, as atoi gives it.
static int ChildSetting(const char* name) { return std::getenv(name) ? std::atoi(std::getenv(name)) : 1; }

class Child : public RandomChild, public testing::WithParamInterface<AppRoom> {
 protected:
  // The parameter's app is started here; its room is entered by PlayIn.
  Child() : RandomChild(GetParam().app) {}
};

TEST_P(Child, Plays) {
  auto isOfApp = [](auto& each) { return each.app == GetParam().app; };
  // Compares the rooms listed for this app with those that the running app has. If it has five and
  // four are listed, the test ends here, before any play.
  ASSERT_EQ(std::ranges::count_if(AllRooms(), isOfApp), std::ssize(TYGeneralGameManager::Instance()->rooms))
      << "not all rooms of this app have a test";

  int seed = ChildSetting("CHILD_SEED"), rounds = ChildSetting("CHILD_ROUNDS");
  // Unset, this is 300 and not the 1 that ChildSetting would give.
  Watch(std::getenv("CHILD_WATCHES") ? ChildSetting("CHILD_WATCHES") : 300);
  std::string report = PlayIn(GetParam().room, seed, rounds);
  // Stands before the early return, so a picture can be had of a room in which nothing was found.
  if (const char* file = std::getenv("CHILD_PICTURE")) Panorama(file);
  if (report.empty()) return;
  ADD_FAILURE() << "After the child has played in " << GetParam() << ":\n"
                << report << "Again: CHILD_SEED=" << seed << " CHILD_ROUNDS=" << rounds << " ./test --gtest_filter='*"
                << testing::UnitTest::GetInstance()->current_test_info()->name()
                << "'\nCHILD_DIARY=1 tells all that it did, CHILD_PICTURE=FILE shows the room afterwards, "
                   "CHILD_WATCHES=10 checks more pictures. If it is meant to be so: tests/apps/exceptions/README.md";
}

// The test names may hold only letters, digits and underscores, so a hyphen in an app or room name
// has to be replaced.
INSTANTIATE_TEST_SUITE_P(Rooms, Child, testing::ValuesIn(AllRooms()), [](auto& info) {
  std::string name = info.param.app + "_" + info.param.room;
  std::ranges::replace(name, '-', '_');
  return name;
});

// ---- That it finds what it is there for

class ChildInCottage : public RandomChild {
 protected:
  ChildInCottage() : RandomChild("cottage") { Go("Pantry"); }

  // Builds the same scene for every mistake, a prop on the wall and a duck within its reach, and
  // returns the report. The seed is fixed at 1, so two tests differ by nothing but the mistake.
  std::string PlayWith(CarelessProp::Mistake mistake) {
    SceneObject& mixer = Put("tap", At(0, 7), "Mixer");
    mixer.GetComponent<BoxCollider>()->SetSize({1, 1});
    auto& prop = mixer.AddComponent<CarelessProp>();
    prop.mistake = mistake;
    prop.toy = Put("toys/duck", At(2, 1), "Rubber").GetComponent<TYDraggableObject>();
    return PlayIn("Pantry", 1);
  }
};

// The counterpart to the tests below: with the same prop and toy, but no mistake, the report has
// to stay empty.
TEST_F(ChildInCottage, FindsNothingWrongWithAPropThatTidiesUp) { EXPECT_EQ(PlayWith(CarelessProp::Mistake::None), ""); }

TEST_F(ChildInCottage, CatchesAPropThatLeavesItsColliderOff) {
  std::string report = PlayWith(CarelessProp::Mistake::LeavesColliderOff);
  // The report has to open with this finding. The next check wants the tap on the mixer told as
  // well, so that a reader learns what led to it.
  EXPECT_TRUE(report.starts_with("  [untouchable] " + Thing("Mixer").Path())) << report;
  EXPECT_TRUE(report.find("taps Pantry/Things/Mixer") != report.npos) << report;
}

TEST_F(ChildInCottage, CatchesAPropThatDestroysAToy) {
  std::string report = PlayWith(CarelessProp::Mistake::DestroysToy);
  EXPECT_TRUE(report.starts_with("  [lost] Rubber is gone")) << report;
}

class InspectedRoom : public PlayedApp {
 protected:
  InspectedRoom() : PlayedApp("testroom") {}
};

// Each case spoils one ball in one way and names the whole text that the inspection should give.
// The first case is the control: a single looping sound on the ball is no fault, while two at once
// are.
TEST_F(InspectedRoom, EachFaultIsNamed) {
  using Toy = TYDraggableObject&;
  auto hum = [](Toy toy) {
    PlaySound(Resources::Load<AudioClip>("hands/pick"), {.loop = true, .is3D = true, .target = toy.transform});
  };
  const std::pair<const char*, std::function<void(Toy)>> cases[] = {
      {"", hum},
      {"loop Ball ", [&](Toy ball) { hum(ball), hum(ball); }},
      {"lost Ball ", [](Toy ball) { ball.SetActive(false); }},
      {"lost Ball ", [](Toy ball) { ball.Sprites()->DisableAll(); }},
      {"doubled Ball ", [](Toy ball) { Copy(ball.object, ball.transform.ParentPointer()).name = "Ball"; }},
      {"mid-air Ball ",
       [](Toy ball) {
         // Left hanging at height 7 with no time to fall, since Look follows without a Wait.
         ball.SetWorldPosition({0, 7});
       }},
      {"outside Ball ", [](Toy ball) { ball.SetWorldPositionX(30); }},
      {"outside Ball ", [](Toy ball) { ball.transform.SetParent(nullptr); }},
      {"untouchable Ball ", [](Toy ball) { ball.Physics()->SetSimulated(false); }},
      {"untouchable Ball ", [](Toy ball) { ball.SetEnabled(false); }},
      {"socket Peg ", [](Toy ball) { Get<TYSocket>("Peg").DraggablesList().push_back(ball); }},
      {"socket Peg ", [](Toy ball) { ball.transform.SetParent(&Thing("Peg").transform); }},
  };
  for (auto& [expected, spoil] : cases) {
    // Gives each case an unspoiled ball; otherwise one that an earlier case has hidden or moved
    // out would spoil the next.
    Restart();  // this app saves nothing
    Carry("Ball", Vector2{1, 3});
    Wait(2);
    // Made after the ball has come to rest and before it is spoiled, so the damage falls between
    // this line and Look.
    Inspection inspection;
    spoil(Get<TYDraggableObject>("Ball"));
    std::string found;
    // All findings are strung together, so a second one would make the text longer than expected
    // and fail the case.
    for (auto& [key, finding] : inspection.Look()) found += Text(finding.check, " ", finding.name, " ");
    EXPECT_EQ(found, expected);
  }
}

TEST_F(Home, HasNothingThatOtherAppsWouldShowWithoutAPart) {
  Inspection inspection;
  EXPECT_EQ(inspection.Look().size(), 0);
  // Teddy gets a component that wasn't there in the clean look above, and this alone has to make
  // the one finding.
  Get<TYDraggableObject>("Teddy").object.AddComponent<TYRoomVersion>();
  auto found = inspection.Look();
  ASSERT_EQ(found.size(), 1);
  EXPECT_EQ(found.begin()->second.check, "left-behind");
}

}
