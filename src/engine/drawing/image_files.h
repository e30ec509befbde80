#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"

// PNG and JPG files from and to pixels: straight colours, lowest row first.
namespace Tillory {

std::string EncodePng(int width, int height, const std::vector<Color32>& pixels);
std::string EncodeJpg(int width, int height, const std::vector<Color32>& pixels, int quality);

struct DecodedImage {
  int width = 0, height = 0;
  std::vector<Color32> pixels;  // none when the file can't be read
};
// One that is wider or higher than that isn't read: a small file can stand for very many pixels.
DecodedImage DecodeImage(std::string_view file, unsigned largestSide = 8192);

}
