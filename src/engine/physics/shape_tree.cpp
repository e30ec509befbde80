/*
 * Keeps boxes in a binary tree so that a search can drop whole branches at once. Adding puts a
 * leaf beside an existing node and gives both a new parent, removing takes the leaf out together
 * with its parent, and moving does one after the other under the same leaf number. After such a
 * change Refit climbs to the root, balancing each node before it renews height and box. Nodes live
 * in one vector and refer to each other by index, with freed ones chained for reuse.
 */
#include "engine/physics/shape_tree.h"

namespace Tillory {

namespace {

constexpr float leafMargin = 0.1f;

float HalfOutline(const FlatBox& box) { return box.max.x - box.min.x + box.max.y - box.min.y; }

}

int ShapeTree::NewNode() {
  if (freeNodes < 0) {
    nodes.emplace_back();
    return static_cast<int>(nodes.size()) - 1;
  }
  int index = freeNodes;
  freeNodes = nodes[index].parent;
  nodes[index] = {};
  return index;
}

void ShapeTree::FreeNode(int index) {
  nodes[index].parent = freeNodes;
  nodes[index].height = -1;
  freeNodes = index;
}

int ShapeTree::Add(const FlatBox& box) {
  int leaf = NewNode();
  nodes[leaf].box = box.Grown(leafMargin);
  Insert(leaf);
  leaves++;
  return leaf;
}

void ShapeTree::Remove(int leaf) {
  Detach(leaf);
  FreeNode(leaf);
  leaves--;
}

// A box from 0 to 1 has a leaf from -0.1 to 1.1. Shifted by 0.05 it stays inside and nothing
// happens; shifted by 0.2 it reaches 1.2 and the leaf is put in anew.
bool ShapeTree::Move(int leaf, const FlatBox& box) {
  const FlatBox& old = nodes[leaf].box;
  // What has shrunk much leaves its leaf too, or it would be found for ever where it once was.
  if (old.Contains(box) && box.Grown(4 * leafMargin).Contains(old)) return false;
  Detach(leaf);
  nodes[leaf].box = box.Grown(leafMargin);
  Insert(leaf);
  return true;
}

// Goes down to the neighbour beside which the boxes grow least.
void ShapeTree::Insert(int leaf) {
  nodes[leaf].parent = -1;
  if (root < 0) {
    root = leaf;
    return;
  }
  FlatBox box = nodes[leaf].box;
  int index = root;
  while (!nodes[index].IsLeaf()) {
    // Stopping here costs the outline of the new parent. Going down costs what this node grows by,
    // plus the pair's outline beside a leaf or only the growth of an inner child.
    float outline = HalfOutline(nodes[index].box), joined = HalfOutline(nodes[index].box.With(box));
    float handedDown = joined - outline;
    auto costOf = [&](int child) {
      float with = HalfOutline(nodes[child].box.With(box));
      return handedDown + (nodes[child].IsLeaf() ? with : with - HalfOutline(nodes[child].box));
    };
    float left = costOf(nodes[index].left), right = costOf(nodes[index].right);
    if (joined < left && joined < right) break;
    index = left < right ? nodes[index].left : nodes[index].right;
  }

  int parent = NewNode(), above = nodes[index].parent;
  nodes[parent].parent = above;
  nodes[parent].left = index;
  nodes[parent].right = leaf;
  nodes[index].parent = nodes[leaf].parent = parent;
  if (above < 0) {
    root = parent;
  } else {
    (nodes[above].left == index ? nodes[above].left : nodes[above].right) = parent;
  }
  Refit(parent);
}

// The leaf keeps its own node, so Move can insert it again under the same number; only the parent
// is freed.
void ShapeTree::Detach(int leaf) {
  int parent = nodes[leaf].parent;
  if (parent < 0) {
    root = -1;
    return;
  }
  int sibling = nodes[parent].left == leaf ? nodes[parent].right : nodes[parent].left, above = nodes[parent].parent;
  nodes[sibling].parent = above;
  if (above < 0) {
    root = sibling;
  } else {
    (nodes[above].left == parent ? nodes[above].left : nodes[above].right) = sibling;
  }
  FreeNode(parent);
  Refit(above);
}

// Renews boxes and heights from a node up.
void ShapeTree::Refit(int index) {
  // Balance relies on the heights of both children, which are already right because the climb
  // starts below.
  while (index >= 0) {
    index = Balance(index);
    Node& node = nodes[index];
    node.height = 1 + std::max(nodes[node.left].height, nodes[node.right].height);
    node.box = nodes[node.left].box.With(nodes[node.right].box);
    index = node.parent;
  }
}

// Lifts the taller child over a node whose sides differ by more than one; returns what now stands in its place.
int ShapeTree::Balance(int index) {
  Node& node = nodes[index];
  int lean = nodes[node.right].height - nodes[node.left].height;
  if (std::abs(lean) < 2) return index;
  // With heights 0 on the left and 2 on the right, the right child rises and hands its lower child
  // to the node. The node then has height 1, and Refit gives the lifted one 2 instead of 3.
  int lifted = lean > 0 ? node.right : node.left;
  Node& top = nodes[lifted];
  bool leftIsTaller = nodes[top.left].height > nodes[top.right].height;
  int kept = leftIsTaller ? top.left : top.right, handedOver = leftIsTaller ? top.right : top.left;

  top.parent = node.parent;
  if (top.parent < 0) {
    root = lifted;
  } else {
    Node& above = nodes[top.parent];
    (above.left == index ? above.left : above.right) = lifted;
  }
  top.left = index;
  top.right = kept;
  node.parent = lifted;
  (lean > 0 ? node.right : node.left) = handedOver;
  nodes[handedOver].parent = index;
  node.height = 1 + std::max(nodes[node.left].height, nodes[node.right].height);
  node.box = nodes[node.left].box.With(nodes[node.right].box);
  return lifted;
}

}
