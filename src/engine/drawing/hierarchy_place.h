#pragma once
#include <cstdint>
#include <vector>

#include "engine/objects/transform.h"

namespace Tillory {

// Where an object comes in its scene, depth first. Brought up to date when it matters, which costs little when not much
// has changed since the last time.
class HierarchyPlace {
 public:
  void Update(const Transform& transform);
  bool operator<(const HierarchyPlace& other) const;

  // Of a parent, or the roots.
  static TransformList Siblings(const Transform* parent);
  // Brings a place among siblings up to date.
  static void Find(const Transform* wanted, TransformList siblings, int32_t& place) {
    if (static_cast<size_t>(place) >= siblings.size() || siblings[place] != wanted) Search(wanted, siblings, place);
  }

 private:
  static void Search(const Transform* wanted, TransformList siblings, int32_t& place);

  std::vector<int32_t> indices;  // among its siblings, then its parent among its own, and so on up
};

}
