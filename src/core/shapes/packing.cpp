/*
 * Packs rectangles into a sheet by keeping a list of free rectangles that never overlap. Insert
 * scores each free rectangle that is large enough, takes the best out of the list, puts the new
 * one in its corner and returns up to two leftover pieces to the list. Both lists change together,
 * so free space is only ever lost to a placed rectangle. Scores are compared as integers, lower
 * being better, while positions and sizes are stored as floats.
 */
#include "core/shapes/packing.h"

namespace Tillory {

// Forgets all that was placed, so the same packer can start on a new sheet. One free rectangle
// then covers everything.
void GuillotinePacking::Init(int width, int height) {
  usedRectangles.clear();
  freeRectangles = {{0, 0, static_cast<float>(width), static_cast<float>(height)}};
}

Rect GuillotinePacking::Insert(int width, int height, bool merge, FreeRectChoiceHeuristic rectChoice,
                               GuillotineSplitHeuristic splitMethod) {
  auto best = freeRectangles.end();
  int bestScore = INT32_MAX;
  for (auto at = freeRectangles.begin(); at != freeRectangles.end(); ++at) {
    if (width > at->width || height > at->height) continue;
    bool isExact = width == at->width && height == at->height;
    // A perfect fit gets the lowest possible score, whatever the heuristic, and ends the search,
    // since nothing can beat it.
    int score = isExact ? INT32_MIN : ScoreByHeuristic(width, height, *at, rectChoice);
    // On equal scores the earlier free rectangle stays, so the result depends on the order of the
    // list.
    if (score >= bestScore) continue;
    best = at;
    bestScore = score;
    if (isExact) break;
  }
  // A zero or negative size passes the fit test above, so it is turned away here, before either
  // list is changed.
  if (best == freeRectangles.end() || width <= 0 || height <= 0) return {};
  // The free rectangle is copied before the erase, which makes the iterator invalid.
  Rect around = *best, placed{around.x, around.y, static_cast<float>(width), static_cast<float>(height)};
  freeRectangles.erase(best);
  SplitFreeRectByHeuristic(around, placed, splitMethod);
  if (merge) MergeFreeList();
  usedRectangles.push_back(placed);
  return placed;
}

int GuillotinePacking::ScoreByHeuristic(int width, int height, const Rect& freeRect,
                                        FreeRectChoiceHeuristic rectChoice) {
  // The gaps left beside and above. For 30 x 40 in a free 100 x 60 they are 70 and 20: the short
  // side scores 20, the long side 70 and the area 6000 - 1200 = 4800. The worst-fit cases negate
  // these, so that the largest leftover wins.
  int besides = static_cast<int>(freeRect.width) - width, above = static_cast<int>(freeRect.height) - height;
  int area = static_cast<int>(freeRect.width * freeRect.height) - width * height;
  switch (rectChoice) {
    case FreeRectChoiceHeuristic::RectBestAreaFit:
      return area;
    case FreeRectChoiceHeuristic::RectBestShortSideFit:
      return std::min(besides, above);
    case FreeRectChoiceHeuristic::RectBestLongSideFit:
      return std::max(besides, above);
    case FreeRectChoiceHeuristic::RectWorstAreaFit:
      return -area;
    case FreeRectChoiceHeuristic::RectWorstShortSideFit:
      return -std::min(besides, above);
    case FreeRectChoiceHeuristic::RectWorstLongSideFit:
      return -std::max(besides, above);
  }
  return INT32_MAX;
}

void GuillotinePacking::SplitFreeRectByHeuristic(const Rect& freeRect, const Rect& placedRect,
                                                 GuillotineSplitHeuristic method) {
  // The leftover is an L shape, and the choice is which piece gets its corner. A horizontal cut
  // gives the upper piece the full width; otherwise the piece beside gets the full height. With 30
  // x 40 in 100 x 60, SplitShorterLeftoverAxis finds 70 <= 20 false, which leaves 30 x 20 above
  // and 70 x 60 beside.
  float besides = freeRect.width - placedRect.width, above = freeRect.height - placedRect.height;
  float areaAbove = placedRect.width * above, areaBesides = besides * placedRect.height;
  bool isHorizontal = true;
  switch (method) {
    case GuillotineSplitHeuristic::SplitShorterLeftoverAxis:
      isHorizontal = besides <= above;
      break;
    case GuillotineSplitHeuristic::SplitLongerLeftoverAxis:
      isHorizontal = besides > above;
      break;
    case GuillotineSplitHeuristic::SplitMinimizeArea:
      isHorizontal = areaAbove > areaBesides;
      break;
    case GuillotineSplitHeuristic::SplitMaximizeArea:
      isHorizontal = areaAbove <= areaBesides;
      break;
    case GuillotineSplitHeuristic::SplitShorterAxis:
      isHorizontal = freeRect.width <= freeRect.height;
      break;
    case GuillotineSplitHeuristic::SplitLongerAxis:
      isHorizontal = freeRect.width > freeRect.height;
      break;
  }
  Rect pieces[] = {
      {freeRect.x, freeRect.y + placedRect.height, isHorizontal ? freeRect.width : placedRect.width, above},
      {freeRect.x + placedRect.width, freeRect.y, besides, isHorizontal ? placedRect.height : freeRect.height}};
  for (const Rect& piece : pieces) {
    // An exact width or height leaves a piece without area, which must not enter the list.
    if (piece.width > 0 && piece.height > 0) freeRectangles.push_back(piece);
  }
}

// Grows the first by the second if they lie side by side.
static bool JoinFreeRects(Rect& a, const Rect& b) {
  // Exact comparison works because the edges come from whole numbers, as long as floats hold these
  // exactly. {0, 40, 30, 20} and {30, 40, 70, 20} take the second branch and become {0, 40, 100,
  // 20}.
  if (a.x == b.x && a.width == b.width && (a.y == b.y + b.height || b.y == a.y + a.height)) {
    a = {a.x, std::min(a.y, b.y), a.width, a.height + b.height};
  } else if (a.y == b.y && a.height == b.height && (a.x == b.x + b.width || b.x == a.x + a.width)) {
    a = {std::min(a.x, b.x), a.y, a.width + b.width, a.height};
  } else {
    return false;
  }
  return true;
}

void GuillotinePacking::MergeFreeList() {
  for (size_t i = 0; i < freeRectangles.size(); ++i) {
    for (size_t j = i + 1; j < freeRectangles.size();) {
      // After a join the next entry moves into place j, so j advances only when nothing was
      // erased.
      if (JoinFreeRects(freeRectangles[i], freeRectangles[j]))
        freeRectangles.erase(freeRectangles.begin() + static_cast<ptrdiff_t>(j));
      else
        ++j;
    }
  }
}

}
