/*
 * Builds small graphs of lettered places and compares the shortest way from A to Z, written as a
 * string of names, with the expected one. An empty string means that there is no way.
 */
#include "core/shapes/graph.h"

#include <gtest/gtest.h>

#include <deque>

namespace Tillory::Test {

TEST(Graph, ShortestWay) {
  struct Way {
    char a, b;
    int length;
  };
  // A way can be walked from both ends, whichever is named first. In the second case ABZ and ACZ
  // are both 2 long, and C wins because it was linked to Z first.
  struct {
    const char* what;
    std::vector<Way> ways;
    std::string path;  // from A to Z
  } cases[] = {
      {"round the slow road", {{'A', 'Z', 9}, {'A', 'B', 3}, {'B', 'C', 2}, {'C', 'Z', 3}}, "ABCZ"},
      {"equally long: by the finish's first way", {{'Z', 'C', 1}, {'A', 'B', 1}, {'B', 'Z', 1}, {'A', 'C', 1}}, "ACZ"},
      {"listed from both ends", {{'A', 'B', 1}, {'B', 'A', 1}, {'B', 'Z', 1}, {'Z', 'B', 1}}, "ABZ"},
      {"places that are one", {{'B', 'C', 0}, {'C', 'D', 0}, {'D', 'B', 0}, {'A', 'B', 5}, {'D', 'Z', 0}}, "ABCDZ"},
      {"no way", {{'A', 'B', 1}, {'C', 'Z', 1}}, ""},
  };
  for (auto& [what, ways, path] : cases) {
    SCOPED_TRACE(what);
    // A deque doesn't move its elements when it grows at the end, so the pointers in the graph
    // stay valid.
    std::deque<GraphCollection::GraphNode<char>> nodes;
    std::vector<GraphCollection::GraphNode<char>*> graph;
    for (char name = 'A'; name <= 'Z'; ++name) graph.push_back(&nodes.emplace_back(name));
    for (auto& [a, b, length] : ways) nodes[a - 'A'].AddNeighbour(nodes[b - 'A'], length);
    GraphCollection::Dijkstra search(graph);
    auto find = [&](char from, char to) {
      std::string found;
      for (auto* node : search.FindShortestPathBetween(nodes[from - 'A'], nodes[to - 'A'])) found += node->Value;
      return found;
    };
    // One search object answers both questions, so the second must not be upset by what the first
    // left behind.
    EXPECT_EQ(find('A', 'Z'), path);
    EXPECT_EQ(find('A', 'A'), "A");
  }
}

}
