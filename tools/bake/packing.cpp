#include "tools/bake/packing.h"

#include <algorithm>
#include <climits>
#include <numeric>

namespace Tillory {

namespace {

// Boxes lie on those below them; only the upper edge of the heap is kept, as steps from left to right.
struct PackingPage {
  struct Step {
    int x, y, width;
  };
  int width, limit;
  std::vector<Step> steps{{0, 0, width}};
  int height = 0, used = 0;

  // The lowest place for the box, the leftmost of several; false if there is none.
  bool Place(PackedBox& box) {
    int bestY = INT_MAX;
    size_t bestStep = 0;
    for (size_t i = 0; i < steps.size() && steps[i].x + box.width <= width; ++i) {
      int y = 0, right = steps[i].x + box.width;
      for (size_t j = i; j < steps.size() && steps[j].x < right; ++j) y = std::max(y, steps[j].y);
      if (y + box.height <= limit && y < bestY) bestY = y, bestStep = i;
    }
    if (bestY == INT_MAX) return false;

    box.x = steps[bestStep].x, box.y = bestY;
    int right = box.x + box.width;
    height = std::max(height, box.y + box.height);
    used = std::max(used, right);
    auto first = steps.begin() + bestStep, last = first;
    while (last != steps.end() && last->x + last->width <= right) ++last;
    if (last != steps.end() && last->x < right) {
      last->width -= right - last->x;
      last->x = right;
    }
    steps.insert(steps.erase(first, last), {box.x, bestY + box.height, box.width});
    return true;
  }
};

}

std::vector<PackedSize> Pack(std::vector<PackedBox>& boxes, int largest) {
  std::vector<size_t> order(boxes.size());
  std::iota(order.begin(), order.end(), 0);
  std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
    return std::pair(boxes[a].height, boxes[a].width) > std::pair(boxes[b].height, boxes[b].width);
  });

  std::vector<PackingPage> pages;
  // The smallest page that takes all; when not even the largest does, the first that is left open gets the next box.
  for (int side = 64;; side = std::min(side + side / 4, largest)) {
    pages.clear();
    bool areAllPlaced = std::all_of(order.begin(), order.end(), [&](size_t i) {
      auto takes = [&](PackingPage& page) { return page.Place(boxes[i]); };
      auto page = std::find_if(pages.begin(), pages.end(), takes);
      if (page == pages.end()) {
        if (!pages.empty() && side < largest) return false;
        page = pages.insert(pages.end(), PackingPage{side, side});
        if (!page->Place(boxes[i])) return false;
      }
      boxes[i].page = page - pages.begin();
      return true;
    });
    if (areAllPlaced || side == largest) break;
  }
  std::vector<PackedSize> sizes;
  for (auto& page : pages) sizes.push_back({page.used, page.height});
  return sizes;
}

}
