#include "engine/effects/mesh_renderer.h"
#include "map/roads/map_navigator.h"
#include "map/roads/way_point_system.h"
#include "tests/fixtures/played_room.h"

namespace Tillory::Test {

namespace {
class RoadMap : public PlayedRoom {
 protected:
  RoadMap() : PlayedRoom(1280, 720, "roadmap") {
    errors.clear();
    ObserveLog([](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error) errors += Text(text, "\n");
    });
    Wait(2);
  }
  ~RoadMap() override {
    ObserveLog(nullptr);
    EXPECT_EQ(errors, "");
  }

  static Vector2 Pixel(Vector3 world) { return Camera::Main()->WorldToScreen(world); }
  static Color32 Seen(Vector3 world) {
    return Screen::Read(static_cast<int>(Pixel(world).x), static_cast<int>(Pixel(world).y), 1, 1)[0];
  }
  static Vector2 PixelOf(const InterfaceElement& control) {
    return Get<Camera>("Overlay").WorldToScreen(control.Rectangle().WorldCenter());
  }
  float CarFrom(float x, float z) const {
    return std::hypot(car.transform.Position().x - x, car.transform.Position().z - z);
  }
  bool Search(Vector3 from, Vector3 to) {
    grid.newPath = false;
    car.transform.SetPosition(from);
    return car.SearchTo(to);
  }

  static inline std::string errors;
  MapCar& car = Get<MapCar>("Car");
  GenerateMap& map = Get<GenerateMap>("Map");
  vMapGrid& grid = Get<vMapGrid>("Map");
};
}

TEST_F(RoadMap, RoadsBlocksAndGridFitTogether) {
  const Mesh& roads = *Get<MeshFilter>("NEW MAP").mesh;
  EXPECT_LT(Distance(roads.Bounds().size, Vector3{68, 0, 35}) + roads.Bounds().center.Length(), 0.01f);
  float area = 0;
  auto corner = [&](size_t i) { return roads.vertices[roads.triangles[i]]; };
  for (size_t i = 0; i < roads.triangles.size(); i += 3)
    area += Cross(corner(i + 1) - corner(i), corner(i + 2) - corner(i)).Length() / 2;
  EXPECT_NEAR(area, 68 * 35, 0.1) << "no gaps, and nothing twice";
  for (int y = 0; y < 35; ++y) {
    for (int x = 0; x < 68; ++x) ASSERT_EQ(grid.GetNode(x, y)->walkable, x % 13 < 3 || y % 8 < 3) << x << " " << y;
  }
  EXPECT_FALSE(grid.GetNode(-1, 0) || grid.GetNode(68, 0) || grid.GetNode(0, 35));
}

TEST_F(RoadMap, TheTiltedCameraShowsTheGroundAndNearThingsInFrontOfFarOnes) {
  auto isNear = [](Color32 a, Color32 b) {
    return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) < 12;
  };
  const Color32 road{0xA3, 0x9C, 0xA3}, lawn{0xA9, 0xCC, 0x8B}, red{0xEE, 0x5A, 0x45};
  EXPECT_TRUE(isNear(Seen({-4, 0, 0.8f}), road));
  EXPECT_TRUE(isNear(Seen({-3.5f, 0, 4}), lawn));
  // The house stands at z 3.
  for (auto [z, isInFront] : {std::pair{2.8f, true}, {3.8f, false}}) {
    car.transform.SetPosition({1.2f, 0.1f, z});
    Wait(1);
    EXPECT_EQ(isNear(Seen(car.forwardRenderer->transform.ToWorld({0, 0.5f})), red), isInFront) << z;
  }
}

TEST_F(RoadMap, TheSearchKeepsToTheLanesAndLeavesThePathWhereNoRoadLeads) {
  ASSERT_TRUE(Search({-32.5f, 0, -16}, {32.5f, 0, 16}));
  EXPECT_EQ(grid.Path().back(), grid.GetNode(66, 34));
  for (auto* node : grid.Path()) EXPECT_TRUE(node->walkable && node->penalty == 0);
  auto before = grid.Path();
  EXPECT_FALSE(Search({}, {0, 0, 4}));
  EXPECT_EQ(grid.Path(), before);
  EXPECT_TRUE(Search({}, {}));
  EXPECT_TRUE(grid.Path().empty());

  Search({32.5f, 0, 16}, {-32.5f, 0, -16});
  int32_t cost = grid.Path().back()->gCost;
  Search({-32.5f, 0, -16}, {32.5f, 0, 16});
  Search({32.5f, 0, 16}, {-32.5f, 0, -16});
  EXPECT_EQ(grid.Path().back()->gCost, cost) << "costs don't add up from search to search";
}

