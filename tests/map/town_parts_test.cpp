#include "core/touch/clickable.h"
#include "map/gps_map_slider.h"
#include "map/gps_path_finder.h"
#include "tests/fixtures/played_room.h"
#include "tests/fixtures/time_fixture.h"

namespace Tillory::Test {
namespace {

using namespace Custom;

class TownRoads : public TimeTest {
 protected:
  TownRoads() {
    warnings = 0;
    ObserveLog([](LogLevel level, std::string_view) { warnings += level == LogLevel::Warning; });
  }
  ~TownRoads() override { ObserveLog(nullptr); }

  GPSPathPoint& Add(std::string_view name, Vector2 place, std::string_view joinedTo = {}) {
    auto& point = SceneObject::Create(name, &town.transform).AddComponent<GPSPathPoint>();
    point.transform.SetPosition(place);
    for (char other : joinedTo) point.Conections.push_back(Point(other));
    return point;
  }
  Ref<GPSPathPoint> Point(char name) { return town.transform.Find({&name, 1})->GetComponent<GPSPathPoint>(); }
  std::string Way(char from, char to) {
    town.SetActive(true);
    std::string way;
    for (auto& point : finder.CalculateBestPath(Point(from), Point(to))) way += point->object.name;
    return way;
  }

  static inline int warnings = 0;
  SceneObject& town = SceneObject::CreateInactive("Town");
  GPSPathFinder& finder = town.AddComponent<GPSPathFinder>();
};

TEST_F(TownRoads, TheShortestWayIsTakenInBothDirections) {
  Add("A", {0, 0});
  Add("B", {3, 4}, "A");
  Add("C", {2, 0}, "A");
  Add("D", {4, 0}, "C");
  Add("E", {6, 0}, "BD");
  Add("F", {6, 0}, "E");  // in the same place
  Add("G", {9, 9});
  EXPECT_EQ(Way('A', 'F'), "ACDEF");
  EXPECT_EQ(Way('F', 'A'), "FEDCA");
  EXPECT_EQ(Way('B', 'B'), "B");
  EXPECT_EQ(Way('A', 'G'), "");
  Point('C')->transform.SetPosition({0, 50});
  EXPECT_EQ(Way('A', 'E'), "ACDE") << "lengths are taken once";
}

TEST_F(TownRoads, OfWaysThatDifferByLessThanAHundredthTheFirstListedIsTaken) {
  Add("A", {0, 0});
  Add("B", {3, -4}, "A");
  Add("C", {3, 4.008f}, "A");
  Add("D", {6, 0}, "CB");
  EXPECT_EQ(Way('A', 'D'), "ACD");
}

TEST_F(TownRoads, ABadConnectionIsSkippedWithAWarning) {
  Add("A", {0, 0});
  Add("B", {1, 0}, "A").object.SetActive(false);
  Add("C", {1, 5}, "A").Conections.emplace_back();
  Add("D", {2, 0}, "BC");
  EXPECT_EQ(Way('A', 'D'), "ACD");
  EXPECT_EQ(finder.Points().size(), 3);
  EXPECT_EQ(warnings, 2);
  EXPECT_EQ(Way('A', 'B'), "");
}

// The test room's wall pushes a mat of 20 by 4 about, behind a window of 10 by 6 at (0, 5).
class SlidingMat : public PlayedRoom {
 protected:
  SlidingMat() {
    Get<TYClickableObject>("Wall").actAsBackground = false;
    slider._bounds = {{0, 5, 0}, {10, 6, 0}};
    slider.contentSize = {20, 4};
    slider.content = mat;
    Wait(1);
  }
  float X() { return mat.Position().x; }

  Transform& mat = SceneObject::Create("Mat").transform;
  GPSMapSlider& slider = FindNamed("Wall")->AddComponent<GPSMapSlider>();
};

TEST_F(SlidingMat, NeverUncoversItsWindowWhereItIsTheLarger) {
  for (auto [asked, given] : {std::pair{7.f, 5.f}, {-6, -5}, {2, 2}}) {
    slider.TryToMove({asked, 30});
    EXPECT_EQ(mat.Position(), Vector3(given, 30, 0));
  }
  slider.localBoundsTo = SceneObject::Create("Room").transform;
  slider.localBoundsTo->SetPosition({100, 0});
  slider.TryToMove({0, 0});
  EXPECT_EQ(X(), 95);
}

TEST_F(SlidingMat, FollowsTheFingerAndGlidesOnlyAfterASwipe) {
  Down(0, At(-6, 7.5f));
  Move(0, At(-5.92f, 8));
  Up(0);
  Wait(10);
  EXPECT_NEAR(X(), 0.08f, 0.001f);
  EXPECT_EQ(mat.Position().y, 0);

  slider.TryToMove({0, 0});
  Down(0, At(-6, 7.5f));
  Move(0, At(-5.7f, 7.5f));
  Up(0);
  Wait(10);
  EXPECT_NEAR(X(), 0.3f + 2 * (0.2f + 0.1333f + 0.0889f), 0.001f);
}

TEST_F(SlidingMat, FollowsTheFirstFingerOnly) {
  Down(1, At(-7, 7));
  Down(0, At(-5, 8));
  Move(0, At(-2, 8));
  EXPECT_EQ(X(), 0);
  Up(0);
  Move(1, At(-6, 7));
  Wait(3);
  EXPECT_NEAR(X(), 1, 0.001f);

  Down(0, At(-5, 8));
  Up(1);
  Move(0, At(-4, 8));
  Up(0);
  Wait(5);
  EXPECT_NEAR(X(), 1, 0.001f) << "the second one doesn't take over";
}

}
}
