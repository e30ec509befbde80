/*
 * Checks the helpers for plane shapes: angles, convex hulls, colliders inside others, the main
 * colors of a texture, and the packing of rectangles into a sheet. Results are compared exactly
 * where the numbers allow it, so the order of hull points, colors and free rectangles is part of
 * what is tested. The collider test works in a scene of its own and has to put the earlier one
 * back.
 */
#include <gtest/gtest.h>

#include "core/shapes/containment.h"
#include "core/shapes/convex_hull.h"
#include "core/shapes/packing.h"
#include "core/shapes/predominant_color.h"
#include "engine/drawing/texture.h"
#include "engine/objects/scene.h"
#include "engine/physics/collider.h"

namespace Tillory::Test {

// Angles are degrees from 0 up, so straight down is 270 and not -90. Two equal points have no
// direction and give 3600, which no real one can reach.
TEST(Geometry, DirectionsGrowCounterClockwise) {
  for (auto [x, y, angle] : {std::tuple{1.f, 0.f, 0.f},
                             {1.f, 1.f, 45.f},
                             {0.f, 1.f, 90.f},
                             {-1.f, 0.f, 180.f},
                             {0.f, -1.f, 270.f},
                             {0.f, 0.f, 3600.f}}) {
    EXPECT_EQ(ConvexHull::AngleValue(0, 0, x, y), angle);
  }
}

TEST(Geometry, HullsGoRoundAllPoints) {
  using Points = std::vector<Vector2>;
  // A hull starts at {0, 0} here even if {1, 1} is listed first, and runs counterclockwise. A
  // point on an edge, such as {1, 0} between {0, 0} and {2, 0}, is dropped when the farther one is
  // listed before it and kept when it comes first itself.
  struct {
    const char* what;
    Points points, hull;
  } cases[] = {
      {"a point within", {{1, 1}, {0, 1}, {0.5f, 0.5f}, {0, 0}, {1, 0}}, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}},
      {"far one first", {{0, 0}, {2, 0}, {1, 0}, {2, 2}, {0, 2}}, {{0, 0}, {2, 0}, {2, 2}, {0, 2}}},
      {"near one first", {{0, 0}, {1, 0}, {2, 0}, {2, 2}, {0, 2}}, {{0, 0}, {1, 0}, {2, 0}, {2, 2}, {0, 2}}},
      {"points that lie on one another", {{0, 0}, {0, 0}, {1, 0}, {1, 0}, {0, 1}}, {{0, 0}, {1, 0}, {0, 1}}},
      {"a single one", {{3, 4}}, {{3, 4}}},
      {"none", {}, {}},
  };
  for (auto& [what, points, hull] : cases) EXPECT_EQ(ConvexHull::MakeConvexHull(points), hull) << what;
}

TEST(Geometry, ThingsLieInsideOthers) {
  Scene scene("Geometry");
  Scene* before = &Scene::Current();
  // The scene is a local variable, so the earlier one must be current again before this function
  // returns.
  Scene::SetCurrent(&scene);
  auto make = [](Vector2 place, Vector2 size) -> BoxCollider& {
    auto& collider = SceneObject::Create("Thing").AddComponent<BoxCollider>();
    collider.SetSize(size);
    collider.transform.SetPosition({place, place.x});
    return collider;
  };
  auto& box = make({}, {4, 4});
  auto& bag = SceneObject::Create("Bag").AddComponent<PolygonCollider>();
  // The slope runs along x + y = 14. The ball at {12.3, 2.3} has its lower left corner at 11.8 +
  // 1.8 = 13.6, still inside, but its middle at 14.6 is outside. At {13.3, 3.3} it is wholly
  // outside, though within the triangle's bounding box.
  bag.SetPoints({{10, 0}, {14, 0}, {10, 4}});
  auto& ball = make({1, 0}, {1, 1});
  // The box reaches 2 to each side and the ball 0.5, so at 1.6 the ball ends at 2.1 and sticks
  // out.
  struct {
    const char* what;
    const Collider &inner, &outer;
    Vector2 place;
    bool isInside;
  } cases[] = {
      {"within", ball, box, {1, 0}, true},
      {"at the rim", ball, box, {1.6f, 0}, false},
      {"beside it", ball, box, {5, 0}, false},
      {"the other way round", box, ball, {}, false},
      {"itself", ball, ball, {}, false},
      {"within a slope", ball, bag, {11, 1}, true},
      {"in the corner that the slope leaves free", ball, bag, {13.3f, 3.3f}, false},
      {"through the slope", ball, bag, {12.3f, 2.3f}, false},
  };
  for (auto& [what, inner, outer, place, isInside] : cases) {
    SCOPED_TRACE(what);
    inner.transform.SetPosition(place);
    EXPECT_EQ(Physics2DExtensions::IsInsideSceneObject(inner.object, outer.object), isInside);
  }

  // All that counts of a thing must be inside.
  ball.transform.SetPosition({});
  // The tail sits at 3, beyond the box's edge at 2, and counts as part of the ball until its
  // collider is disabled. An object with no collider is inside nothing.
  auto& tail = make({3, 0}, {1, 1});
  tail.transform.SetParent(&ball.transform);
  EXPECT_FALSE(Physics2DExtensions::IsInsideSceneObject(ball.object, box.object));
  tail.SetEnabled(false);
  EXPECT_TRUE(Physics2DExtensions::IsInsideSceneObject(ball.object, box.object));
  EXPECT_FALSE(Physics2DExtensions::IsInsideSceneObject(SceneObject::Create("Air"), box.object));
  Scene::SetCurrent(before);
}

