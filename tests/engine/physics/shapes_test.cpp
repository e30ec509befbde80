/*
 * Checks shape outlines and the tree that finds boxes which could meet. Small helpers turn a
 * place, scale and size into a shape. Fixed cases compare bounds, contained points, cast hits and
 * convex pieces with known numbers. Random cases play operations against each other: casts against
 * touching, separation against moved copies of the pieces, the tree against a plain list. Their
 * seeds are fixed, and the random shape tests also count hits or overlaps, so that they can't pass
 * by meeting nothing.
 */
#include <box2d/box2d.h>
#include <gtest/gtest.h>

#include <random>

#include "engine/physics/shape.h"
#include "engine/physics/shape_tree.h"

namespace Tillory {

namespace {

constexpr float unlimited = std::numeric_limits<float>::infinity();

// The columns are the turned X axis times scale.x, the turned Y axis times scale.y, and the
// origin, so scaling comes before turning. A negative factor mirrors. With 90 degrees and scale
// {2, 1}, (1, 0) lands at (0, 2) from the origin.
Matrix2D Place(Vector2 at, float degrees = 0, Vector2 scale = {1, 1}) {
  float angle = degrees * degreesToRadians;
  return {Vector2{std::cos(angle), std::sin(angle)} * scale.x, Vector2{-std::sin(angle), std::cos(angle)} * scale.y,
          at};
}

Shape BoxShape(const Matrix2D& place, Vector2 size, float edgeRadius = 0, Vector2 offset = {}) {
  Shape shape;
  shape.SetBox(place, offset, size, edgeRadius);
  return shape;
}

Shape CircleShape(const Matrix2D& place, float radius, Vector2 offset = {}) {
  Shape shape;
  shape.SetCircle(place, offset, radius);
  return shape;
}

Shape CapsuleShape(const Matrix2D& place, Vector2 size, bool horizontal = false) {
  Shape shape;
  shape.SetCapsule(place, {}, size, horizontal);
  return shape;
}

Shape EdgeShape(const Matrix2D& place, std::vector<Vector2> points, float radius = 0) {
  Shape shape;
  shape.SetEdge(place, {}, points, radius);
  return shape;
}

Shape PolygonShape(const Matrix2D& place, std::vector<std::vector<Vector2>> paths) {
  Shape shape;
  shape.SetPolygon(place, {}, paths);
  return shape;
}

// A bowl: 4 wide, 3 high, with a hollow of 2 by 2 open to the top.
const std::vector<Vector2> bowl{{-2, 0}, {2, 0}, {2, 3}, {1, 3}, {1, 1}, {-1, 1}, {-1, 3}, {-2, 3}};

void ExpectNear(Vector2 a, Vector2 b, float tolerance = 1e-3f) {
  EXPECT_NEAR(a.x, b.x, tolerance);
  EXPECT_NEAR(a.y, b.y, tolerance);
}

// Radius 0 makes the disc a ray. With no direction and distance 0 it asks whether the disc
// overlaps the shape where it stands, which also works for edges, as these contain no point.
bool Hits(const Shape& shape, Vector2 from, Vector2 direction, float distance, ShapeHit& hit, float radius = 0) {
  return shape.Cast(ConvexPiece::Disc(radius), from, direction, distance, hit);
}

// One of each kind and form, placed at random.
Shape AnyShape(std::mt19937& random, int kind) {
  auto number = [&](float low, float high) { return std::uniform_real_distribution<float>(low, high)(random); };
  Matrix2D place = Place({number(-3, 3), number(-3, 3)}, number(0, 360), {number(.5f, 2), number(-2, -.5f)});
  switch (kind) {
    case 0:
      return BoxShape(place, {number(.2f, 2), number(.2f, 2)});
    case 1:
      return BoxShape(place, {number(.2f, 2), number(.2f, 2)}, number(.1f, .5f));
    case 2:
      return CircleShape(place, number(.1f, 1));
    case 3:
      return CapsuleShape(place, {number(.2f, 1), number(.5f, 2)});
    case 4:
      return EdgeShape(place, {{-1, 0}, {0, 1}, {1, -1}}, number(0, .3f));
    case 5:
      return PolygonShape(place, {bowl});
    default:
      return PolygonShape(place, {{{-2, -2}, {2, -2}, {2, 2}, {-2, 2}}, {{-1, -1}, {0, 1}, {1, -1}}});
  }
}
// Has to match AnyShape's cases, 0 to 5 and the default. The tests take the kind modulo this
// number, so a case beyond it would not be drawn.
constexpr int kinds = 7;

}

TEST(Shape, BoxesAreExact) {
  // The mirrored offset of 3 puts the centre at 10 - 3 = 7, and half the width of 1 gives 6.5 to
  // 7.5. The stretched box has half sizes 1 and 3, and its edge radius grows by the larger factor
  // without its sign, .5 * 3 = 1.5, which makes 2.5 and 4.5. The circle takes the larger factor
  // too: radius 2 around (1, 1).
  struct {
    const char* what;
    Shape shape;
    Vector2 min, max;
  } cases[] = {
      {"mirrored with offset", BoxShape(Place({10, 0}, 0, {-1, 1}), {1, 2}, 0, {3, 0}), {6.5f, -1}, {7.5f, 1}},
      {"stretched, edge by the larger factor",
       BoxShape(Place({}, 0, {1, -3}), {2, 2}, .5f),
       {-2.5f, -4.5f},
       {2.5f, 4.5f}},
      {"turned", BoxShape(Place({}, 90), {4, 2}), {-1, -2}, {1, 2}},
      {"circle stays round", CircleShape(Place({1, 1}, 30, {2, 1}), 1), {-1, -1}, {3, 3}},
      {"capsule", CapsuleShape(Place({}, 0, {1, 2}), {1, 2}), {-.5f, -2}, {.5f, 2}},
      {"lying capsule", CapsuleShape(Place({}, 0, {-1, 1}), {3, 1}, true), {-1.5f, -.5f}, {1.5f, .5f}},
      {"edge", EdgeShape(Place({0, 1}), {{-5, 0}, {5, 0}}, .25f), {-5.25f, .75f}, {5.25f, 1.25f}},
      {"polygon", PolygonShape(Place({}, 180), {bowl}), {-2, -3}, {2, 0}},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    ExpectNear(c.shape.Box().min, c.min);
    ExpectNear(c.shape.Box().max, c.max);
  }
}

// A scale of 0 flattens ordinary shapes; with scale 1 the shapes themselves are flat or lack
// points. A radius doesn't rescue them: the box of 1 by 0 and the edge of one point have radius 1
// and still count as nothing.
TEST(Shape, WithoutExtentTouchesNothing) {
  Shape ground = BoxShape(Place({}), {10, 10});
  std::vector<Vector2> square{{0, 0}, {1, 0}, {1, 1}, {0, 1}};
  for (Vector2 scale : {Vector2{0, 0}, {1, 0}, {0, 1}, {1, 1}}) {
    Matrix2D place = Place({1, 2}, 30, scale);
    std::vector<Shape> shapes;
    if (scale == Vector2{1, 1}) {
      shapes = {BoxShape(place, {0, 0}),
                BoxShape(place, {1, 0}, 1),
                CircleShape(place, 0),
                CapsuleShape(place, {0, 2}),
                EdgeShape(place, {}, 1),
                EdgeShape(place, {{0, 0}}, 1),
                PolygonShape(place, {}),
                PolygonShape(place, {{}}),
                PolygonShape(place, {{{0, 0}, {1, 0}, {0, 0}, {1, 0}}}),
                PolygonShape(place, {{{0, 0}, {1, 1}, {2, 2}, {3, 3}}})};
    } else {
      shapes = {BoxShape(place, {1, 1}, 1), CircleShape(place, 1), CapsuleShape(place, {1, 2}),
                EdgeShape(place, {{-1, 0}, {1, 1}}, 1), PolygonShape(place, {square})};
    }
    for (size_t i = 0; i < shapes.size(); i++) {
      SCOPED_TRACE(testing::Message() << scale.x << " " << scale.y << " shape " << i);
      const Shape& shape = shapes[i];
      ShapeHit hit;
      EXPECT_FALSE(shape.Contains({1, 2}));
      EXPECT_FALSE(Hits(shape, {1, 2}, {}, 0, hit, 1));
      EXPECT_FALSE(Hits(shape, {1, 9}, {0, -1}, unlimited, hit));
      // The ground reaches from -5 to 5 and covers (1, 2), so only the emptiness of the shape
      // keeps them apart.
      EXPECT_FALSE(Touches(shape, ground));
      EXPECT_FALSE(Separate(ground, shape).isValid);
      EXPECT_TRUE(shape.Pieces().empty());
      EXPECT_TRUE(shape.Box().Grown(4).Contains({{1, 2}, {1, 2}}));
    }
  }
}

// Rounded corners are measured from the inner corner (1, 1): (1.3, 1.3) is .42 away, within the
// radius .5, while (1.45, 1.45) is .64 away and outside. The capsule's upper cap is centred at (0,
// 1), so (.45, 1.4) is .6 away and outside too. The rim of a hole counts as inside, as (1, 0)
// shows in the frame.
TEST(Shape, ContainsWhatIsInsideOrOnTheOutline) {
  Shape rounded = BoxShape(Place({}), {2, 2}, .5f), upright = CapsuleShape(Place({}), {1, 3});
  Shape bowlShape = PolygonShape(Place({}), {bowl});
  Shape frame = PolygonShape(Place({}), {{{-2, -2}, {2, -2}, {2, 2}, {-2, 2}}, {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}}});
  struct {
    const Shape& shape;
    Vector2 point;
    bool inside;
  } cases[] = {
      {rounded, {1.5f, 0}, true},      {rounded, {1.45f, 1.45f}, false}, {rounded, {1.3f, 1.3f}, true},
      {upright, {0, 1.5f}, true},      {upright, {.45f, 1.4f}, false},   {upright, {.51f, 0}, false},
      {bowlShape, {0, .5f}, true},     {bowlShape, {0, 2}, false},       {bowlShape, {1, 2}, true},
      {bowlShape, {1.5f, 2.5f}, true}, {frame, {0, 0}, false},           {frame, {1.5f, 0}, true},
      {frame, {1, 0}, true},
  };
  for (auto& c : cases) EXPECT_EQ(c.shape.Contains(c.point), c.inside) << c.point.x << " " << c.point.y;

