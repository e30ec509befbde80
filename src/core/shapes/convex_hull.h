#pragma once
#include <vector>

#include "engine/math.h"

namespace Tillory {

// The outline that a rubber band would take around some points.
struct ConvexHull {
  // Counter-clockwise from the lowest point, the leftmost of equal ones. Of several points in one direction the first
  // of the list is taken, so points may lie on its sides.
  static std::vector<Vector2> MakeConvexHull(std::vector<Vector2> points);
  // Grows with the direction from one point to another: 0 along x, 90 along y, up to 360; 3600 when they are one.
  static float AngleValue(float x1, float y1, float x2, float y2);
};

}