TEST_F(RoadMap, ADraggedCarDrivesRoundTheCornerAndFacesItsWay) {
  Get<MapNavigator>("Navigator").camDragEdgePercent = 1;
  Down(0, Pixel({0, 0.6f, 0}));
  Move(0, Pixel({1.5f, 0.1f, 0})), Wait(10);
  EXPECT_LT(CarFrom(0, 0), 0.01f) << "the finger is too near";
  Move(0, Pixel({-6.5f, 0.1f, 8})), Wait(5);
  EXPECT_TRUE(car.backwardRenderer->IsActiveAndEnabled() && !car.forwardRenderer->IsEnabled());
  Wait(60);
  EXPECT_LT(CarFrom(-6.5f, 8), 1.5f);
  Move(0, Pixel({-6.5f, 0.1f, -6})), Wait(12);
  EXPECT_TRUE(car.frontRenderer->IsActiveAndEnabled() && !car.backRenderer->IsEnabled());
  EXPECT_FALSE(car.forwardRenderer->object.IsActive());
}

TEST_F(RoadMap, ACarThatIsLetGoGlidesAlongItsRoad) {
  for (auto [pull, speed] : {std::pair{Vector3{1, 0, 0}, 4.f}, {{-0.3f, 0, 0.4f}, -3.f}}) {
    car.MouseDown({}, car.transform.Position());
    car.MouseUp(car.transform.Position() + pull);
    EXPECT_LT(Distance(Get<GlidingBody>("Car").velocity, Vector3{speed, 0, 0}), 0.01f);
  }
}

TEST_F(RoadMap, ATapOnABlockSendsTheCarBelowItButOneOnAControlDoesNot) {
  Tap(PixelOf(*car.navigateWithClick)), Wait(30);
  ASSERT_TRUE(car.navigateByClick);
  EXPECT_TRUE(car.navigateReturnCam->object.IsActive() && !car.followTheCar->object.IsActive());
  EXPECT_LT(CarFrom(0, 0), 0.01f);
  Tap(PixelOf(*car.carStartDistance));
  EXPECT_EQ(car.carStartText->text, "2.50");
  Tap(Pixel({12, 1, -4})), Wait(150);
  EXPECT_LT(CarFrom(13, -8), 1.2f);
  EXPECT_FALSE(car.followPath);
  EXPECT_NEAR(Camera::Main()->transform.Position().x, car.transform.Position().x, 0.5);

  Tap(Pixel({12, 1, -4}));
  EXPECT_FALSE(car.followPath) << "the same block again";
  Down(0, {400, 300}), Move(0, {550, 300}), Up(0);
  EXPECT_FALSE(car.followPath) << "a drag";
}

TEST_F(RoadMap, AChangeOfModeLeavesNeitherTheCarHeldNorTheViewTiedToIt) {
  auto cameraX = [] { return Camera::Main()->transform.Position().x; };
  Down(0, Pixel({0, 0.6f, 0}));
  car.navigateWithClick->SetOn(true);
  Up(0);
  EXPECT_GT(Get<GlidingBody>("Car").drag, 0) << "it has been let go";

  Tap(Pixel({12, 1, -4})), Wait(150);
  Tap(PixelOf(*car.navigateWithClick)), Wait(30);
  ASSERT_FALSE(car.navigateByClick);
  float before = cameraX();
  Down(0, {300, 100}), Move(0, {900, 100}), Wait(20), Up(0), Wait(30);
  EXPECT_LT(cameraX(), before - 4);
}

TEST_F(RoadMap, TheCarStaysInViewOnItsFirstDrive) {
  Tap(PixelOf(*car.navigateWithClick));
  Tap(Pixel({12, 1, -4}));
  for (int frame = 0; frame < 90; ++frame) {
    Wait(1);
    ASSERT_TRUE((Rect{0, 0, 1280, 720}.Contains(Pixel(car.transform.Position())))) << frame;
  }
}

TEST_F(RoadMap, AFingerBeyondTheGroundMovesNothing) {
  Get<GroundBox>("Map").size = {10, 0.2f, 10};
  Vector3 before = Camera::Main()->transform.Position();
  Down(0, Pixel({4, 0.1f, -4})), Move(0, Pixel({9, 0.1f, -4})), Wait(10);
  EXPECT_LT(Distance(Camera::Main()->transform.Position(), before), 0.01f);
}

TEST_F(RoadMap, TheViewIsPulledToItsHardLimitAndComesBackToTheSoftOne) {
  for (int pull = 0; pull < 6; ++pull) {
    Up(0), Down(0, {1200, 100});
    Move(0, {100, 100}), Wait(1);
    if (pull < 5) continue;
    Move(0, {0, 100});
  }
  float farthest = Camera::Main()->transform.Position().x;
  EXPECT_TRUE(farthest > 22 && farthest <= 26) << farthest;
  Up(0), Wait(120);
  EXPECT_LE(Camera::Main()->transform.Position().x, 22.01f);
}

