#pragma once
#include <string>

#include "engine/drawing/picture.h"

namespace Tillory {

// One SVG of ours as pixels, trimmed to what can be seen.
struct Drawing {
  BakedPage image;
  // In the picture's own pixels, 100 to the unit, whatever it was drawn at.
  Vector2 size;
  Vector2 pivot;  // from the lower left corner
  bool isCut = false;
};

struct DrawingFault {
  int line = 0;
  std::string text;
};

// Draws at `scale` times 100 pixels to the unit. Throws a DrawingFault for anything that our pictures do without:
// a misspelt attribute would otherwise just look a little odd, and a link could read any file.
//
// `overflow="hidden"` at the svg element cuts the picture at its viewBox, so that copies of it join without a seam.
Drawing Draw(const std::string& svg, float scale);

}
