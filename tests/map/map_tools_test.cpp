/*
 * Tries three helpers on small scenes built by hand: a car that stores and seats its people, a map
 * that goes to text and JSON and back, and a list that scrolls to an item. The tests are
 * independent of each other, and each compares the state before and after a round trip or a
 * movement.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/files.h"
#include "engine/services/device.h"
#include "extensions/characters/character_controller.h"
#include "map/car_container.h"
#include "map/map_data.h"
#include "map/scroll_view_ensure_visible.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

TEST_F(Home, APlainCarPutsItsPeopleAwayAndSeatsEachAgainWhereTheySat) {
  Go("Street");
  SceneObject& car = SceneObject::Create("Car", &Thing("Street/Things").transform);
  Put("seat", At(-2, 2), "DriversSeat").transform.SetParent(&car.transform);
  Put("seat", At(2, 2), "Rear").transform.SetParent(&car.transform);
  auto& container = car.AddComponent<GPS::CarContainer>();
  auto& man = PutPerson(CharacterBodyType::Adult, CharacterGender::Male, At(-5, 1), "CH_Driver");
  auto& girl = PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(5, 1), "CH_Rider");
  Wait(0.5f);
  Carry(girl, "Rear");
  Carry(man, "DriversSeat");
  Wait(0.5f);
  // Copied now, because MoveCharactersOut empties both lists and they must be handed back before
  // the people can return.
  auto ids = container.charactersIDs;
  auto seats = container.socketNames;
  // The order is that of sitting down, not of the seats: the girl was put in first. An id and a
  // seat name at the same index belong together.
  ASSERT_EQ(seats, (std::vector<std::string>{"Rear", "DriversSeat"}));
  ASSERT_EQ(ids.size(), 2u);

  container.MoveCharactersOut();
  EXPECT_FALSE(man.object.IsActive() || girl.object.IsActive() || IsIn(man, car) || IsIn(girl, car));
  EXPECT_TRUE(container.charactersIDs.empty() && container.socketNames.empty());
  container.charactersIDs = ids;
  container.socketNames = seats;
  container.MoveCharactersIn();
  Wait(1);
  EXPECT_TRUE(man.object.IsActive() && IsIn(man, "DriversSeat") && IsIn(girl, "Rear"));
  EXPECT_EQ(container.charactersIDs, ids);
}

TEST_F(Home, AMapIsExportedAndReadBack) {
  auto& exporter = SceneObject::Create("Exporter").AddComponent<GPS::MapDataExporter>();
  exporter.waypointParent = exporter.transform;
  for (Vector3 place : {Vector3{1.5f, 2, 0}, {3, 4.1f, 0}})
    SceneObject::Create("Point", &exporter.transform).transform.SetLocalPosition(place);
  auto exported = [&] {
    exporter.ExportWaypoints();
    return Files::Read(Device::DataFolder() + "/waypoints.txt").value_or("missing");
  };
  auto& map = exporter.gpsMapData;
  // The points in the scene don't count until ReadWaypoints has taken them over, so the first
  // export is empty.
  EXPECT_EQ(exported(), "");
  exporter.ReadWaypoints();
  exporter.Load();
  // A point is written as x,y, then a slash, its neighbours and a bar. The height z is left out,
  // and without neighbours nothing follows the slash.
  EXPECT_EQ(exported(), "1.5,2/|3,4.1/\n");

  // No waypoint has the index 7, yet it is written and read back unchanged.
  map.waypoints[0].neighbors = {{1}, {7}};
  map.buildings = {{.name = "Mall", .gameID = 2, .position = {5, -6}, .waypoint = 1}};
  exporter.Save();
  // Emptied so that whatever Load brings can only come from the file.
  map = {};
  exporter.Load();
  EXPECT_EQ(exported(), "1.5,2/1,7|3,4.1/\n");
  ASSERT_EQ(map.buildings.size(), 1u);
  auto& mall = map.buildings[0];
  // Name, id 2, y -6 and waypoint 1 joined together give Mall2-61.
  EXPECT_EQ(Text(mall.name, mall.gameID, mall.position.y, mall.waypoint), "Mall2-61");

  // A number stands where a waypoint object belongs. Load must report it and keep the map it had,
  // so the mall is still there.
  Files::Replace(Device::DataFolder() + "/GPSJson/mapData.json", R"({"buildings":[],"waypoints":[5]})");
  exporter.Load();
  EXPECT_NE(Errors(), "");
  EXPECT_EQ(map.buildings.size(), 1u);
}

TEST_F(Home, AScrollViewBringsAnItemToItsMiddleAsFarAsItCan) {
  SceneObject& view = Put("interface/scroll-view", {});
  view.transform.SetParent(&Put("interface/canvas", {}).transform, false);
  std::vector<Ref<RectTransform>> items;
  for (int i = 0; i < 20; ++i)
    items.push_back(
        SceneObject::Create("Item", &Get<ScrollView>(view).content->transform).AddComponent<RectTransform>());
  auto& scroller = view.AddComponent<Custom::ScrollViewEnsureVisible>();
  scroller.Viewport = view.GetComponent<RectTransform>();
  WaitFrames(3);
  auto offMiddle = [&](int i) { return std::abs(items[i]->WorldCenter().y - scroller.Viewport->WorldCenter().y); };
  scroller.CenterOnItem(*items[8], 0);
  EXPECT_LT(offMiddle(8), 0.01f);
  // The second argument is the time in seconds: halfway through the item is still away from the
  // middle, and after 1.2 seconds it has arrived.
  scroller.CenterOnItem(*items[12], 1);
  Wait(0.5f);
  EXPECT_GT(offMiddle(12), 0.5f);
  Wait(0.7f);
  EXPECT_LT(offMiddle(12), 0.01f);
  // The last item can't reach the middle, as the content ends there, so the position stops at 0.
  scroller.CenterOnItem(*items[19], 0);
  EXPECT_NEAR(scroller.GetScrollPosition().y, 0, 0.001f);
}

}
