#include "tools/bake/outline.h"

#include <cstdlib>
#include <utility>

namespace Tillory {

namespace {

using Contour = std::vector<Vector2>;

float ContourArea(const Contour& contour) {
  float area = 0;
  for (size_t i = 0, last = contour.size() - 1; i < contour.size(); last = i++)
    area += Cross(contour[last], contour[i]);
  return area / 2;
}

bool IsInside(const Contour& contour, Vector2 point) {
  bool inside = false;
  for (size_t i = 0, last = contour.size() - 1; i < contour.size(); last = i++) {
    Vector2 a = contour[last], b = contour[i];
    if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y))
      inside = !inside;
  }
  return inside;
}

// Follows the line between solid and clear through the squares that four neighbouring pixels span. Solid is on its
// left, so that the outer contours run counter-clockwise and holes clockwise.
struct ContourTracer {
  const BakedPage& image;
  int columns = image.width + 1;  // of squares; the picture has clear pixels all around
  float solid = 0;
  std::vector<int> next;

  float Alpha(int x, int y) const {
    return x < 0 || y < 0 || x >= image.width || y >= image.height ? 0 : image.pixels[y * image.width + x].a;
  }

  // The lower and the left side of a square belong to it, the others to its neighbours.
  int Side(int x, int y, bool isLeft) const { return ((y + 1) * (columns + 1) + x + 1) * 2 + isLeft; }

  Vector2 PointOn(int side) const {
    int x = side / 2 % (columns + 1) - 1, y = side / 2 / (columns + 1) - 1;
    bool isLeft = side % 2;
    float from = Alpha(x, y), to = isLeft ? Alpha(x, y + 1) : Alpha(x + 1, y), share = (solid - from) / (to - from);
    return {x + 0.5f + (isLeft ? 0 : share), y + 0.5f + (isLeft ? share : 0)};
  }

  std::vector<Contour> Trace() {
    for (auto& pixel : image.pixels) solid = std::max<float>(solid, pixel.a);
    // Halos and other faint things around a solid one don't count; a picture that is faint throughout does.
    solid = solid * 0.6f + 0.25f;
    next.assign((columns + 1) * (image.height + 2) * 2, -1);
    for (int y = -1; y < image.height; ++y) {
      for (int x = -1; x < image.width; ++x) {
        int corners = (Alpha(x, y) > solid) | (Alpha(x + 1, y) > solid) << 1 | (Alpha(x + 1, y + 1) > solid) << 2 |
                      (Alpha(x, y + 1) > solid) << 3;
        if (corners == 0 || corners == 15) continue;
        int lower = Side(x, y, false), left = Side(x, y, true), upper = Side(x, y + 1, false),
            right = Side(x + 1, y, true);
        // On the way around the square, the line comes in where solid ends and leaves where it begins again.
        const int sides[] = {lower, right, upper, left};
        for (int i = 0; i < 4; ++i) {
          auto isSolid = [&](int corner) { return corners >> (corner & 3) & 1; };
          if (!isSolid(i) || isSolid(i + 1)) continue;
          int in = i + 1;
          while (isSolid(in) || !isSolid(in + 1)) ++in;
          next[sides[i]] = sides[in & 3];
        }
      }
    }
    std::vector<Contour> contours;
    for (size_t start = 0; start < next.size(); ++start) {
      if (next[start] < 0) continue;
      auto& contour = contours.emplace_back();
      for (int side = start; next[side] >= 0;) {
        contour.push_back(PointOn(side));
        side = std::exchange(next[side], -1);
      }
    }
    return contours;
  }
};

float DistanceToLine(Vector2 point, Vector2 a, Vector2 b) {
  Vector2 along = b - a;
  float share = Clamp01(Dot(point - a, along) / std::max(along.SquareLength(), 1e-6f));
  return Distance(point, a + along * share);
}

// Keeps the points that a line from `from` to `to` would miss by more than the tolerance.
void KeepCorners(const Contour& contour, size_t from, size_t to, float tolerance, Contour& kept) {
  float furthest = 0;
  size_t corner = from;
  for (size_t i = from + 1; i < to; ++i) {
    float distance = DistanceToLine(contour[i], contour[from], contour[to]);
    if (distance > furthest) furthest = distance, corner = i;
  }
  if (furthest > tolerance) {
    KeepCorners(contour, from, corner, tolerance, kept);
    KeepCorners(contour, corner, to, tolerance, kept);
  } else {
    kept.push_back(contour[to]);
  }
}

