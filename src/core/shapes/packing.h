#pragma once
#include <cstdint>
#include <vector>

#include "engine/math.h"

namespace Tillory {

// Finds places for pictures on a sheet. Each takes a corner of a free rectangle, and what is left of that is cut in
// two.
class GuillotinePacking {
 public:
  enum class FreeRectChoiceHeuristic : uint8_t {
    RectBestAreaFit,
    RectBestShortSideFit,
    RectBestLongSideFit,
    RectWorstAreaFit,
    RectWorstShortSideFit,
    RectWorstLongSideFit
  };
  enum class GuillotineSplitHeuristic {
    SplitShorterLeftoverAxis,
    SplitLongerLeftoverAxis,
    SplitMinimizeArea,
    SplitMaximizeArea,
    SplitShorterAxis,
    SplitLongerAxis
  };

  std::vector<Rect> usedRectangles;  // in the order in which they came
  std::vector<Rect> freeRectangles;  // apart from one another

  GuillotinePacking(int width, int height) { Init(width, height); }
  void Init(int width, int height);
  // All zero when it fits nowhere. Nothing is ever turned.
  Rect Insert(int width, int height, bool merge, FreeRectChoiceHeuristic rectChoice,
              GuillotineSplitHeuristic splitMethod);
  // Joins free rectangles that share a whole side.
  void MergeFreeList();

 private:
  // Lower is better.
  static int ScoreByHeuristic(int width, int height, const Rect& freeRect, FreeRectChoiceHeuristic rectChoice);
  void SplitFreeRectByHeuristic(const Rect& freeRect, const Rect& placedRect, GuillotineSplitHeuristic method);
};

}
