/*
 * Turns waypoints and the roads between them into a graph, and answers from it which way is
 * shortest. The nodes live in a map keyed by waypoint while the search gets plain pointers to
 * them, so the two belong together and must be configured before a path is asked for. The member
 * form passes its own pair on to the static one.
 */
#include "map/gps_path_finder.h"

#include "engine/objects/scene_object.h"

namespace Tillory::Custom {

void GPSPathFinder::OnCreated() {
  points = GetComponentsBelow<GPSPathPoint>();
  ConfigureDijkstraAlgorithm(points, dijkstra, pointToNode);
}

void GPSPathFinder::ConfigureDijkstraAlgorithm(const std::vector<Ref<GPSPathPoint>>& points, Search& dijkstra,
                                               Nodes& pointToNode) {
  pointToNode.clear();
  std::vector<Search::Node*> nodes;
  // An unordered_map doesn't move its elements when it grows, so the pointers gathered here stay
  // good. A waypoint listed twice has one node, found again by the second emplace.
  for (auto& point : points) nodes.push_back(&pointToNode.emplace(point.Get(), Search::Node{point}).first->second);

  // Roads come in a second pass, since a waypoint may name one that stands later in the list.
  for (Search::Node* node : nodes) {
    GPSPathPoint& point = *node->Value;
    for (auto& joined : point.Conections) {
      auto other = pointToNode.find(joined.Get());
      if (other == pointToNode.end()) {
        LogWarning(point.object.Path(), " is joined to what is no waypoint of its map");
        continue;
      }
      float distance = (point.transform.Position() - joined->transform.Position()).Length();
      // Lengths count in whole hundredths and the rest is cut off: 1.239 becomes 123.
      node->AddNeighbour(other->second, static_cast<int32_t>(distance * 100));
    }
  }
  dijkstra = Search(std::move(nodes));
}

std::vector<Ref<GPSPathPoint>> GPSPathFinder::CalculateBestPath(const Ref<GPSPathPoint>& start,
                                                                const Ref<GPSPathPoint>& end) {
  return CalculateBestPath(dijkstra, pointToNode, start, end);
}

std::vector<Ref<GPSPathPoint>> GPSPathFinder::CalculateBestPath(Search& dijkstra, Nodes& pointToNode,
                                                                const Ref<GPSPathPoint>& start,
                                                                const Ref<GPSPathPoint>& end) {
  auto from = pointToNode.find(start.Get()), to = pointToNode.find(end.Get());
  if (from == pointToNode.end() || to == pointToNode.end()) {
    LogWarning("The way is asked from or to what is no waypoint of the map");
    return {};
  }
  std::vector<Ref<GPSPathPoint>> path;
  for (auto* node : dijkstra.FindShortestPathBetween(from->second, to->second)) path.push_back(node->Value);
  return path;
}

}