  Shape edge = EdgeShape(Place({}), {{-1, 0}, {1, 0}}, .5f);
  ShapeHit hit;
  // An edge has no inside, so even a point on its line isn't contained. A cast does feel the
  // radius: .4 above the line is within .5.
  EXPECT_FALSE(edge.Contains({0, 0}));
  EXPECT_TRUE(Hits(edge, {0, .4f}, {}, 0, hit));
}

TEST(Shape, CastsMeetTheSurface) {
  Shape bowlShape = PolygonShape(Place({0, 0}), {bowl}), floor = EdgeShape(Place({0, 1}), {{-5, 0}, {5, 0}}, .25f);
  Shape box = BoxShape(Place({5, 0}), {2, 2});
  // The ball falls .4 left of the corner (4, 1). With radius .5 it touches when its centre is .3
  // above the corner, after 5 - 1.3 = 3.7. The normal runs from the corner to the centre: (-.4,
  // .3) / .5 = (-.8, .6).
  struct {
    const char* what;
    const Shape& shape;
    Vector2 from, direction;
    float radius, distance;
    Vector2 point, normal;
  } cases[] = {
      {"down into the hollow", bowlShape, {0, 9}, {0, -1}, 0, 8, {0, 1}, {0, 1}},
      {"out of the hollow", bowlShape, {0, 2}, {1, 0}, 0, 1, {1, 2}, {-1, 0}},
      {"under a thick edge", floor, {0, -3}, {0, 1}, 0, 3.75f, {0, .75f}, {0, -1}},
      {"onto a thick edge", floor, {2, 3}, {0, -1}, .5f, 1.25f, {2, 1.25f}, {0, 1}},
      {"along an edge", floor, {-8, 1}, {1, 0}, 0, 2.75f, {-5.25f, 1}, {-1, 0}},
      {"a ball past a corner", box, {3.6f, 5}, {0, -1}, .5f, 3.7f, {4, 1}, {-.8f, .6f}},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    ShapeHit hit;
    for (float length : {100.f, unlimited}) {
      ASSERT_TRUE(Hits(c.shape, c.from, c.direction, length, hit, c.radius));
      EXPECT_NEAR(hit.distance, c.distance, 1e-3f);
      ExpectNear(hit.point, c.point);
      ExpectNear(hit.normal, c.normal);
      EXPECT_FALSE(hit.inside);
    }
    EXPECT_FALSE(Hits(c.shape, c.from, c.direction, c.distance - .01f, hit, c.radius));
    // The way back is free for 100, except in the hollow, where the opposite wall is 1 away and
    // the cast stops at .9. That case is known by its first letter and start height together,
    // since "onto a thick edge" begins with the same letter.
    EXPECT_FALSE(Hits(c.shape, c.from, -c.direction, c.what[0] == 'o' && c.from.y == 2 ? .9f : 100, hit, c.radius));
  }

  ShapeHit hit;
  // Turned by 90 degrees the probe is 1 wide and 2 high, so its lower side starts at y = 4 and
  // meets the top at 1 after 3. It touches from x = 5 to 6, and the hit names the middle.
  ASSERT_TRUE(box.Cast(ConvexPiece::Box({2, 1}, 90), {5.5f, 5}, {0, -1}, unlimited, hit));
  EXPECT_NEAR(hit.distance, 3, 1e-3f);
  ExpectNear(hit.point, {5.5f, 1});
  // Starting inside gives the start as the point and the reversed direction as the normal, not
  // that of the nearest side, which would be the top.
  ASSERT_TRUE(Hits(box, {5, .5f}, {1, 0}, 100, hit));
  EXPECT_TRUE(hit.inside);
  EXPECT_EQ(hit.distance, 0);
  EXPECT_EQ(hit.point, (Vector2{5, .5f}));
  EXPECT_EQ(hit.normal, (Vector2{-1, 0}));
}

