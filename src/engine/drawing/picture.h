#pragma once
#include <string>
#include <vector>

#include "engine/math.h"

// Pictures as they are baked: written by the baker, read by the game. All pixels count from the lower left corner.
namespace Tillory {

// One drawing: a sprite, and the texture that holds nothing else.
struct BakedPicture {
  std::string path;         // in content/, without its ending
  int32_t number = 0;       // the asset's number, as references and saves hold it
  std::string name;         // of the sprite, as game code reads it
  std::string textureName;  // begins with "SpriteAt" when the picture never leaves its room

  Vector2 size;  // of the trimmed picture, in its own pixels
  Vector2 pivot;
  float pixelsPerUnit = 100;
  Vector4 border;  // left, bottom, right, top

  // Its place in a page, with at least two clear pixels around it. Smaller than `size` when it was baked at half size.
  int page = 0;
  int x = 0, y = 0, width = 0, height = 0;

  // In the picture's pixels. The triangles cover everything that is not clear and hug it; the outlines are closed
  // and may be concave.
  std::vector<Vector2> points;
  std::vector<uint16_t> triangles;
  std::vector<std::vector<Vector2>> outlines;
};

inline constexpr int largestPage = 2048;

// Pictures that are seen together share a page. Red, green, blue, alpha; colours multiplied by alpha; lowest row first.
struct BakedPage {
  int width = 0, height = 0;
  std::vector<Color32> pixels;
};

// The folder then holds one list of all pictures, and each page as a file of its own, which is read when it is needed.
void WritePictures(const std::string& folder, const std::vector<BakedPicture>& pictures);
void WritePage(const std::string& folder, int page, const BakedPage& pixels);

// Nothing, and one warning, when the file is missing or damaged.
std::vector<BakedPicture> ReadPictures(const std::string& folder);
BakedPage ReadPage(const std::string& folder, int page);
// The same of what such files hold. The name is for the warning.
std::vector<BakedPicture> UnpackPictures(std::string file, const std::string& name);
BakedPage UnpackPage(std::string file, const std::string& name);

}
