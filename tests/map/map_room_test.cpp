/*
 * Plays the map room as a child would, by touches and passing frames, and checks which buildings
 * can be chosen, when a drive starts another app and what is saved on the way. The tests share a
 * fixture that enters by the signpost, chooses a building and waits for Go, in that order, because
 * a choice counts only on the map and Go appears only once the route is ready. Launches are read
 * from the device's list of requests. File steps are made to fail through a global hook, and empty
 * marker objects among the cars show whether a save has carried them along.
 */
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <thread>

#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"
#include "core/start/game_manager.h"
#include "core/toys/placement.h"
#include "engine/content/resources.h"
#include "engine/drawing/camera.h"
#include "engine/files.h"
#include "engine/input/touches.h"
#include "engine/interface/canvas.h"
#include "engine/physics/collider.h"
#include "engine/services/device.h"
#include "map/gps_list.h"
#include "map/gps_map.h"
#include "map/gps_map_car.h"
#include "map/gps_map_game.h"
#include "map/gps_map_slider.h"
#include "map/gps_path_finder.h"
#include "save/save_manager.h"
#include "save/sharing.h"
#include "services/frame/main_canvas.h"
#include "services/frame/parental_gate.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
namespace {

using namespace Custom;

class MapRoom : public Home {
 protected:
  // The hook is global, so it is cleared even when a test stops early; otherwise the next one
  // would run with failing files.
  ~MapRoom() override { Files::mayDo = nullptr; }

