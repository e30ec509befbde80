#pragma once
#include <algorithm>
#include <cstdint>
#include <vector>

#include "engine/log.h"

namespace Tillory::GraphCollection {

// A place with ways to others. It stays where it is, since they know it by its address.
template <class T>
struct GraphNode {
  struct Neighbour {
    int32_t Distance;  // never below 0
    GraphNode* Node;
  };

  T Value;
  std::vector<Neighbour> Neighbours{};
  int32_t TentativeDistance = 0;  // from the start of the last search
  int32_t Settled = 0;            // when that search was done with it, 0 for never

  // Both ways.
  void AddNeighbour(GraphNode& other, int32_t distance) {
    Neighbours.push_back({distance, &other});
    other.Neighbours.push_back({distance, this});
  }
};

// Finds the shortest way through a graph.
template <class T>
class Dijkstra {
 public:
  using Node = GraphNode<T>;
  explicit Dijkstra(std::vector<Node*> graph) : graph(std::move(graph)) {}

  // Both ends included; empty when there is no way.
  std::vector<Node*> FindShortestPathBetween(Node& start, Node& finish) {
    Search(start);
    if (finish.TentativeDistance == INT32_MAX) {
      LogInfo("no path");
      return {};
    }
    std::vector<Node*> path{&finish};
    while (path.back() != &start) {
      // Who was settled earlier lies nearer to the start, also where a way has no length.
      for (auto& [distance, node] : path.back()->Neighbours) {
        if (node->Settled && node->Settled < path.back()->Settled &&
            node->TentativeDistance == path.back()->TentativeDistance - distance) {
          path.push_back(node);
          break;
        }
      }
    }
    std::reverse(path.begin(), path.end());
    return path;
  }

 private:
  void Search(Node& start) {
    for (Node* node : graph) {
      node->Settled = 0;
      node->TentativeDistance = INT32_MAX;
    }
    start.TentativeDistance = 0;
    std::vector<Node*> unvisited = graph;
    auto isNearer = [](const Node* a, const Node* b) { return a->TentativeDistance < b->TentativeDistance; };
    for (int32_t settled = 1; !unvisited.empty(); ++settled) {
      auto nearest = std::min_element(unvisited.begin(), unvisited.end(), isNearer);
      Node& current = **nearest;
      if (current.TentativeDistance == INT32_MAX) return;
      unvisited.erase(nearest);
      current.Settled = settled;
      for (auto& [distance, node] : current.Neighbours) {
        if (!node->Settled) {
          node->TentativeDistance = std::min(node->TentativeDistance, current.TentativeDistance + distance);
        }
      }
    }
  }

  std::vector<Node*> graph;
};

}