// Just before the hit the probe is free, just after it touches.
TEST(Shape, CastsStopExactlyWhereShapesTouch) {
  std::mt19937 random{5};
  int hits = 0;
  for (int i = 0; i < 7000; i++) {
    SCOPED_TRACE(i);
    Shape shape = AnyShape(random, i % kinds);
    std::uniform_real_distribution<float> place(-8, 8), turn(0, 360);
    Vector2 from{place(random), place(random)}, way = (Vector2{place(random), place(random)} / 3 - from).Normalized();
    float angle = turn(random), size = .1f + std::abs(place(random)) / 8;
    // Kinds repeat every 7 rounds and probes every 2, so each kind meets both a ball and a box.
    bool isBall = i % 2;
    auto probeAt = [&](float distance) {
      Matrix2D there = Place(from + way * distance, angle);
      return isBall ? CircleShape(there, size) : BoxShape(there, {size, .5f});
    };
    ShapeHit hit;
    bool met = shape.Cast(isBall ? ConvexPiece::Disc(size) : ConvexPiece::Box({size, .5f}, angle), from, way, 20, hit);
    if (hit.inside) {
      EXPECT_TRUE(Touches(probeAt(0), shape));
      continue;
    }
    // Steps of .25 show that the cast didn't skip an earlier contact. Without a hit the whole
    // length of 20 is walked.
    for (float at = 0; at < (met ? hit.distance - .002f : 20); at += .25f) ASSERT_FALSE(Touches(probeAt(at), shape));
    if (!met) continue;
    hits++;
    // The true contact must lie between .002 before and .0002 after the reported distance, so a
    // cast may end slightly too deep but hardly too early.
    EXPECT_FALSE(Touches(probeAt(hit.distance - .002f), shape));
    EXPECT_TRUE(Touches(probeAt(hit.distance + .0002f), shape));
    EXPECT_TRUE(Touches(CircleShape(Place(hit.point), .001f), shape));
    EXPECT_LT(Dot(hit.normal, way), 0);
  }
  EXPECT_GT(hits, 2000);
}

