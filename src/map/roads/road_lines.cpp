/*
 * Builds the network of road lines that the car snaps to, along with the geometry for projecting
 * points onto them. ProcessLines crosses the horizontal and vertical lines into a lattice of
 * points, joins neighbouring points with lines, shortens these and bridges the gaps at each
 * meeting place. ConnectRoadLines runs twice, first to learn which lines meet and then to link
 * them through the bridges. Connections are pointers to line ends inside the list, so lines have
 * to stay at their addresses.
 */
#include "map/roads/generate_map.h"

namespace Tillory {

// The limit is on the squared length, so points up to about 0.00001 apart are the same.
static bool IsSameRoadPoint(const Vector3& a, const Vector3& b) { return (a - b).SquareLength() < 1e-10f; }

bool GenerateMap::PathLine::Equals(const PathLine& other) const {
  return (IsSameRoadPoint(start.pos, other.start.pos) && IsSameRoadPoint(end.pos, other.end.pos)) ||
         (IsSameRoadPoint(start.pos, other.end.pos) && IsSameRoadPoint(end.pos, other.start.pos));
}

// Each end moves by half the value: -2 makes a line of 10 into one of 8. A negative value larger
// than the length would make the ends change places.
void GenerateMap::PathLine::Offset(float value) {
  Vector3 more = (end.pos - start.pos).Normalized() * (value / 2);
  start.pos -= more;
  end.pos += more;
}

// Gives 0 within the segment, 1 before it or right at its start, and 2 beyond its end. It compares
// only lengths, so the point has to lie on the line already.
int GenerateMap::PathLine::PointOnWhichSideOfLineSegment(Vector3 linePoint1, Vector3 linePoint2, Vector3 point) {
  Vector3 line = linePoint2 - linePoint1, toPoint = point - linePoint1;
  if (Dot(toPoint, line) <= 0) return 1;
  return toPoint.Length() <= line.Length() ? 0 : 2;
}

// The direction must have length 1, or the result lands too far along or too short.
Vector3 GenerateMap::PathLine::ProjectPointOnLine(Vector3 linePoint, Vector3 lineVec, Vector3 point) {
  return linePoint + lineVec * Dot(point - linePoint, lineVec);
}

Vector3 GenerateMap::PathLine::ProjectPointOnLineSegment(Vector3 linePoint1, Vector3 linePoint2, Vector3 point) {
  // From (0, 0, 0) to (10, 0, 0), the point (12, 0, 3) projects to (12, 0, 0), which is beyond the
  // end, so the result is (10, 0, 0).
  Vector3 projected = ProjectPointOnLine(linePoint1, (linePoint2 - linePoint1).Normalized(), point);
  int side = PointOnWhichSideOfLineSegment(linePoint1, linePoint2, projected);
  return side == 0 ? projected : side == 1 ? linePoint1 : linePoint2;
}

static void ConnectRoadLines(std::list<GenerateMap::PathLine>& lines) {
  for (auto& line : lines) {
    // Emptied first because the second run must replace the links of the first.
    line.startConnections.clear();
    line.endConnections.clear();
    for (auto& other : lines) {
      if (&other == &line) continue;
      for (auto* tip : {&other.start, &other.end}) {
        if (IsSameRoadPoint(line.start.pos, tip->pos)) line.startConnections.push_back(tip);
        if (IsSameRoadPoint(line.end.pos, tip->pos)) line.endConnections.push_back(tip);
      }
    }
  }
}

void GenerateMap::ProcessLines() {
  std::vector<std::vector<Vector3>> points;
  for (auto& horizontal : horizontalLines) {
    auto& row = points.emplace_back();
    for (auto& vertical : verticalLines) {
      row.push_back({horizontal.start.pos.x, 0.5f, vertical.start.pos.y});
      // Leaves out the first and last of both directions: 4 by 4 lines have 4 inner crossings.
      bool isInner = points.size() > 1 && points.size() < horizontalLines.size() && row.size() > 1 &&
                     row.size() < verticalLines.size();
      if (isInner) intersectionPoints.push_back(row.back());
    }
  }
  processedLines.clear();
  // Each cell adds its far row and column, and only the first cells add the near ones, so no line
  // comes twice. 3 by 3 points give 12 lines. With fewer than two lines either way there are none.
  for (size_t a = 0; a + 1 < horizontalLines.size(); ++a) {
    for (size_t b = 0; b + 1 < verticalLines.size(); ++b) {
      if (a == 0) processedLines.emplace_back(points[0][b], points[0][b + 1]);
      processedLines.emplace_back(points[a + 1][b], points[a + 1][b + 1]);
      if (b == 0) processedLines.emplace_back(points[a][0], points[a + 1][0]);
      processedLines.emplace_back(points[a][b + 1], points[a + 1][b + 1]);
    }
  }
  // This has to come before the shortening, since afterwards the ends no longer touch.
  ConnectRoadLines(processedLines);

  // The lines draw back from each crossing, and short ones bridge it.
  for (auto& line : processedLines) line.Offset(-intersectionRadius / 4);
  std::list<PathLine> connectors;
  auto bridge = [&](const Vector3& from, const std::vector<PathLine::Vertice*>& tips) {
    for (auto* tip : tips) {
      PathLine wanted(from, tip->pos);
      // Each pair of ends comes up twice, once from either line, and Equals ignores the direction.
      // Four lines that meet get 6 connectors.
      if (std::ranges::none_of(connectors, [&](auto& known) { return known.Equals(wanted); }))
        connectors.emplace_back(from, tip->pos);
    }
  };
  for (auto& line : processedLines) {
    bridge(line.start.pos, line.startConnections);
    bridge(line.end.pos, line.endConnections);
  }
  // Splicing moves the list nodes without copying, so the connectors keep their addresses.
  processedLines.splice(processedLines.end(), connectors);
  ConnectRoadLines(processedLines);
}

}
