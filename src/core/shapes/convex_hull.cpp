/*
 * Wraps the points by turning around them: from the lowest one it takes whichever remaining point
 * has the smallest direction not below the last, until the way back to the start comes first.
 */
#include "core/shapes/convex_hull.h"

#include <tuple>

namespace Tillory {

float ConvexHull::AngleValue(float x1, float y1, float x2, float y2) {
  float x = x2 - x1, y = y2 - y1, length = std::abs(x) + std::abs(y);
  // For equal points 40 * 90 = 3600, beyond any real direction, so a duplicate of the last point
  // is never chosen as next.
  float value = length == 0 ? 40 : y / length;
  if (x < 0) {
    // From the origin, (1, 1) gives 45, (-1, 1) gives (2 - 0.5) * 90 = 135 and (1, -1) gives (4 -
    // 0.5) * 90 = 315.
    value = 2 - value;
  } else if (y < 0) {
    value += 4;
  }
  return value * 90;
}

std::vector<Vector2> ConvexHull::MakeConvexHull(std::vector<Vector2> points) {
  std::vector<Vector2> hull;
  auto take = [&](auto point) {
    hull.push_back(*point);
    points.erase(point);
  };
  auto isLower = [](Vector2 a, Vector2 b) { return std::tie(a.y, a.x) < std::tie(b.y, b.x); };
  if (!points.empty()) take(std::min_element(points.begin(), points.end(), isLower));
  for (float angle = 0; !points.empty();) {
    Vector2 last = hull.back();
    auto next = points.begin();
    float nextAngle = 3600;
    for (auto point = points.begin(); point != points.end(); ++point) {
      float value = AngleValue(last.x, last.y, point->x, point->y);
      if (value >= angle && value < nextAngle) {
        next = point;
        nextAngle = value;
      }
    }
    float home = AngleValue(last.x, last.y, hull[0].x, hull[0].y);
    if (angle <= home && home <= nextAngle) break;
    take(next);
    angle = nextAngle;
  }
  return hull;
}

}
