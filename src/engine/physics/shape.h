#pragma once
#include <span>
#include <vector>

#include "engine/math.h"

namespace Tillory {

// An upright box by its corners.
struct FlatBox {
  Vector2 min, max;

  bool operator==(const FlatBox&) const = default;
  bool Overlaps(const FlatBox& o) const {
    return min.x <= o.max.x && o.min.x <= max.x && min.y <= o.max.y && o.min.y <= max.y;
  }
  bool Contains(const FlatBox& o) const {
    return min.x <= o.min.x && min.y <= o.min.y && o.max.x <= max.x && o.max.y <= max.y;
  }
  FlatBox Grown(float by) const { return {{min.x - by, min.y - by}, {max.x + by, max.y + by}}; }
  FlatBox With(const FlatBox& o) const {
    return {{std::min(min.x, o.min.x), std::min(min.y, o.min.y)}, {std::max(max.x, o.max.x), std::max(max.y, o.max.y)}};
  }
  Vector2 Center() const { return (min + max) / 2; }
  Vector2 Size() const { return max - min; }

  // Whether a point that moves on comes through it. The distance may be infinite.
  bool IsMetFrom(Vector2 start, Vector2 direction, float distance) const {
    float from = 0, to = distance;
    return Clip(min.x - start.x, max.x - start.x, direction.x, from, to) &&
           Clip(min.y - start.y, max.y - start.y, direction.y, from, to);
  }

 private:
  static bool Clip(float low, float high, float speed, float& from, float& to) {
    if (std::abs(speed) < 1e-9f) return low <= 0 && high >= 0;
    float a = low / speed, b = high / speed;
    from = std::max(from, std::min(a, b));
    to = std::min(to, std::max(a, b));
    return from <= to;
  }
};

// One to eight points, counter-clockwise and convex, with a radius around them: a disc, a rod with round ends or a
// polygon with round corners.
struct ConvexPiece {
  Vector2 points[8];
  int count = 0;
  float radius = 0;

  static ConvexPiece Disc(float radius) { return {{}, 1, radius}; }
  static ConvexPiece Box(Vector2 size, float degrees);
};

// Where a shape was met. Distance 0 and `inside` when it was there from the start.
struct ShapeHit {
  Vector2 point;
  Vector2 normal;  // away from the surface; against the direction when inside
  float distance = 0;
  bool inside = false;
};

// Apart: the nearest points of A and B and the gap between them. Overlapping: a negative distance, the length of the
// shortest move that parts them, and the two points that this move brings together. The normal points from B's point
// to A's in both cases; all is zero when one of the shapes is nothing.
struct Separation {
  float distance = 0;
  Vector2 pointA, pointB, normal;
  bool isOverlapped = false;
  bool isValid = false;
};

// The place that a collider takes up: the outline of its settings under a matrix, which may mirror, stretch or shear.
// Lengths that are radii take the larger factor of the matrix. A shape without extent (scale 0, size 0, a polygon
// without area) keeps its bounds but touches nothing.
//
// Set it again as often as you like, its memory is kept. For a solver give the matrix from the collider's object to
// the body's frame and take Pieces().
class Shape {
 public:
  void SetBox(const Matrix2D& place, Vector2 offset, Vector2 size, float edgeRadius);
  void SetCircle(const Matrix2D& place, Vector2 offset, float radius);
  void SetCapsule(const Matrix2D& place, Vector2 offset, Vector2 size, bool horizontal);
  // An open line, solid from both sides.
  void SetEdge(const Matrix2D& place, Vector2 offset, std::span<const Vector2> points, float edgeRadius);
  // Closed paths in any order of points; a path within another cuts a hole.
  void SetPolygon(const Matrix2D& place, Vector2 offset, std::span<const std::vector<Vector2>> paths);

  bool IsNothing() const { return nothing; }
  const FlatBox& Box() const { return box; }  // exact, radius included

  // Inside or on the outline; never for an edge.
  bool Contains(Vector2 point) const;

  // The first touch of a probe that starts at a place (its points count from there) and moves along a direction of
  // length 1. Distance 0 tests the place itself; an infinite one is allowed. A ray is a disc of radius 0.
  bool Cast(const ConvexPiece& probe, Vector2 from, Vector2 direction, float distance, ShapeHit& hit) const;

  // The convex pieces for a solver, none for nothing: a disc for a circle, a rod for a capsule and for each line of an
  // edge, polygons for the rest (a rod if it is as thin as a line). Points of a piece are at least 0.005 apart and
  // three or more of them are never in one line.
  std::vector<ConvexPiece> Pieces() const;

  friend bool Touches(const Shape& a, const Shape& b);
  friend Separation Separate(const Shape& a, const Shape& b);

 private:
  // Open and edge: lines. Closed: the inside counts too.
  enum class Outline { open, edge, closed };
  struct Nearest;

  void Begin(Outline newOutline);
  void Finish(const Matrix2D& place, Vector2 offset, float localRadius, bool hasExtent);
  template <class Visit>
  void EachPath(Visit visit) const;
  template <class Visit>
  bool AnyLine(Visit visit) const;
  bool Surrounds(Vector2 point) const;
  bool SurroundsPartOf(const Shape& other) const;
  void Split(std::vector<std::vector<Vector2>>& pieces, size_t mostPoints) const;
  static Nearest FindNearest(const Shape& a, Vector2 shift, const Shape& b);
  static Vector2 WayOut(const Shape& a, const Shape& b);

  std::vector<Vector2> points;
  std::vector<int> pathEnds;  // of all paths but the last
  FlatBox box;
  float radius = 0;
  Outline outline = Outline::open;
  bool convex = false;  // one path, counter-clockwise
  bool nothing = true;
};

// Whether two shapes have a point in common.
bool Touches(const Shape& a, const Shape& b);
Separation Separate(const Shape& a, const Shape& b);

}
