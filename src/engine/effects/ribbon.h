#pragma once
#include <vector>

#include "engine/math.h"

namespace Tillory {

class Paint;
class Painter;

// A band along a row of points: a line, a hose, a trail. Its edges are smooth.
struct Ribbon {
  struct Point {
    Vector2 place;
    float width = 1;
    Color32 color;    // as the painter wants it
    float along = 0;  // on the texture, which begins anew at each whole number
  };
  std::vector<Point> points;
  bool isClosed = false;
  int corners = 0, caps = 0;  // how round its turns and its ends are

  void Draw(Painter& painter, const Paint& paint) const;

 private:
  // Across the band.
  struct Rib {
    Vector2 place, side;
    Color32 color;
    float along;
  };
  std::vector<Rib> FindRibs(float pixel) const;
};

}
