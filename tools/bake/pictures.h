#pragma once
#include <string>
#include <vector>

#include "engine/drawing/picture.h"
#include "tools/bake/cache.h"
#include "tools/bake/work.h"

namespace Tillory {

// A picture to bake. `picture` comes with its path, number, names and border; the rest is filled in.
struct PictureSource {
  std::string file;   // an SVG
  std::string group;  // pictures of one group share pages: those that one room shows
  BakedPicture picture;
  // Baked pixels for each of the picture's own, 100 of which are a unit. Where 90 screen pixels show a unit, a finer
  // picture looks no sharper, and one of half the size plainly softer.
  float scale = 1;
};

// Draws the pictures and writes them to the folder for the game to read. A group in which nothing has changed keeps its
// pages. Drawings wait in the cache for their page; without one they are drawn again. With any error the game keeps the
// pictures that it had.
std::vector<BakingError> BakePictures(const std::string& folder, std::vector<PictureSource> sources,
                                      const BakeCache& cache = {});

}
