#pragma once
#include <string>
#include <vector>

#include "engine/drawing/picture.h"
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

// Draws the pictures and writes them to the folder for the game to read. What has not changed since the last time is
// taken from there. With any error the folder stays as it was.
std::vector<BakingError> BakePictures(const std::string& folder, std::vector<PictureSource> sources);

}