// The lowest, highest and outermost points stay, so that things rest on what they touch.
Contour Simplify(Contour contour, float tolerance) {
  auto lower = [](Vector2 a, Vector2 b) { return a.y < b.y; };
  auto further = [](Vector2 a, Vector2 b) { return a.x < b.x; };
  std::rotate(contour.begin(), std::min_element(contour.begin(), contour.end(), lower), contour.end());
  size_t fixed[] = {0, static_cast<size_t>(std::max_element(contour.begin(), contour.end(), further) - contour.begin()),
                    static_cast<size_t>(std::max_element(contour.begin(), contour.end(), lower) - contour.begin()),
                    static_cast<size_t>(std::min_element(contour.begin(), contour.end(), further) - contour.begin()),
                    contour.size()};
  std::sort(fixed, fixed + 5);
  contour.push_back(contour[0]);
  Contour kept;
  for (int i = 0; i < 4; ++i) {
    if (fixed[i] != fixed[i + 1]) KeepCorners(contour, fixed[i], fixed[i + 1], tolerance, kept);
  }
  // A fixed point may lie in the middle of a straight side.
  for (size_t i = 0; i < kept.size() && kept.size() > 3;) {
    Vector2 before = kept[(i + kept.size() - 1) % kept.size()], after = kept[(i + 1) % kept.size()];
    if (DistanceToLine(kept[i], before, after) < 0.2f)
      kept.erase(kept.begin() + i);
    else
      ++i;
  }
  return kept;
}

bool CrossesItself(const Contour& contour) {
  size_t count = contour.size();
  auto side = [](Vector2 a, Vector2 b, Vector2 c) { return Cross(b - a, c - a) > 0; };
  for (size_t i = 0; i < count; ++i) {
    for (size_t j = i + 2; j < count; ++j) {
      if (i == 0 && j == count - 1) continue;
      Vector2 a = contour[i], b = contour[i + 1], c = contour[j], d = contour[(j + 1) % count];
      if (side(a, b, c) != side(a, b, d) && side(c, d, a) != side(c, d, b)) return true;
    }
  }
  return false;
}

}

std::vector<Contour> TraceOutlines(const BakedPage& image, float tolerance) {
  ContourTracer tracer{image};
  std::vector<Contour> contours = tracer.Trace(), outlines;
  std::sort(contours.begin(), contours.end(),
            [](const Contour& a, const Contour& b) { return ContourArea(a) > ContourArea(b); });
  if (contours.empty()) return outlines;
  float largest = ContourArea(contours[0]);
  for (auto& contour : contours) {
    if (ContourArea(contour) < std::max(largest / 100, 0.1f)) break;
    bool isInHole = std::any_of(outlines.begin(), outlines.end(),
                                [&](const Contour& outer) { return IsInside(outer, contour[0]); });
    if (isInHole) continue;
    Contour outline = Simplify(contour, tolerance);
    for (float closer = tolerance / 2; CrossesItself(outline) && closer > 0.1f; closer /= 2)
      outline = Simplify(contour, closer);
    if (outline.size() >= 3) outlines.push_back(std::move(outline));
  }
  return outlines;
}

std::vector<Vector2> WrapPicture(const BakedPage& image, float margin) {
  // The outer ends of each row of visible pixels, margin included.
  std::vector<Vector2> ends;
  for (int y = 0; y < image.height; ++y) {
    auto row = image.pixels.begin() + y * image.width, rowEnd = row + image.width;
    auto isVisible = [](const Color32& pixel) { return pixel.a > 0; };
    auto first = std::find_if(row, rowEnd, isVisible);
    if (first == rowEnd) continue;
    auto last = rowEnd;
    while (!isVisible(last[-1])) --last;
    for (float edge : {y - margin, y + 1 + margin}) {
      ends.emplace_back(first - row - margin, edge);
      ends.emplace_back(last - row + margin, edge);
    }
  }
  if (ends.empty()) return {};
  Vector2 low = ends[0], high = ends[0];
  for (Vector2 end : ends) {
    low = {std::min(low.x, end.x), std::min(low.y, end.y)};
    high = {std::max(high.x, end.x), std::max(high.y, end.y)};
  }

  // For each corner of the box, the slanted cut that takes the most away without touching the picture.
  std::vector<Vector2> shape;
  Vector2 size = high - low;
  for (int corner = 0; corner < 4; ++corner) {
    bool isRight = corner == 1 || corner == 2, isUpper = corner >= 2;
    Vector2 best;
    for (int angle = 5; angle < 90; angle += 5) {
      float across = std::cos(angle * degreesToRadians), along = std::sin(angle * degreesToRadians), room = 1e9f;
      for (Vector2 end : ends) {
        Vector2 inward{isRight ? high.x - end.x : end.x - low.x, isUpper ? high.y - end.y : end.y - low.y};
        room = std::min(room, inward.x * across + inward.y * along);
      }
      Vector2 cut{room / across, room / along};
      if (cut.x * cut.y > best.x * best.y) best = cut;
    }
    Vector2 place{isRight ? high.x : low.x, isUpper ? high.y : low.y};
    // Another corner costs about as much as drawing some clear pixels.
    if (best.x * best.y < std::max(0.04f * size.x * size.y, 60.f)) best = {};
    Vector2 onRow{place.x + (isRight ? -best.x : best.x), place.y};
    Vector2 onColumn{place.x, place.y + (isUpper ? -best.y : best.y)};
    if (corner % 2 == 1) std::swap(onRow, onColumn);
    for (Vector2 point : {onColumn, onRow}) {
      if (shape.empty() || (Distance(shape.back(), point) > 0.01f && Distance(shape.front(), point) > 0.01f))
        shape.push_back(point);
    }
  }
  return shape;
}

}
