#pragma once
#include <vector>

#include "engine/math.h"

namespace Tillory {

class Texture;

struct KMeansPredominantColor {
  // The colours that a picture mostly consists of, the rarest first. White when it has fewer pixels that can be seen.
  static std::vector<Color> Compute(const Texture& texture, int numClusters);
};

}