TEST(Shape, SeparationIsTheGapOrTheShortestWayOut) {
  std::mt19937 random{7};
  int apart = 0, overlapping = 0;
  // Each of the 49 ordered pairs of kinds comes 20 times: i = 9 gives kinds 9 % 7 = 2 and 9 / 7 =
  // 1.
  for (int i = 0; i < 49 * 20; i++) {
    SCOPED_TRACE(testing::Message() << i << " kinds " << i % kinds << " " << i / kinds % kinds);
    Shape a = AnyShape(random, i % kinds), b = AnyShape(random, i / kinds % kinds);
    Separation result = Separate(a, b);
    ASSERT_TRUE(result.isValid);
    EXPECT_EQ(result.isOverlapped, result.distance < 0);
    EXPECT_NEAR(Distance(result.pointA, result.pointB), std::abs(result.distance), 2e-3f);
    // The normal points from pointB to pointA, whether apart or overlapping. Moving A by -normal *
    // abs(distance) therefore closes a gap and also ends an overlap.
    ExpectNear(result.pointA - result.pointB, result.normal * std::abs(result.distance), 3e-3f);
    ShapeHit hit;
    EXPECT_TRUE(Hits(a, result.pointA, {}, 0, hit, .003f));
    EXPECT_TRUE(Hits(b, result.pointB, {}, 0, hit, .003f));

    // Moving A is moving a copy of its pieces: what touches B afterwards?
    auto touchesAfter = [&](Vector2 move, float slack = 0) {
      for (const ConvexPiece& piece : a.Pieces()) {
        for (const ConvexPiece& other : b.Pieces()) {
          auto shapeOf = [](const ConvexPiece& p, Vector2 by) {
            std::vector<Vector2> points(p.points, p.points + p.count);
            Matrix2D there;
            there.origin = by;
            if (p.count == 1) return CircleShape(there, p.radius, points[0]);
            if (p.count == 2) return EdgeShape(there, points, p.radius);
            return PolygonShape(there, {points});
          };
          // SetPolygon takes no radius, so the rounding of pieces with three or more points is
          // added to the limit here; discs and lines already carry theirs. With radii .5 and 0 a
          // gap of .3 still counts as touching. The slack forgives overlaps up to that depth.
          float grown = piece.count > 2 ? piece.radius : 0, otherGrown = other.count > 2 ? other.radius : 0;
          Separation gap = Separate(shapeOf(piece, move), shapeOf(other, {}));
          if (gap.distance < grown + otherGrown - slack) return true;
        }
      }
      return false;
    };
    if (!result.isOverlapped) {
      apart++;
      EXPECT_FALSE(Touches(a, b));
      EXPECT_TRUE(touchesAfter(-result.normal * (result.distance + .01f)));
      continue;
    }
    overlapping++;
    EXPECT_TRUE(Touches(a, b));
    EXPECT_FALSE(touchesAfter(result.normal * result.distance, .006f));
    for (float angle = 0; angle < 2 * pi; angle += .1f) {
      // A depth of 1 gives a move of .95 - .02 = .93. If it freed A in one of the 63 directions,
      // the result wasn't the shortest way out. Shallow overlaps are left out, as below a depth of
      // about .021 the length would turn negative.
      Vector2 shorter = Vector2{std::cos(angle), std::sin(angle)} * (-result.distance * .95f - .02f);
      if (result.distance < -.05f) EXPECT_TRUE(touchesAfter(shorter)) << angle << " " << result.distance;
    }
  }
  EXPECT_GT(apart, 100);
  EXPECT_GT(overlapping, 100);
}

