#pragma once
#include <unordered_map>
#include <vector>

#include "core/shapes/graph.h"
#include "engine/objects/component.h"

namespace Tillory::Custom {

// A place on the roads of the town map.
class GPSPathPoint : public Behaviour {
 public:
  std::vector<Ref<GPSPathPoint>> Conections;  // a road goes both ways: one of its ends names the other
};

// Finds the shortest road between two of the waypoints below it. It learns the roads once, when it is created.
class GPSPathFinder : public Behaviour {
 public:
  using Search = GraphCollection::Dijkstra<Ref<GPSPathPoint>>;
  using Nodes = std::unordered_map<const GPSPathPoint*, Search::Node>;

  const std::vector<Ref<GPSPathPoint>>& Points() const { return points; }
  void SetPoints(std::vector<Ref<GPSPathPoint>> value) { points = std::move(value); }

  // In driving order, with both ends. Empty when there is no road, or an end is none of its waypoints.
  std::vector<Ref<GPSPathPoint>> CalculateBestPath(const Ref<GPSPathPoint>& start, const Ref<GPSPathPoint>& end);

  // The same for any waypoints, without a finder.
  static void ConfigureDijkstraAlgorithm(const std::vector<Ref<GPSPathPoint>>& points, Search& dijkstra,
                                         Nodes& pointToNode);
  static std::vector<Ref<GPSPathPoint>> CalculateBestPath(Search& dijkstra, Nodes& pointToNode,
                                                          const Ref<GPSPathPoint>& start, const Ref<GPSPathPoint>& end);

 private:
  void OnCreated();

  std::vector<Ref<GPSPathPoint>> points;
  Nodes pointToNode;
  Search dijkstra{{}};
};

}