  void Enter() {
    Go("Street");
    Tap("Street/Signpost");
    Wait(0.6f);
    ASSERT_EQ(Room(), "GPS");
  }
  // The name must be that of a building on the map, as the result of the search is used directly.
  static GPSMapGame& Building(std::string_view name) {
    auto all = Thing("GPS").GetComponentsBelow<GPSMapGame>();
    return **std::ranges::find(all, name, [](auto& each) { return each->gameName; });
  }
  // The place is in the world and is turned into screen coordinates for the touch. The frames tell
  // how long the finger stays down before it is lifted.
  void TapAt(Vector2 place, int frames = 2) {
    Touches::Down(0, Camera::Main()->WorldToScreen(place)), WaitFrames(frames);
    Touches::Up(0), WaitFrames(1);
  }
  void Choose(std::string_view name) { TapAt(Position(Building(name).buttons[0])); }
  static bool CanGo() { return Thing("GPS/Go").IsActive(); }
  // Counts the pieces of the route drawn on the map. Nought means that no building is chosen.
  static size_t Segments() {
    auto all = Thing("GPS/Town").GetComponentsBelow<SpriteRenderer>();
    return std::ranges::count_if(all, [](auto& each) { return each->object.name.ends_with("line(Clone)"); });
  }
  // Comes back once the room is the street again, which also happens when nothing was started, so
  // the launch has to be asked for separately.
  void DriveToMall() {
    Enter();
    Choose("mall");
    ASSERT_TRUE(WaitUntil(CanGo));
    Tap("GPS/Go");
    ASSERT_TRUE(WaitUntil([] { return Room() == "Street"; }));
  }
  static bool HasLaunched() { return std::ranges::count(Device::Asked(), "app brightlane.mall") > 0; }
  static std::string FileOf(std::string_view app) {
    return Text(TYGameManager::SharedFolder(), "/", app, "/GPS.roominfo");
  }
  static Transform& Cars() { return Get<TYRoom>("GPS").SaveHierarchy->transform; }
  // The marker hangs in the hierarchy that is saved with the map. Finding it after a restart or in
  // another app proves that a save was made after it was set.
  static void MarkCars(std::string_view mark) { SceneObject::Create(mark, &Cars()); }
  static bool HasMark(std::string_view mark) { return !!Cars().Find(mark); }
};

TEST_F(MapRoom, EveryAppOfTheFamilyHasTheMapAndARoomForTheCars) {
  std::vector<std::string> family;
  for (auto& app : Apps::All()) {
    if (app.package.starts_with("brightlane.")) family.push_back(app.name);
  }
  for (auto& app : family) {
    SCOPED_TRACE(app);
    Open(app);
    auto& rooms = TYGeneralGameManager::Instance()->rooms;
    auto& arrival = rooms.at(1);
    ASSERT_EQ(rooms.back().RoomName, "GPS");
    EXPECT_EQ(TYRoom::rooms.back(), rooms.back().room) << "people in the drawer are saved with the first";
    EXPECT_EQ(Position("GPS"), (Vector2{900, 0})) << "its file goes to every app";
    for (auto& other : rooms) {
      // One difference is the gap and the other is negative. With the arrival room from 0 to 30
      // and another from 42 to 60 they are 12 and -60, so the gap is 12 and just passes.
      float gap = std::max(other.leftLimit - arrival.rightLimit, arrival.leftLimit - other.rightLimit);
      if (&other != &arrival) EXPECT_GE(gap, 12) << other.RoomName;
    }
    auto grounds = arrival.room->GetComponentsBelow<PolygonCollider>();
    EXPECT_TRUE(std::ranges::any_of(grounds, [&](auto& ground) {
      Bounds box = ground->Bounds();
      // A ground counts as the road when its box spans the height 1.2 and is at most two units
      // narrower than the room.
      return box.Min().y < 1.2f && box.Max().y > 1.2f && box.size.x > arrival.rightLimit - arrival.leftLimit - 2;
    })) << "its road is where the cars drive";

    GPSMap::GoToArrivalRoom();
    EXPECT_NEAR(Position(*Camera::Main()).x, (arrival.leftLimit + arrival.rightLimit) / 2, 0.01f);
    WaitFrames(1);
    auto doors = arrival.room->GetComponentsBelow<TYRoomNavigator>();
    auto signpost = std::ranges::find(doors, "GPS", [](auto& door) { return door->goToRoom.RoomName; });
    ASSERT_NE(signpost, doors.end());
    Tap(*signpost);
    Wait(0.4f);
    ASSERT_EQ(Room(), "GPS");
    auto buildings = Thing("GPS").GetComponentsBelow<GPSMapGame>();
    // Exactly one building may stand for the running app; the search below relies on finding it.
    ASSERT_EQ(std::ranges::count_if(buildings, [](auto& each) { return each->IsThisGame(); }), 1);
    auto here = *std::ranges::find_if(buildings, [](auto& each) { return each->IsThisGame(); });
    for (auto& there : buildings) {
      // A road needs at least two points, so a single one or none means that the building can't be
      // reached.
      auto road = Get<GPSPathFinder>("GPS").CalculateBestPath(here->ClosestPoint(), there->ClosestPoint());
      if (there != here) EXPECT_GT(road.size(), 1u) << there->gameName;
    }
    PressBack();
    EXPECT_EQ(Room(), arrival.RoomName);
  }
}

TEST_F(MapRoom, GoDrivesToTheChosenAppSavesAndStartsIt) {
  Enter();
  EXPECT_FALSE(Get<Canvas>("OverlayCanvas").IsActiveAndEnabled());
  Choose("home");
  Vector2 mall = Camera::Main()->WorldToScreen(Position(Building("mall").buttons[0]));
  Touches::Down(0, mall), WaitFrames(2);
  // The finger slides 60 pixels away and returns to where it began, so the release is over the
  // building and only the movement in between can rule out the tap.
  Touches::Move(0, mall + Vector2{60, 0}), WaitFrames(2);
  Touches::Move(0, mall), WaitFrames(2);
  Touches::Up(0), WaitFrames(1);
  EXPECT_EQ(Segments(), 0u) << "neither its own building nor a finger that slides the map chooses";
  Choose("apartment");
  // A long press of 45 frames chooses too, and replaces the apartment chosen just before. Go isn't
  // there at once, so the test has to wait for it.
  TapAt(Position(Building("mall").buttons[0]), 45);
  EXPECT_FALSE(CanGo());
  ASSERT_TRUE(WaitUntil(CanGo));
  auto end = Building("mall").ClosestPoint();
  // A path of four points is drawn with three lines. Pieces left over from the first choice would
  // make the count too high.
  EXPECT_EQ(Segments() + 1, Get<GPSPathFinder>("GPS").CalculateBestPath(Building("home").ClosestPoint(), end).size());
  Tap("GPS/Go");
  // A choice made during the drive must not turn the car, which still has to end at the mall.
  Choose("apartment");
  ASSERT_TRUE(WaitUntil([&] { return Distance(Position(GPSMap::instance->car), Position(end)) < 0.01f; }));
  ASSERT_TRUE(WaitUntil([] { return Room() == "Street"; }));
  EXPECT_EQ(Device::Asked(), std::vector<std::string>{"app brightlane.mall"});
  EXPECT_TRUE(std::filesystem::exists(FileOf("home")));
  EXPECT_TRUE(Get<Canvas>("OverlayCanvas").IsActiveAndEnabled());
  EXPECT_EQ(Segments(), 0u);

  // Set after the save of the launch, so the marker would survive the restart only if the pause
  // saved again.
  MarkCars("AfterLaunch");
  Restart();
  EXPECT_FALSE(HasMark("AfterLaunch")) << "the pause of the launch saves no second time";
}

TEST_F(MapRoom, ExitDuringTheDriveStartsNothingAndTheNextStartIsNotOnTheMap) {
  Enter();
  Choose("mall");
  ASSERT_TRUE(WaitUntil(CanGo));
  Tap("GPS/Go");
  Tap("GPS/LeftEdge/Exit");
  EXPECT_EQ(Room(), "Street");
  // Long enough for a drive that wasn't stopped to show itself by a launch.
  Wait(4);
  EXPECT_FALSE(HasLaunched() || CanGo());
  EXPECT_EQ(TYSaveManager::Instance()->roomInformations.lastRoom, "Street");
  DriveToMall();
  EXPECT_TRUE(HasLaunched());
  EXPECT_EQ(TYSaveManager::Instance()->roomInformations.lastRoom, "Street");
}

TEST_F(MapRoom, NothingStartsWhenTheSaveFailsAndTheNextPauseIsSaved) {
  Get<GPSMapCar>("Van").ShowCar();
  // Only writing room files fails; other files and other steps still work.
  Files::mayDo = [](Files::Step step, const std::string& path) {
    return step != Files::Step::Write || path.find(".roominfo") == path.npos;
  };
  DriveToMall();
  Files::mayDo = nullptr;
  EXPECT_NE(Errors(), "");
  EXPECT_FALSE(HasLaunched());
  EXPECT_EQ(TYSaveManager::Instance()->commonData.car, "Van");
  // The two texts are joined so that one comparison shows both to be empty: no car may be left
  // waiting to appear in the other app.
  EXPECT_EQ(TYSaveManager::Instance()->commonData.showCarInFront + Get<GPSMapCar>("Van").targetFrontGame, "");
  // The failed save must not keep later ones from running, so a marker set now has to outlive the
  // restart.
  MarkCars("Later");
  Restart();
  EXPECT_TRUE(HasMark("Later"));
}

TEST_F(MapRoom, WithSavingOffTheAppStartsAllTheSame) {
  TYGameManager::Instance()->enableSharing = false;
  DriveToMall();
  EXPECT_TRUE(HasLaunched());
}

TEST_F(MapRoom, EveryAppGetsTheCarsAlsoOneThatNeverRanButOnlyWithAWholeSave) {
  MarkCars("FromHome");
  Open("mall");
  EXPECT_TRUE(HasMark("FromHome"));
  MarkCars("FromMall");
  auto before = Files::Read(FileOf("home"));
  // The files can be written but not synced, so Save must report failure and leave the old file as
  // it was, byte for byte.
  Files::mayDo = [](Files::Step step, const std::string&) { return step != Files::Step::Sync; };
  EXPECT_FALSE(TYSharing::Instance().Save());
  Files::mayDo = nullptr;
  Errors();
  EXPECT_EQ(Files::Read(FileOf("home")), before);

  TYSharing::Instance().Save();
  EXPECT_NE(Files::Read(FileOf("home")), before);
  // With its file gone, home must get one again although the cars are the same as at the last
  // save.
  Files::Remove(FileOf("home"));
  TYSharing::Instance().Save();
  EXPECT_EQ(Files::Read(FileOf("home")), Files::Read(FileOf("mall"))) << "although it hasn't changed";
  EXPECT_FALSE(std::filesystem::exists(FileOf("SharedSounds")));
}

TEST_F(MapRoom, TheListSlidesInShowsWhatIsInstalledWithoutGapsAndChooses) {
  // The mall is installed under another package here, so a match of the last part of the name
  // alone must not list it.
  Device::Set("installed", "brightlane.home brightlane.apartment org.mall");
  Enter();
  auto home = Building("home").ListEntry(), apartment = Building("apartment").ListEntry();
  // The map's middle is at x 900, so this is the right edge of the view, beyond which the list
  // waits.
  auto isInView = [&] { return Position(home).x < 900 + TYCameraManager::Instance()->HalfCameraWidth(); };
  EXPECT_FALSE(isInView());
  Tap("GPS/RightEdge/Buildings");
  Wait(0.5f);
  EXPECT_TRUE(isInView());
  EXPECT_FALSE(Building("mall").ListEntry()->Active());
  // Rows are one unit apart, so 5.5 and 4.5 show that the apartment follows directly and the
  // hidden mall leaves no gap.
  EXPECT_NEAR(Position(home).y, 5.5f, 0.01f);
  EXPECT_NEAR(Position(apartment).y, 4.5f, 0.01f);
  Choose("mall");
  EXPECT_EQ(Segments(), 0u);
  TapAt(Position(apartment));
  EXPECT_TRUE(WaitUntil(CanGo));
  Tap("GPS/LeftEdge/Exit");
  Wait(2);
  Enter();
  // Leaving the map must have put the list back and dropped the choice.
  EXPECT_FALSE(isInView() || CanGo());
}

TEST_F(MapRoom, AnAppThatIsPublishedButMissingLeadsToTheGateOrOfflineToTheMessage) {
  std::filesystem::create_directories(Device::Storage() + "/tables");
  // The tables are written before the restart so that they are there when the app loads them. The
  // map's row points by id 2 to the row of the mall, which is published but not among the
  // installed packages.
  std::ofstream(Device::Storage() + "/tables/games_id.json") << R"([{"id":"2","game_id":2,"AppIDAndroid":"id2"}])";
  std::ofstream(Device::Storage() + "/tables/brightlane_map.json")
      << R"([{"game_name":"mall","is_published":true,"games_id":{"table":"games_id","id":"2"}}])";
  std::ofstream(Device::Storage() + "/device") << "tables folder\nnetwork local\ninstalled brightlane.home\n";
  Restart();
  ASSERT_TRUE(WaitUntil([] {
    std::this_thread::sleep_for(std::chrono::milliseconds(20));  // the tables have a clock of their own
    return Building("mall").ListEntry()->Active();
  }));
  auto& frame = *Vessant::UICanvasMainScene::Instance();
  Enter();
  Choose("mall");
  EXPECT_TRUE(WaitUntil([&] { return frame.screenParentalControl->object.IsActive(); }));
  EXPECT_FALSE(CanGo() || Segments() > 0);
  // The gate is closed first, so that finding it closed at the end shows it wasn't opened again
  // without a network.
  frame.HideAll();
  Wait(1);
  Device::Set("network", "none");
  Choose("mall");
  EXPECT_TRUE(WaitUntil([&] { return frame.popUpMessage->object.IsActive(); }));
  EXPECT_FALSE(frame.screenParentalControl->object.IsActive());
}

}
}
