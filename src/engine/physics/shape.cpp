/*
 * Places outlines in the world and answers how they lie to each other: whether a moved probe meets
 * one, whether two touch, and how far apart or how deep in each other they are. The Set functions
 * fill points, radius, box and convex through Begin and Finish; the rest reads them. A shape is
 * its points and lines grown by a radius, so a circle is one point and a capsule two. Most
 * questions shrink one shape to a point and grow the other by it, which leaves a point against an
 * Obstacle. Cast, Pieces, Touches and Separate turn away shapes marked as nothing before they look
 * at any points.
 */
#include "engine/physics/shape.h"

#include <limits>

namespace Tillory {

namespace {

constexpr float touchSlop = 1e-5f;       // on the outline counts as inside, up to this
constexpr float thinnest = 1e-5f;        // thinner than this is without extent
constexpr float solverSpacing = 0.005f;  // a solver welds points that are closer

Vector2 TurnedLeft(Vector2 v) { return {-v.y, v.x}; }
Vector2 TurnedRight(Vector2 v) { return {v.y, -v.x}; }

// Projects p onto the line and holds the result between its ends. A line without length, as a
// circle has, gives a instead of a division by zero.
Vector2 NearestOnLine(Vector2 p, Vector2 a, Vector2 b) {
  Vector2 along = b - a;
  float square = along.SquareLength();
  return square > 0 ? a + along * Clamp01(Dot(p - a, along) / square) : a;
}

FlatBox BoxAround(std::span<const Vector2> points) {
  // Starts from the first point, so there has to be one.
  FlatBox box{points[0], points[0]};
  for (Vector2 p : points) box = box.With({p, p});
  return box;
}

// The convex hull, counter-clockwise and without points inside its lines. Leaves one or two points of what is flat.
void MakeHull(std::vector<Vector2>& points) {
  // Sorted from left to right, the points give the lower side on the way there and the upper side
  // on the way back.
  std::sort(points.begin(), points.end(), [](Vector2 a, Vector2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
  points.erase(std::unique(points.begin(), points.end()), points.end());
  if (points.size() < 3) return;
  std::vector<Vector2> hull;
  auto add = [&](Vector2 p, size_t start) {
    // Drops the last point while the path turns right or runs straight on. After (0, 0) and (1,
    // 0), the point (2, 0) gives a cross product of 0, so (1, 0) goes.
    while (hull.size() >= start + 2 && Cross(hull.back() - hull[hull.size() - 2], p - hull.back()) <= 0) {
      hull.pop_back();
    }
    hull.push_back(p);
  };
  for (Vector2 p : points) add(p, 0);
  // The way back starts from the rightmost point and may not remove it or anything of the lower
  // side.
  size_t upper = hull.size() - 1;
  for (size_t i = points.size() - 1; i-- > 0;) add(points[i], upper);
  // The way back ends on the first point, which is already in the list.
  hull.pop_back();
  points = std::move(hull);
}

// A convex outline with round corners that a point at (0, 0) may start in or run into: what is left of two shapes when
// one of them shrinks to that point and the other grows by it.
struct Obstacle {
  std::span<const Vector2> points;
  float radius;

  // True when (0, 0) is within reach of a line, or to the left of every side. The second test
  // relies on counter-clockwise points and needs three of them, as a line surrounds nothing.
  bool HoldsStart() const {
    bool surrounded = points.size() > 2;
    float reach = radius + touchSlop;
    for (size_t i = 0; i < points.size(); i++) {
      Vector2 a = points[i], b = points[i + 1 < points.size() ? i + 1 : 0];
      if (NearestOnLine({}, a, b).SquareLength() <= reach * reach) return true;
      surrounded = surrounded && Cross(b - a, -a) >= 0;
    }
    return surrounded;
  }

  // Shortens the distance to the first touch from outside. The way may begin before the start.
  bool Meet(Vector2 direction, float& distance, Vector2& normal, float beginning = 0) const {
    bool met = false;
    // Takes a touch between the beginning and the best distance so far, and shortens that
    // distance. What is offered later has to be as near or nearer, so the order of sides and
    // corners doesn't matter for the distance.
    auto offer = [&](float at, Vector2 facing) {
      if (at < beginning || at > distance) return;
      met = true;
      distance = at;
      normal = facing;
    };
    // One point has no line, two have a single one, and from three on the last joins the first.
    size_t lines = points.size() < 3 ? points.size() - 1 : points.size();
    for (size_t i = 0; i < lines; i++) {
      Vector2 a = points[i], b = points[i + 1 < points.size() ? i + 1 : 0], along = b - a;
      float length = along.Length();
      if (length == 0) continue;
      along = along / length;
      // With counter-clockwise points the outside is on the right.
      Vector2 facing = TurnedRight(along);
      float approach = -Dot(direction, facing);
      // A lone line can be hit from both sides, so it is turned to face the way.
      if (lines == 1 && approach < 0) {
        facing = -facing;
        approach = -approach;
      }
      if (approach > 1e-6f) {
        // Solves for where the way crosses the side after it has moved out by the radius. A side
        // at x = 5 that faces left, with radius 1 and a way to the right, gives -(-5 + 1) / 1 = 4.
        float at = -(Dot(a, facing) + radius) / approach, place = Dot(direction * at - a, along);
        float slack = touchSlop + std::abs(at) * 1e-6f;  // no gap at a corner, however far
        if (place >= -slack && place <= length + slack) offer(at, facing);
      } else if (lines == 1 && radius == 0 && std::abs(Dot(a, facing)) <= touchSlop) {
        offer(std::min(Dot(a, direction), Dot(b, direction)), -direction);  // straight along the line
      }
    }
    if (radius == 0) return met;
    // With a radius, a corner is a circle. For a corner at (5, 3), radius 5 and direction (1, 0),
    // middle is 5 and half is 25 - 9 = 16, so the touch comes at 5 - 4 = 1.
    for (Vector2 corner : points) {
      float middle = Dot(corner, direction), side = Cross(corner, direction);
      float half = radius * radius - side * side;
      if (half < 0) continue;
      float at = middle - std::sqrt(half);
      offer(at, (direction * at - corner) / radius);
    }
    return met;
  }
};

// The part of a flat side that faces a way: its ends along the side and its height.
struct FacingSide {
  float from, to, height;

  FacingSide(std::span<const Vector2> points, Vector2 facing) {
    height = -std::numeric_limits<float>::infinity();
    for (Vector2 p : points) height = std::max(height, Dot(p, facing));
    from = std::numeric_limits<float>::infinity();
    to = -from;
    for (Vector2 p : points) {
      // Points a little lower still belong to the side, or rounding would reduce a flat side to
      // one of its ends.
      if (Dot(p, facing) < height - 1e-4f) continue;
      // Measured to the left of the facing direction: for (0, 1) this is -x. Two sides that face
      // each other therefore count in opposite directions.
      float place = Cross(facing, p);
      from = std::min(from, place);
      to = std::max(to, place);
    }
  }
};

// The nearest points of two lines; the middle of the place where they run side by side.
struct NearLines {
  Vector2 a, b;
  float square = std::numeric_limits<float>::infinity();
  float width = 0;

  NearLines() = default;
  NearLines(Vector2 a0, Vector2 a1, Vector2 b0, Vector2 b1) {
    Vector2 alongA = a1 - a0, alongB = b1 - b0, between = b0 - a0;
    float turn = Cross(alongA, alongB);
    // Lines that cross have distance 0 at the crossing, which lies on both when each share is
    // between 0 and 1. Parallel lines have no such point and go on below.
    if (turn != 0) {
      float onA = Cross(between, alongB) / turn, onB = Cross(between, alongA) / turn;
      if (onA >= 0 && onA <= 1 && onB >= 0 && onB <= 1) {
        a = b = a0 + alongA * onA;
        square = 0;
        return;
      }
    }
    // Lines that don't cross are nearest at an end of one of them, so these four pairs are enough.
    Vector2 pairs[4][2] = {{a0, NearestOnLine(a0, b0, b1)},
                           {a1, NearestOnLine(a1, b0, b1)},
                           {NearestOnLine(b0, a0, a1), b0},
                           {NearestOnLine(b1, a0, a1), b1}};
    for (auto& pair : pairs) square = std::min(square, (pair[0] - pair[1]).SquareLength());
    int ties = 0;
    Vector2 first;
    for (auto& pair : pairs) {
      // Averages the pairs that are equally near. For lines from (0, 1) to (4, 1) and from (2, 0)
      // to (6, 0) two pairs tie, at x = 4 and x = 2: the result is x = 3 with a width of 2.
      if ((pair[0] - pair[1]).SquareLength() > square * 1.0001f + 1e-12f) continue;
      if (ties++ == 0) first = pair[0];
      a += pair[0];
      b += pair[1];
      width = std::max(width, Distance(first, pair[0]));
    }
    a = a / static_cast<float>(ties);
    b = b / static_cast<float>(ties);
  }

  // Among lines about equally near, the longer stretch side by side wins. Otherwise rounding could
  // prefer a corner that merely touches to the side that carries the contact.
  bool IsBetterThan(const NearLines& o) const {
    float even = square * 1e-3f + 1e-10f;
    return square < o.square - even || (square < o.square + even && width > o.width);
  }
};

}

// The corners run counter-clockwise from the lower left, as seen before turning.
ConvexPiece ConvexPiece::Box(Vector2 size, float degrees) {
  float angle = degrees * degreesToRadians;
  Vector2 right = Vector2{std::cos(angle), std::sin(angle)} * (std::abs(size.x) / 2);
  Vector2 up = Vector2{-std::sin(angle), std::cos(angle)} * (std::abs(size.y) / 2);
  return {{-right - up, right - up, right + up, up - right}, 4, 0};
}

void Shape::Begin(Outline newOutline) {
  outline = newOutline;
  points.clear();
  pathEnds.clear();
  convex = true;
}

// Comes last in the Set functions, as it builds the box from the finished points. The radius
// follows the larger scale: 0.5 under scales of 2 and 3 becomes 1.5, since a circle can't turn
// into an ellipse.
void Shape::Finish(const Matrix2D& place, Vector2 offset, float localRadius, bool hasExtent) {
  float right = place.right.Length(), up = place.up.Length(), larger = std::max(right, up);
  radius = std::abs(localRadius) * larger;
  // The cross product is the area that the two axes span; divided by the longer one it is the
  // thickness that is left. A place squashed or sheared flat therefore counts as nothing.
  nothing = !hasExtent || larger < thinnest || std::abs(Cross(place.right, place.up)) < thinnest * larger;
  // Even without points the shape gets a box at its offset, so that the box has a place.
  if (points.empty()) {
    Vector2 center = place.Point(offset);
    box = {center, center};
    return;
  }
  box = BoxAround(points).Grown(radius);
}

void Shape::SetBox(const Matrix2D& place, Vector2 offset, Vector2 size, float edgeRadius) {
  Begin(Outline::closed);
  Vector2 half{std::abs(size.x) / 2, std::abs(size.y) / 2};
  bool mirrored = Cross(place.right, place.up) < 0;
  if (mirrored) half.x = -half.x;  // keeps the corners counter-clockwise
  for (Vector2 corner : {-half, Vector2{half.x, -half.y}, half, Vector2{-half.x, half.y}}) {
    points.push_back(place.Point(offset + corner));
  }
  Finish(place, offset, edgeRadius, size.x != 0 && size.y != 0);
}

void Shape::SetCircle(const Matrix2D& place, Vector2 offset, float newRadius) {
  Begin(Outline::open);
  points.push_back(place.Point(offset));
  Finish(place, offset, newRadius, newRadius != 0);
}

void Shape::SetCapsule(const Matrix2D& place, Vector2 offset, Vector2 size, bool horizontal) {
  Begin(Outline::open);
  Vector2 along = horizontal ? place.right : place.up, across = horizontal ? place.up : place.right;
  float length = std::abs(horizontal ? size.x : size.y) * along.Length();
  float width = std::abs(horizontal ? size.y : size.x) * across.Length();
  Vector2 center = place.Point(offset), end = along.Normalized() * ((length - width) / 2);
  // The round ends take half the width each. Two wide and six long gives points 2 from the center
  // and a radius of 1; if it is no longer than wide, one point is left and it is a disc.
  points.push_back(length > width ? center - end : center);
  if (length > width) points.push_back(center + end);
  Finish(place, offset, 0, size.x != 0 && size.y != 0);
  // Set after Finish, which would overwrite it. It follows the scale across the capsule, not the
  // larger one, and the box was made without it.
  radius = width / 2;
  box = box.Grown(radius);
}

void Shape::SetEdge(const Matrix2D& place, Vector2 offset, std::span<const Vector2> line, float edgeRadius) {
  Begin(Outline::edge);
  for (Vector2 p : line) {
    Vector2 point = place.Point(offset + p);
    // Points that fall together would give lines without length.
    if (points.empty() || point != points.back()) points.push_back(point);
  }
  convex = points.size() < 3;
  Finish(place, offset, edgeRadius, points.size() > 1);
}

void Shape::SetPolygon(const Matrix2D& place, Vector2 offset, std::span<const std::vector<Vector2>> paths) {
  Begin(Outline::closed);
  bool hasArea = false;
  for (auto& path : paths) {
    size_t start = points.size();
    for (Vector2 p : path) {
      Vector2 point = place.Point(offset + p);
      if (points.size() == start || point != points.back()) points.push_back(point);
    }
    while (points.size() > start + 1 && points.back() == points[start]) points.pop_back();
    if (points.size() == start) continue;
    Vector2 first = points[start], farthest = first;
    for (size_t i = start; i < points.size(); i++) {
      if (Distance(points[i], first) > Distance(farthest, first)) farthest = points[i];
    }
    // Measures how far the points stray from the line through the first one and the one farthest
    // from it. If none does, the path is flat and has no area.
    Vector2 side = TurnedLeft(farthest - first).Normalized();
    for (size_t i = start; i < points.size(); i++) {
      hasArea = hasArea || std::abs(Dot(points[i] - first, side)) > thinnest;
    }
    // The start of a later path is the end of the one before, and the last end is the number of
    // points. Paths of 4 and 3 points store just 4.
    if (start > 0) pathEnds.push_back(static_cast<int>(start));
  }
  Finish(place, offset, 0, hasArea);

  // Convex: it turns one way only, and once around.
  convex = !nothing && pathEnds.empty();
  if (!convex) return;
  float turned = 0;
  bool left = false, right = false;
  for (size_t i = 0, n = points.size(); i < n; i++) {
    Vector2 in = points[(i + 1) % n] - points[i], out = points[(i + 2) % n] - points[(i + 1) % n];
    float turn = Cross(in, out);
    left = left || turn > 0;
    right = right || turn < 0;
    // Adds up the turns. A simple convex outline makes one full turn, 2 pi, while a five-pointed
    // star drawn in one line turns the same way at each corner but makes two, 4 pi, and is refused
    // below.
    turned += std::atan2(turn, Dot(in, out));
  }
  convex = left != right && std::abs(turned) < 3 * pi;
  // Obstacle and MakeHull work with counter-clockwise points, so a clockwise convex outline is
  // turned round.
  if (convex && right) std::reverse(points.begin(), points.end());
}

template <class Visit>
void Shape::EachPath(Visit visit) const {
  size_t start = 0;
  for (size_t i = 0; i <= pathEnds.size(); i++) {
    size_t end = i < pathEnds.size() ? static_cast<size_t>(pathEnds[i]) : points.size();
    visit(std::span(points).subspan(start, end - start));
    start = end;
  }
}

// Calls visit(a, b) for every line of the outline until it answers true. A circle is a line without length.
template <class Visit>
bool Shape::AnyLine(Visit visit) const {
  if (pathEnds.empty()) {
    size_t count = points.size();
    if (count == 1) return visit(points[0], points[0]);
    for (size_t i = 1; i < count; i++) {
      if (visit(points[i - 1], points[i])) return true;
    }
    // Closed outlines get the line from the last point back to the first; edges and capsules end
    // where they end.
    return outline == Outline::closed && visit(points[count - 1], points[0]);
  }
  bool found = false;
  EachPath([&](std::span<const Vector2> path) {
    for (size_t i = 0; i < path.size() && !found; i++) found = visit(path[i], path[i + 1 < path.size() ? i + 1 : 0]);
  });
  return found;
}

bool Shape::Surrounds(Vector2 p) const {
  if (outline != Outline::closed) return false;
  bool inside = false;
  AnyLine([&](Vector2 a, Vector2 b) {
    // Counts the lines to the right of p: an odd number means inside, so a hole counts as outside.
    // Comparing both ends with the same > makes a shared corner count once and leaves out level
    // lines, which would divide by zero.
    if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + (p.y - a.y) * (b.x - a.x) / (b.y - a.y)) inside = !inside;
    return false;
  });
  return inside;
}

bool Shape::SurroundsPartOf(const Shape& other) const {
  if (outline != Outline::closed) return false;
  bool found = false;
  // One point of a path is enough: if no lines cross, the whole path is on the same side. Crossing
  // lines are for the callers to find.
  other.EachPath([&](std::span<const Vector2> path) { found = found || Surrounds(path[0]); });
  return found;
}

bool Shape::Contains(Vector2 point) const {
  ShapeHit hit;
  // An edge has no inside, though the cast would accept a point lying on its line.
  return outline != Outline::edge && Cast(ConvexPiece::Disc(0), point, {}, 0, hit);
}

bool Shape::Cast(const ConvexPiece& probe, Vector2 from, Vector2 direction, float distance, ShapeHit& hit) const {
  if (nothing) return false;
  bool still = distance <= 0 || direction == Vector2{}, met = false;
  float reach = radius + probe.radius, nearest = distance;
  Vector2 normal, lineA, lineB;
  std::vector<Vector2> sum;
  // Answers true when the probe starts on this line, which ends the search. Otherwise it shortens
  // nearest if the line is met sooner, and remembers which line that was.
  auto startsOn = [&](Vector2 a, Vector2 b) {
    // Moves the line so that the probe's first point starts at (0, 0): a line at x = 10 and a
    // start at x = 3 leave it at x = 7.
    Vector2 line[2] = {a - from - probe.points[0], b - from - probe.points[0]};
    Obstacle obstacle{{line, a == b ? 1u : 2u}, reach};
    if (probe.count > 1) {
      sum.clear();
      for (int i = 0; i < probe.count; i++) {
        // Both ends minus each corner of the probe: the hull of these is where the start must not
        // be if probe and line are to stay apart.
        sum.push_back(a - from - probe.points[i]);
        sum.push_back(b - from - probe.points[i]);
      }
      // The box is cheaper than the hull, and as nearest shrinks it rules out more lines.
      if (!BoxAround(sum).Grown(reach + touchSlop).IsMetFrom({}, direction, nearest)) return false;
      MakeHull(sum);
      obstacle.points = sum;
    }
    if (obstacle.HoldsStart()) return true;
    if (!still && obstacle.Meet(direction, nearest, normal)) {
      met = true;
      lineA = a;
      lineB = b;
    }
    return false;
  };
  // Surrounds finds a probe deep inside, where no line is near. Its first point is enough, because
  // a probe partly outside lies across a line and the second test finds that.
  bool inside = Surrounds(from + probe.points[0]) || AnyLine(startsOn);
  if (inside) {
    hit = {from, -direction, 0, true};
    return true;
  }
  if (!met) return false;

  // Where the two sides that meet lie on each other: the middle.
  Vector2 line[2] = {lineA, lineB}, corners[8], center = from + direction * nearest;
  for (int i = 0; i < probe.count; i++) corners[i] = center + probe.points[i];
  FacingSide own(line, normal), other({corners, static_cast<size_t>(probe.count)}, -normal);
  // The probe faces the other way, so its ends change sign and order. A side from 0 to 4 against a
  // probe from -6 to -2, which becomes 2 to 6, share 2 to 4, with the middle at 3.
  float place = (std::max(own.from, -other.to) + std::min(own.to, -other.from)) / 2;
  // A disc touches straight below its center.
  if (probe.count == 1) place = Cross(normal, corners[0]);
  hit = {normal * (own.height + radius) + TurnedLeft(normal) * place, normal, nearest, false};
  return true;
}

// Cuts closed paths into flat slices between the heights of all corners and crossings, and joins slices that lie on
// each other as long as they stay convex. Takes holes and outlines that cross themselves as they come.
void Shape::Split(std::vector<std::vector<Vector2>>& pieces, size_t mostPoints) const {
  struct Line {
    Vector2 low, high;
    float At(float y) const { return Lerp(low.x, high.x, Clamp01((y - low.y) / (high.y - low.y))); }
    float Slope() const { return (high.x - low.x) / (high.y - low.y); }
  };
  std::vector<Line> lines;
  std::vector<float> heights;
  AnyLine([&](Vector2 a, Vector2 b) {
    heights.push_back(a.y);
    if (a.y != b.y) lines.push_back(a.y < b.y ? Line{a, b} : Line{b, a});
    return false;
  });
  // Crossings add heights as well; without them two sides could change places within a slice.
  for (size_t i = 0; i < lines.size(); i++) {
    for (size_t j = 0; j < i; j++) {
      Vector2 a = lines[i].high - lines[i].low, b = lines[j].high - lines[j].low, between = lines[j].low - lines[i].low;
      float turn = Cross(a, b);
      if (turn == 0) continue;
      float onA = Cross(between, b) / turn, onB = Cross(between, a) / turn;
      if (onA > 0 && onA < 1 && onB > 0 && onB < 1) heights.push_back(lines[i].low.y + a.y * onA);
    }
  }
  std::sort(heights.begin(), heights.end());

  // A piece that may still grow upwards, with its two sides from below.
  struct Growing {
    std::vector<Vector2> left, right;
    float leftSlope, rightSlope;

    size_t Count() const {
      // A tip belongs to both sides but is one point: a triangle has two points on each side and
      // counts three.
      size_t shared = (left.front() == right.front()) + (left.back() == right.back());
      return left.size() + right.size() - shared;
    }
  };
  std::vector<Growing> growing, next;
  auto finish = [&](const Growing& piece) {
    // Up the right side and down the left, which is counter-clockwise. Tips appear twice that way
    // and are reduced to one.
    std::vector<Vector2> around = piece.right;
    around.insert(around.end(), piece.left.rbegin(), piece.left.rend());
    around.erase(std::unique(around.begin(), around.end()), around.end());
    while (around.size() > 1 && around.back() == around.front()) around.pop_back();
    if (around.size() > 2) pieces.push_back(std::move(around));
  };
  auto extend = [](std::vector<Vector2>& side, float& slope, const Line& line, float y) {
    // When the side goes straight on, its last point is replaced, so that a long side cut by many
    // slices keeps only its ends.
    if (std::abs(line.Slope() - slope) <= 1e-4f * (1 + std::abs(slope)) && side.size() > 1) side.pop_back();
    slope = line.Slope();
    side.push_back({line.At(y), y});
  };
  std::vector<const Line*> across;
  float low = heights.empty() ? 0 : heights[0];
  for (float high : heights) {
    // Skips slices without height. low stays where it is, so the next slice begins there and no
    // gap is left.
    if (high - low < 1e-5f) continue;
    // No line begins, ends or crosses another at this height, so the order from left to right
    // holds for the whole slice.
    float middle = (low + high) / 2;
    across.clear();
    for (const Line& line : lines) {
      if (line.low.y < middle && line.high.y > middle) across.push_back(&line);
    }
    std::sort(across.begin(), across.end(), [&](auto a, auto b) { return a->At(middle) < b->At(middle); });
    next.clear();
    // Inside lies between the first and second line, the third and fourth, and so on. A hole gives
    // lines at 0, 1, 3 and 4 and so two pieces, 0 to 1 and 3 to 4.
    for (size_t i = 0; i + 1 < across.size(); i += 2) {
      const Line &left = *across[i], &right = *across[i + 1];
      bool joined = false;
      for (Growing& below : growing) {
        float slack = 1e-4f, bend = 1e-4f;
        // A slice continues a piece if it starts where that ended and keeps it convex: going up,
        // the left side may bend only to the right and the right side only to the left. An empty
        // left side marks a piece that has been continued already.
        if (below.left.empty() || std::abs(below.left.back().x - left.At(low)) > slack ||
            std::abs(below.right.back().x - right.At(low)) > slack || left.Slope() < below.leftSlope - bend ||
            right.Slope() > below.rightSlope + bend) {
          continue;
        }
        // Works on a copy, so that a piece that would get too many points stays as it was and is
        // finished below.
        Growing taller = below;
        extend(taller.left, taller.leftSlope, left, high);
        extend(taller.right, taller.rightSlope, right, high);
        if (taller.Count() > mostPoints) continue;
        next.push_back(std::move(taller));
        below.left.clear();
        joined = true;
        break;
      }
      if (!joined) {
        next.push_back({{{left.At(low), low}, {left.At(high), high}},
                        {{right.At(low), low}, {right.At(high), high}},
                        left.Slope(),
                        right.Slope()});
      }
    }
    for (const Growing& piece : growing) {
      // What no slice has continued is complete.
      if (!piece.left.empty()) finish(piece);
    }
    growing.swap(next);
    low = high;
  }
  for (const Growing& piece : growing) finish(piece);
}

std::vector<ConvexPiece> Shape::Pieces() const {
  std::vector<ConvexPiece> pieces;
  if (nothing) return pieces;
  std::vector<std::vector<Vector2>> parts;
  if (outline != Outline::closed) {
    AnyLine([&](Vector2 a, Vector2 b) {
      parts.push_back({a, b});
      return false;
    });
  } else if (convex && points.size() <= 8) {
    parts.push_back(points);
  } else {
    // Eight points is also what Cast has room for when the piece is used as a probe.
    Split(parts, 8);
  }
  for (auto& part : parts) {
    std::vector<Vector2> kept;
    for (Vector2 p : part) {
      bool isApart = true;
      // Keeps the first of points that a solver would weld together. The two equal ends of a
      // circle's line become one point here.
      for (Vector2 other : kept) isApart = isApart && Distance(p, other) > solverSpacing;
      if (isApart) kept.push_back(p);
    }
    MakeHull(kept);
    float length = 0, area = 0;
    Vector2 ends[2] = {kept[0], kept[0]};
    for (size_t i = 0; i < kept.size(); i++) {
      area += Cross(kept[i] - kept[0], kept[(i + 1) % kept.size()] - kept[0]) / 2;
      for (size_t j = 0; j < i; j++) {
        if (Distance(kept[i], kept[j]) <= length) continue;
        length = Distance(kept[i], kept[j]);
        ends[0] = kept[i];
        ends[1] = kept[j];
      }
    }
    // The limit is the area of a triangle as long as the part and solverSpacing high: 0.005 for a
    // length of 2. Anything flatter is replaced by the line between its two farthest points.
    if (area < length * solverSpacing / 2 && kept.size() > 2) {
      if (parts.size() > 1) continue;  // a sliver between others
      kept.assign(ends, ends + 2);
    }
    // A single point needs a radius that a solver can work with.
    if (kept.size() == 1 && radius < solverSpacing) continue;
    ConvexPiece piece{{}, static_cast<int>(kept.size()), radius};
    std::copy(kept.begin(), kept.end(), piece.points);
    pieces.push_back(piece);
  }
  return pieces;
}

bool Touches(const Shape& a, const Shape& b) {
  if (a.nothing || b.nothing || !a.box.Overlaps(b.box)) return false;
  float reach = a.radius + b.radius + touchSlop;
  FlatBox around = b.box.Grown(a.radius + touchSlop);
  // A shape wholly within the other has no lines near it, so this is asked as well. The box tests
  // before NearLines spare most pairs of lines the exact comparison.
  return a.SurroundsPartOf(b) || b.SurroundsPartOf(a) || a.AnyLine([&](Vector2 a0, Vector2 a1) {
    FlatBox lineBox = FlatBox{a0, a0}.With({a1, a1});
    return lineBox.Overlaps(around) && b.AnyLine([&](Vector2 b0, Vector2 b1) {
      return lineBox.Overlaps(FlatBox{b0, b0}.With({b1, b1}).Grown(reach)) &&
             NearLines(a0, a1, b0, b1).square <= reach * reach;
    });
  });
}

// Gives NearLines, which is local to these functions, a name that the class can declare.
struct Shape::Nearest : NearLines {};

Shape::Nearest Shape::FindNearest(const Shape& a, Vector2 shift, const Shape& b) {
  Nearest nearest;
  a.AnyLine([&](Vector2 a0, Vector2 a1) {
    b.AnyLine([&](Vector2 b0, Vector2 b1) {
      // The shift moves A without a copy of its points, so Separate can look at it after a move.
      NearLines lines(a0 + shift, a1 + shift, b0, b1);
      if (lines.IsBetterThan(nearest)) static_cast<NearLines&>(nearest) = lines;
      return false;
    });
    return false;
  });
  return nearest;
}

// The shortest move of A that parts two shapes whose lines cross or that lie within each other.
Vector2 Shape::WayOut(const Shape& a, const Shape& b) {
  float reach = a.radius + b.radius;
  std::vector<Vector2> ways;
  for (const Shape* shape : {&a, &b}) {
    shape->AnyLine([&](Vector2 from, Vector2 to) {
      Vector2 side = TurnedLeft(to - from).Normalized();
      // Both directions square to a line are candidates. A circle's line has no direction and adds
      // none.
      if (side != Vector2{}) ways.insert(ways.end(), {side, -side});
      return false;
    });
  }
  if (ways.empty()) ways.push_back({0, 1});

  auto shortest = [](const std::vector<Vector2>& ways, auto lengthOf) {
    Vector2 best;
    float bestLength = std::numeric_limits<float>::infinity();
    for (Vector2 way : ways) {
      float length = lengthOf(way, bestLength);
      // A later way has to be clearly shorter, so rounding doesn't switch between ways that are
      // equally good.
      if (length >= bestLength - 1e-6f) continue;
      bestLength = length;
      best = way;
    }
    return best * bestLength;
  };
  if (a.convex && b.convex) {
    // For convex shapes the shortest way out is square to one of the sides. If B ends at 3 along
    // it, A begins at 1 and the radii add up to 0.5, A has to move 2.5.
    return shortest(ways, [&](Vector2 way, float) {
      float endOfB = -std::numeric_limits<float>::infinity(), startOfA = -endOfB;
      for (Vector2 p : b.points) endOfB = std::max(endOfB, Dot(p, way));
      for (Vector2 p : a.points) startOfA = std::min(startOfA, Dot(p, way));
      return endOfB - startOfA + reach;
    });
  }

  // Each pair of convex parts blocks A's way from one length to another. Try the ways square to a side and those all
  // around, then search on beside the best: in a notch the shortest way leads to a corner.
  struct Block {
    std::vector<Vector2> points;
    FlatBox box;
  };
  std::vector<std::vector<Vector2>> partsOfA, partsOfB;
  std::vector<Block> blocks;
  for (auto [shape, parts] : {std::pair{&a, &partsOfA}, {&b, &partsOfB}}) {
    if (shape->convex) {
      parts->push_back(shape->points);
    } else if (shape->outline == Outline::closed) {
      shape->Split(*parts, 1000);
    } else {
      shape->AnyLine([&](Vector2 from, Vector2 to) {
        parts->push_back({from, to});
        return false;
      });
    }
  }
  for (auto& partOfA : partsOfA) {
    for (auto& partOfB : partsOfB) {
      Block& block = blocks.emplace_back();
      for (Vector2 p : partOfA) {
        // The differences are the moves that bring a point of A onto one of B; their hull holds
        // every move at which the two parts overlap.
        for (Vector2 q : partOfB) block.points.push_back(q - p);
      }
      MakeHull(block.points);
      block.box = BoxAround(block.points).Grown(reach);
    }
  }
  std::vector<std::pair<float, float>> blocked;
  auto lengthOf = [&](Vector2 way, float most) {
    constexpr float far = 1e9f;
    blocked.clear();
    for (const Block& block : blocks) {
      // A block farther away than the best length so far can't matter to a shorter way.
      if (!block.box.Overlaps({{-most, -most}, {most, most}})) continue;
      Obstacle obstacle{block.points, reach};
      float from = far, back = far;
      Vector2 normal;
      // Meeting the block from far behind gives where it begins, and meeting it from the other end
      // gives where it stops, with its sign turned. A block from 2 to 5 gives 2 and -5.
      if (!obstacle.Meet(way, from, normal, -far) || !obstacle.Meet(-way, back, normal, -far)) continue;
      blocked.push_back({from, -back});
    }
    std::sort(blocked.begin(), blocked.end());
    float length = 0;
    // Goes on from block to block until there is a gap. Blocks from -1 to 2, 1.5 to 3 and 5 to 6
    // give 3: A fits in before the last one.
    for (auto [from, to] : blocked) {
      if (from <= length + 1e-3f) length = std::max(length, to);
    }
    return length;
  };
  if (ways.size() > 32) ways.clear();  // the search below comes as near
  constexpr int around = 48;
  for (int i = 0; i < around; i++) {
    float angle = 2 * pi * static_cast<float>(i) / around;
    ways.push_back({std::cos(angle), std::sin(angle)});
  }
  Vector2 best = shortest(ways, lengthOf);
  // Starts with the angle between two of the ways tried above and narrows it, turning to whichever
  // neighbour is shorter.
  for (float step = 2 * pi / around; step > 1e-4f; step *= 0.6f) {
    Vector2 way = best.Normalized(), side = TurnedLeft(way) * step;
    Vector2 beside = shortest({(way + side).Normalized(), (way - side).Normalized()}, lengthOf);
    if (beside.SquareLength() < best.SquareLength()) best = beside;
  }
  return best;
}

Separation Separate(const Shape& a, const Shape& b) {
  Separation result;
  if (a.nothing || b.nothing) return result;
  result.isValid = true;
  float reach = a.radius + b.radius;
  Shape::Nearest nearest = Shape::FindNearest(a, {}, b);
  float gap = std::sqrt(nearest.square);
  bool within = gap < 1e-4f || a.SurroundsPartOf(b) || b.SurroundsPartOf(a);
  // The nearest points are enough when the shapes are apart, or when both are convex and just
  // their round rims overlap. A hollow shape may block the straight way elsewhere, so its overlaps
  // go through WayOut.
  if (!within && (gap >= reach || (a.convex && b.convex))) {
    Vector2 away = (nearest.a - nearest.b) / gap;
    // Discs of radius 1 and 2 with their centers 2.5 apart give 2.5 - 3 = -0.5.
    result.distance = gap - reach;
    result.pointA = nearest.a - away * a.radius;
    result.pointB = nearest.b + away * b.radius;
    // Points from B to A while they are apart, and the other way once they overlap.
    result.normal = result.distance < 0 ? -away : away;
  } else {
    Vector2 move = Shape::WayOut(a, b);
    float length = move.Length();
    Vector2 away = length > 0 ? move / length : Vector2{0, 1};
    // Looks at A after the move and a little beyond, because the direction between the nearest
    // points can't be read without a gap.
    nearest = Shape::FindNearest(a, move + away * 1e-3f, b);
    Vector2 facing = (nearest.a - nearest.b).Normalized();  // not the way, if A comes to lie between two sides
    result.distance = -length;
    result.pointB = nearest.b + (facing == Vector2{} ? away : facing) * b.radius;
    // Takes the move back, which gives the place on A as it stands now.
    result.pointA = result.pointB - move;
    result.normal = -away;
  }
  result.isOverlapped = result.distance < 0;
  return result;
}

}
