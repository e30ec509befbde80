#pragma once
#include <cmath>
#include <vector>

#include "engine/physics/shape.h"

namespace Tillory {

// Finds boxes by place: a balanced tree whose leaves are a little larger than what they hold, so that small moves
// change nothing. A leaf's number stays the same until it is removed and is then used again.
class ShapeTree {
 public:
  int Add(const FlatBox& box);
  void Remove(int leaf);
  // True when the box has left its leaf and new neighbours are possible.
  bool Move(int leaf, const FlatBox& box);

  int Count() const { return leaves; }
  const FlatBox& LeafBox(int leaf) const { return nodes[leaf].box; }

  // Calls visit(leaf) for every leaf that overlaps the box, in no order. The tree must not change meanwhile.
  template <class Visit>
  void Query(const FlatBox& box, Visit visit) const {
    Walk([&](const FlatBox& node) { return node.Overlaps(box); }, visit);
  }

  // The same for all that a box meets on its way. The distance may be infinite, and visit may shorten it.
  template <class Visit>
  void Sweep(const FlatBox& box, Vector2 direction, const float& distance, Visit visit) const {
    Vector2 center = box.Center(), half = box.Size() / 2;
    auto enters = [&](const FlatBox& node) {
      return FlatBox{node.min - half, node.max + half}.IsMetFrom(center, direction, distance);
    };
    Walk(enters, visit);
  }

 private:
  struct Node {
    FlatBox box;
    int parent = -1;  // of a free node: the next free one
    int left = -1, right = -1;
    int height = 0;
    bool IsLeaf() const { return left < 0; }
  };

  template <class Enters, class Visit>
  void Walk(Enters enters, Visit& visit) const {
    int stack[128], size = 0;
    if (root >= 0) stack[size++] = root;
    while (size > 0) {
      int index = stack[--size];
      const Node& node = nodes[index];
      if (!enters(node.box)) continue;
      if (node.IsLeaf()) {
        visit(index);
      } else {
        stack[size++] = node.left;
        stack[size++] = node.right;
      }
    }
  }

  int NewNode();
  void FreeNode(int index);
  void Insert(int leaf);
  void Detach(int leaf);
  void Refit(int index);
  int Balance(int index);

  std::vector<Node> nodes;
  int root = -1, freeNodes = -1, leaves = 0;
};

}
