#pragma once
#include <vector>

namespace Tillory {

struct PackedBox {
  int width = 0, height = 0;
  int page = 0, x = 0, y = 0;  // filled in
};

struct PackedSize {
  int width = 0, height = 0;
};

// Places the boxes on as few and as small pages as they need, each page at most `largest` wide and high. None may be
// larger than that. Returns the sizes of the pages.
std::vector<PackedSize> Pack(std::vector<PackedBox>& boxes, int largest);

}