TEST(Shape, PiecesSuitTheSolver) {
  std::vector<Vector2> wheel, star;
  for (int i = 0; i < 30; i++) {
    float angle = 2 * pi * static_cast<float>(i) / 30;
    wheel.push_back(Vector2{std::cos(angle), std::sin(angle)} * 2);
    // Corners alternate between radius .8 and 2. With the centre, neighbours form 30 triangles of
    // .8 * 2 / 2 times the sine of 12 degrees, which is the star's expected area.
    star.push_back(wheel.back() * (i % 2 ? 1 : .4f));
  }
  std::vector<Vector2> backwards(bowl.rbegin(), bowl.rend());
  // The crossing path makes two triangles of 1 each, which a signed sum would cancel to 0. The
  // hole runs the same way round as its outline and is still cut out: 81 - 9 = 72.
  struct {
    const char* what;
    std::vector<std::vector<Vector2>> paths;
    float area;
    size_t most;
  } cases[] = {
      {"bowl", {bowl}, 8, 3},
      {"bowl, clockwise", {backwards}, 8, 3},
      {"many corners", {wheel}, 4 * 15 * std::sin(2 * pi / 30), 6},
      {"star", {star}, .4f * 4 * 15 * std::sin(2 * pi / 30), 40},
      {"crossing itself", {{{0, 0}, {2, 2}, {2, 0}, {0, 2}}}, 2, 2},
      {"with a hole", {{{0, 0}, {9, 0}, {9, 9}, {0, 9}}, {{3, 3}, {6, 3}, {6, 6}, {3, 6}}}, 72, 4},
      {"two islands", {{{0, 0}, {1, 0}, {0, 1}}, {{5, 0}, {6, 0}, {6, 1}}}, 1, 2},
  };
  for (auto& c : cases) {
    for (float degrees : {0.f, 33.f, 90.f}) {
      SCOPED_TRACE(testing::Message() << c.what << " " << degrees);
      float area = 0;
      auto pieces = PolygonShape(Place({3, 4}, degrees), c.paths).Pieces();
      if (degrees == 0) EXPECT_LE(pieces.size(), c.most);
      for (auto& piece : pieces) {
        // No piece may have more than 8 corners, the default limit of Box2D and the room in this
        // array.
        b2Vec2 points[8];
        for (int i = 0; i < piece.count; i++) {
          Vector2 a = piece.points[i], b = piece.points[(i + 1) % piece.count], d = piece.points[(i + 2) % piece.count];
          // A left turn at each corner means the piece runs counter-clockwise and has no corner on
          // a straight side. The halved cross products below then add up to its area, wherever the
          // origin is.
          EXPECT_GT(Cross(b - a, d - b), 0);
          area += Cross(a, b) / 2;
          points[i] = {a.x, a.y};
        }
        b2PolygonShape taken;
        taken.Set(points, piece.count);
        // Set merges close points and takes the hull, so an equal count shows that no corner was
        // lost.
        EXPECT_EQ(taken.m_count, piece.count);
      }
      EXPECT_NEAR(area, c.area, c.area * .01f);
    }
  }
  // The thin plank becomes a line of two points; a box that is thin both ways leaves no piece.
  auto plank = BoxShape(Place({}), {3, .001f}).Pieces();
  ASSERT_EQ(plank.size(), 1u);
  EXPECT_EQ(plank[0].count, 2);
  EXPECT_TRUE(BoxShape(Place({}), {.001f, .001f}).Pieces().empty());
}