TEST(Geometry, PicturesKnowTheirColors) {
  auto texture = Texture::Create(10, 10);
  const Color32 red(250, 20, 20), blue(20, 20, 250);
  // This makes 40 blue, 50 red and 10 green pixels. The green ones are too transparent to count,
  // or they would pull the mean colors away from pure red and blue.
  std::vector<Color32> pixels(100, red);
  std::fill_n(pixels.begin(), 40, blue);
  std::fill_n(pixels.begin() + 90, 10, Color32(0, 255, 0, 100));  // hardly to be seen
  texture->SetPixels(pixels);
  auto colors = KMeansPredominantColor::Compute(*texture, 2);
  ASSERT_EQ(colors.size(), 2u);
  // Blue comes first although there is more red, so the result isn't sorted by share.
  EXPECT_NEAR(colors[0].b, blue.b / 255.f, 1e-3f);
  EXPECT_NEAR(colors[1].r, red.r / 255.f, 1e-3f);
  EXPECT_NEAR(colors[1].b, red.b / 255.f, 1e-3f);
  // Only 90 pixels count, too few for 91 colors, and the answer is 91 default ones.
  EXPECT_EQ(KMeansPredominantColor::Compute(*texture, 91), std::vector<Color>(91));
  Texture::Release(texture);
}

using Choice = GuillotinePacking::FreeRectChoiceHeuristic;
using Split = GuillotinePacking::GuillotineSplitHeuristic;

TEST(Packing, CutsWhatIsLeft) {
  GuillotinePacking sheet(100, 100);
  auto insert = [&](int width, int height, Split split) {
    return sheet.Insert(width, height, false, Choice::RectBestAreaFit, split);
  };
  EXPECT_EQ(insert(10, 10, Split::SplitShorterLeftoverAxis), (Rect{0, 0, 10, 10}));
  EXPECT_EQ(sheet.freeRectangles, (std::vector<Rect>{{0, 10, 100, 90}, {10, 0, 90, 10}}));
  // Both free parts could hold it; the best area fit takes the strip of 900 rather than the one of
  // 9000.
  EXPECT_EQ(insert(10, 10, Split::SplitShorterLeftoverAxis), (Rect{10, 0, 10, 10}));

  sheet.Init(100, 50);
  EXPECT_EQ(insert(30, 50, Split::SplitMinimizeArea), (Rect{0, 0, 30, 50}));
  // The piece is as high as the sheet, so one free part remains and no empty one is listed.
  EXPECT_EQ(sheet.freeRectangles, (std::vector<Rect>{{30, 0, 70, 50}}));
  EXPECT_EQ(insert(71, 1, Split::SplitMinimizeArea), Rect());
  EXPECT_EQ(insert(70, 50, Split::SplitMinimizeArea), (Rect{30, 0, 70, 50}));
  EXPECT_TRUE(sheet.freeRectangles.empty());
  EXPECT_EQ(insert(1, 1, Split::SplitMinimizeArea), Rect());
  // Inserts that found no room returned an empty Rect and left nothing in the list.
  EXPECT_EQ(sheet.usedRectangles.size(), 2u);
}

TEST(Packing, NothingLiesOnAnotherWhateverTheMethod) {
  for (int method = 0; method < 36; ++method) {
    SCOPED_TRACE(method);
    GuillotinePacking sheet(256, 256);
    for (int i = 0; i < 200; ++i) {
      // The method number holds both enums: 13 means choice 2 and split 1. Sides run from 5 to 44;
      // i = 6 gives 7 x 31.
      sheet.Insert(5 + i * 7 % 40, 5 + i * 11 % 40, i % 2, static_cast<Choice>(method / 6),
                   static_cast<Split>(method % 6));
    }
    EXPECT_GT(sheet.usedRectangles.size(), 30u);
    std::vector<Rect> all = sheet.usedRectangles;
    all.insert(all.end(), sheet.freeRectangles.begin(), sheet.freeRectangles.end());
    float area = 0;
    for (size_t i = 0; i < all.size(); ++i) {
      area += all[i].width * all[i].height;
      for (size_t j = 0; j < i; ++j) {
        // Strict comparison lets rectangles share an edge.
        EXPECT_FALSE(all[i].x < all[j].Max().x && all[j].x < all[i].Max().x && all[i].y < all[j].Max().y &&
                     all[j].y < all[i].Max().y);
      }
    }
    // Whole numbers of this size are exact in a float, so the sum can be compared without a
    // tolerance.
    EXPECT_EQ(area, 256 * 256) << "no part of the sheet is lost";
  }
}

TEST(Packing, FreeNeighboursBecomeOne) {
  GuillotinePacking sheet(1, 1);
  sheet.freeRectangles = {{0, 0, 10, 10}, {0, 10, 10, 5}, {10, 0, 5, 15}, {20, 0, 5, 15}};
  // Merging has to go on with its own results: the first two make 10 x 15, which then joins the
  // third to 15 x 15. The last one stays alone behind the gap from 15 to 20.
  sheet.MergeFreeList();
  EXPECT_EQ(sheet.freeRectangles, (std::vector<Rect>{{0, 0, 15, 15}, {20, 0, 5, 15}}));
}

}