TEST_F(RoadMap, RoadLinesAreJoinedOnceAndPointsSnapToThem) {
  for (float at : {0.f, 10.f, 20.f}) {
    map.HorizontalLines().emplace_back(Vector3{at, 0}, Vector3{at, 20});
    map.VerticalLines().emplace_back(Vector3{0, at}, Vector3{20, at});
  }
  map.ProcessLines();
  EXPECT_EQ(map.intersectionPoints, (std::vector<Vector3>{{10, 0.5f, 10}}));
  EXPECT_EQ(map.ProcessedLines().size(), 12u + 4 * 1 + 4 * 3 + 6);
  auto& first = map.ProcessedLines().front();
  EXPECT_NEAR(Distance(first.start.pos, first.end.pos), 9.25, 1e-4);
  Vector3 point{-2, 0.5f, 4};
  EXPECT_EQ(car.GetClosestPointFromAll(point), &first);
  EXPECT_LT(Distance(point, Vector3{0, 0.5f, 4}), 1e-4f);
  point = {9, 0.5f, 4};
  EXPECT_EQ(car.GetClosestPointFromEnds(point, first), &first) << "it can't jump to a road that it doesn't touch";
  point = {0, 0.5f, 12};
  EXPECT_NE(car.GetClosestPointFromEnds(point, first), &first);
  EXPECT_NEAR(point.z, 10.375, 1e-3);
}

TEST_F(RoadMap, MeshesAreMergedByMaterial) {
  map.GenerateIntersections(4, 5);
  Ref<SceneObject> all = SceneObject::Find("Intersections");
  ASSERT_EQ(all->transform.ChildCount(), 20 + 4 + 12);
  auto piece = [&](int i) -> MeshRenderer& { return *all->transform.Child(i).GetComponent<MeshRenderer>(); };
  piece(1).SharedMaterial()->name = "other";
  piece(2).sharedMaterials.emplace_back();
  map.Combine(all);
  Wait(1);
  EXPECT_NE(std::exchange(errors, {}).find("do not match"), std::string::npos);
  const Mesh& merged = *all->GetComponent<MeshFilter>()->mesh;
  EXPECT_EQ(merged.parts, (std::vector<int32_t>{34 * 24, 24}));
  EXPECT_NEAR(merged.Bounds().size.x, 68, 0.01);
  EXPECT_EQ(all->GetComponent<MeshRenderer>()->sharedMaterials[1]->name, "other");
  EXPECT_EQ(all->transform.ChildCount(), 16 + 1) << "what lies on the floor's layer stays, and walls come";
  EXPECT_EQ(all->GetComponentsBelow<MeshFilter>().size(), 1u);
  EXPECT_EQ(all->GetComponentsBelow<GroundBox>().size(), 4u);

  map.Combine2();
  EXPECT_EQ(Get<MeshFilter>("Map").mesh->parts.size(), 21u) << "the outline and each block have their own material";
}

TEST(WayPoints, TheCarFollowsWhatTheFingerHasSweptOver) {
  vWayPointSystem system(3, 3, 1, {});
  auto at = [](int x, int y) { return Vector3(5 * x, 0, 5 * y); };
  for (int i = 0; i < 9; ++i) system.AddWaypoint(i / 3, i % 3, at(i / 3, i % 3));
  system.Begin();
  const struct {
    int x, y;
    size_t scheduled;
  } sweeps[] = {{0, 0, 1}, {1, 1, 1}, {2, 0, 1}, {1, 0, 2}, {1, 1, 3}, {1, 0, 2}};
  for (auto [x, y, scheduled] : sweeps) {
    system.Update(at(x, y));
    EXPECT_EQ(system.schedule.size(), scheduled) << x << " " << y;
  }
  EXPECT_EQ(system.GetNextDestination(at(2, 2), at(0, 1)), at(0, 0));
  EXPECT_EQ(system.GetNextDestination(at(2, 2), at(0, 0)), at(1, 0));
  EXPECT_EQ(system.GetNextDestination(at(2, 2), at(1, 0)), at(1, 0));
  EXPECT_EQ(system.GetNextDestination(at(1, 2), at(1, 0)), at(1, 1)) << "no route: towards the finger";
  EXPECT_EQ(system.GetNextDestination(at(1, -2), at(1, 0)), at(1, 0));
  system.GetNextDestination(at(1, 0), at(1, 0));
  EXPECT_TRUE(system.schedule.empty());
  system.GetBetween({1, 0, 0});
  EXPECT_TRUE(system.closest1 == &system.waypoints[0][0] && !system.closest2);
}

}
