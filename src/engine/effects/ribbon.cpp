/*
 * Turns a row of points into triangles with soft edges. FindRibs drops unusable points, closes a
 * ring and lays ribs across the band, several of them where a turn or an end is round. Draw then
 * joins each rib to the next, splits the stretch wherever the texture begins anew, and copies the
 * result into the painter's mesh.
 */
#include "engine/effects/ribbon.h"

#include "engine/drawing/paint.h"

namespace Tillory {

static Vector2 LeftOf(Vector2 direction) { return {-direction.y, direction.x}; }

std::vector<Ribbon::Rib> Ribbon::FindRibs(float pixel) const {
  std::vector<Point> way;
  for (auto& point : points) {
    // A point on top of the one before would leave no direction to normalise, and one that isn't
    // finite would spoil its neighbours.
    if (IsFinite(point.place) && (way.empty() || Distance(way.back().place, point.place) > 1e-4f)) way.push_back(point);
  }
  bool isRing = isClosed && way.size() > 2;
  // The ring closes with a copy of its first point, one further along the texture than the last
  // given point: with 0, 1 and 2 it closes at 3. If the last point already lies on the first, no
  // copy is needed.
  if (isRing && Distance(way.front().place, way.back().place) > 1e-4f) {
    way.push_back(way.front());
    way.back().along = points.back().along + 1;
  }
  std::vector<Rib> ribs;
  if (way.size() < 2) return ribs;
  const size_t last = way.size() - 1;
  auto direction = [&](size_t i) { return (way[i + 1].place - way[i].place).Normalized(); };

  // The ribs of a cap run outwards and shrink along a quarter circle: with 2 caps and a width of 2
  // they lie 0.71 and 1 beyond the end, with half widths of 0.71 and 0. At the first point the
  // side is taken against the outward direction and the order is reversed, so that all ribs follow
  // the way of the band.
  auto addEnd = [&](const Point& end, Vector2 outwards, bool isFirst) {
    Vector2 side = LeftOf(isFirst ? -outwards : outwards) * (end.width / 2);
    std::vector<Rib> round{{end.place, side, end.color, end.along}};
    for (int i = 1; i <= caps; ++i) {
      float angle = pi / 2 * static_cast<float>(i) / static_cast<float>(caps);
      round.push_back(
          {end.place + outwards * (std::sin(angle) * end.width / 2), side * std::cos(angle), end.color, end.along});
    }
    // A flat end gets a clear rib one pixel further out, so that it fades as the long edges do.
    if (caps == 0) round.push_back({end.place + outwards * pixel, side, {0, 0, 0, 0}, end.along});
    if (isFirst) std::reverse(round.begin(), round.end());
    ribs.insert(ribs.end(), round.begin(), round.end());
  };
  auto addTurn = [&](const Point& at, Vector2 before, Vector2 after) {
    Vector2 from = LeftOf(before), to = LeftOf(after);
    float turn = std::atan2(Cross(before, after), Dot(before, after));
    // A turn of less than 0.2 radians, about 11 degrees, gets by with a single rib even when
    // corners are round.
    if (corners == 0 || std::abs(turn) < 0.2f) {
      Vector2 middle = (from + to).Normalized();
      if (middle == Vector2{}) middle = from;  // it goes back
      // Dividing by the cosine of half the turn keeps the band equally wide on both sides of it:
      // at 90 degrees the rib is 1.41 times as long. The floor of 0.5 stops sharp turns from
      // growing spikes, at twice the length.
      ribs.push_back({at.place, middle * (at.width / 2 / std::max(Dot(middle, from), 0.5f)), at.color, at.along});
      return;
    }
    // All these ribs share one place and fan out from the old side to the new: with 1 corner, a
    // turn of 90 degrees has ribs at 0, 45 and 90.
    for (int i = 0; i <= corners + 1; ++i) {
      float angle = turn * static_cast<float>(i) / static_cast<float>(corners + 1);
      Vector2 side{from.x * std::cos(angle) - from.y * std::sin(angle),
                   from.x * std::sin(angle) + from.y * std::cos(angle)};
      ribs.push_back({at.place, side * (at.width / 2), at.color, at.along});
    }
  };
  if (isRing)
    addTurn(way[0], direction(last - 1), direction(0));
  else
    addEnd(way[0], -direction(0), true);
  for (size_t i = 1; i < last; ++i) addTurn(way[i], direction(i - 1), direction(i));
  if (isRing)
    addTurn(way[last], direction(last - 1), direction(0));
  else
    addEnd(way[last], direction(last - 1), false);
  return ribs;
}

void Ribbon::Draw(Painter& painter, const Paint& paint) const {
  const float pixel = 1 / std::max(painter.PixelsPerUnit(), 1e-3f);
  std::vector<Rib> ribs = FindRibs(pixel);
  if (ribs.empty() || !paint.place.surface) return;

  const Rect& part = paint.place.part;
  Vector2 surface{static_cast<float>(paint.place.surface->Width()), static_cast<float>(paint.place.surface->Height())};
  // Half a pixel away from what lies beside it.
  auto u = [&](float share) { return Vertex::Share((part.x + Lerp(0.5f, part.width - 0.5f, share)) / surface.x); };
  auto v = [&](float share) { return Vertex::Share((part.y + Lerp(0.5f, part.height - 0.5f, share)) / surface.y); };
  const uint16_t low = v(0), high = v(1);
  std::vector<Vertex> vertices;
  std::vector<uint16_t> indices;
  // Its edges fade over one pixel.
  auto add = [&](const Rib& rib, float along) {
    float half = rib.side.Length();
    Vector2 side = half > 1e-6f ? rib.side / half : Vector2{};
    // The fade is centred on the true edge, half a pixel to either side, so the band looks as wide
    // as it should. A rib without width has no side, and its four vertices fall together.
    Vector2 inner = side * std::max(half - pixel / 2, 0.f), outer = side * (half + pixel / 2);
    Color32 none{0, 0, 0, 0};
    uint16_t at = u(along);
    for (auto& vertex : {Vertex{rib.place + outer, at, high, none}, Vertex{rib.place + inner, at, high, rib.color},
                         Vertex{rib.place - inner, at, low, rib.color}, Vertex{rib.place - outer, at, low, none}})
      vertices.push_back(vertex);
  };
  auto join = [&] {
    int last = static_cast<int>(vertices.size()) - 4;
    // Each rib has four vertices, which makes three strips to the next: fade, body, fade. An index
    // less 4 is the same corner of the rib before.
    for (int i = last; i < last + 3; ++i) {
      for (int index : {i - 4, i - 3, i + 1, i - 4, i + 1, i}) indices.push_back(static_cast<uint16_t>(index));
    }
  };
  // The painter takes 65,536 at once; a rib adds up to 800.
  constexpr size_t mostVertices = 64000;
  for (size_t i = 0; i + 1 < ribs.size() && vertices.size() < mostVertices; ++i) {
    Rib from = ribs[i];
    const Rib& to = ribs[i + 1];
    // Up to each place where the texture begins anew.
    for (int pieces = 0; pieces < 100; ++pieces) {
      // From 0.5 to 2.25 the pieces are 0.5 to 1, 1 to 2 and 2 to 2.25. The small addition keeps a
      // value such as 0.99999 from making a sliver of its own before the next whole number.
      float start = std::floor(from.along + 1e-4f), end = std::min(start + 1, to.along);
      bool isLast = to.along <= start + 1 + 1e-4f;
      float share = isLast ? 1 : (end - from.along) / (to.along - from.along);
      Rib until{Lerp(from.place, to.place, share), Lerp(from.side, to.side, share),
                isLast ? to.color : Color32(Lerp(Color(from.color), Color(to.color), share)), end};
      // Both ribs are added anew for each piece, since at a seam the same place needs the end of
      // the texture for one piece and its beginning for the next.
      add(from, Clamp01(from.along - start));
      add(until, Clamp01(end - start));
      join();
      if (isLast) break;
      from = until;
    }
  }
  auto mesh = painter.Add(*paint.place.surface, static_cast<int>(vertices.size()), static_cast<int>(indices.size()));
  std::copy(vertices.begin(), vertices.end(), mesh.vertices);
  // The indices so far count from this band's own first vertex; the painter's count from
  // mesh.first.
  for (size_t i = 0; i < indices.size(); ++i) mesh.indices[i] = static_cast<uint16_t>(mesh.first + indices[i]);
}

}