TEST(ShapeTree, FindsTheSameAsLookingAtAll) {
  std::mt19937 random{3};
  std::uniform_real_distribution<float> place(-50, 50), size(0, 4);
  ShapeTree tree;
  std::vector<std::pair<int, FlatBox>> all;
  auto anyBox = [&] {
    Vector2 min{place(random), place(random)};
    return FlatBox{min, min + Vector2{size(random), size(random)}};
  };
  for (int round = 0; round < 5000; round++) {
    // The list fills to 500 first. After that a round adds with a chance of 1 in 3 and removes
    // with 1 in 4, so the tree keeps growing slowly while it is reshaped.
    if (all.size() < 500 || random() % 3 == 0) {
      FlatBox box = anyBox();
      all.push_back({tree.Add(box), box});
    }
    auto& moved = all[random() % all.size()];
    moved.second = random() % 2 ? anyBox() : FlatBox{moved.second.min + Vector2{.05f, 0}, moved.second.max};
    tree.Move(moved.first, moved.second);
    if (random() % 4 == 0) {
      // Swapping with the last entry avoids shifting the rest. Remove needs the leaf, so it comes
      // before pop_back.
      std::swap(all[random() % all.size()], all.back());
      tree.Remove(all.back().first);
      all.pop_back();
    }
    if (round % 50) continue;
    ASSERT_EQ(tree.Count(), static_cast<int>(all.size()));
    FlatBox area = anyBox();
    Vector2 way = Vector2{place(random), place(random)}.Normalized();
    std::vector<int> found, swept;
    tree.Query(area, [&](int leaf) { found.push_back(leaf); });
    tree.Sweep(area, way, unlimited, [&](int leaf) { swept.push_back(leaf); });
    for (auto& [leaf, box] : all) {
      // Comparing a count with a truth value demands the leaf exactly once or not at all. The
      // measure is the tree's own box, which may be larger than the true one.
      EXPECT_EQ(std::count(found.begin(), found.end(), leaf), tree.LeafBox(leaf).Overlaps(area));
      EXPECT_TRUE(tree.LeafBox(leaf).Contains(box));
      // Slides the area along in steps of .5. At the first step that meets the true box, the sweep
      // must have named the leaf once; leaves named without being met are no failure.
      for (float at = 0; at < 100; at += .5f) {
        Vector2 by = way * at;
        if (!box.Overlaps({area.min + by, area.max + by})) continue;
        EXPECT_EQ(std::count(swept.begin(), swept.end(), leaf), 1);
        break;
      }
    }
  }
}

}
