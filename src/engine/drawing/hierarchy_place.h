#pragma once
#include <cstdint>
#include <vector>

namespace Tillory {

class Transform;

// Where an object comes in its scene, depth first. Brought up to date when it matters, which costs little when not much
// has changed since the last time.
class HierarchyPlace {
 public:
  void Update(const Transform& transform);
  bool operator<(const HierarchyPlace& other) const;

  // Of a parent, or the roots.
  static const std::vector<Transform*>& Siblings(const Transform* parent);
  // Brings a place among siblings up to date.
  static void Find(const Transform* wanted, const std::vector<Transform*>& siblings, int32_t& place) {
    if (static_cast<size_t>(place) >= siblings.size() || siblings[place] != wanted) Search(wanted, siblings, place);
  }

 private:
  static void Search(const Transform* wanted, const std::vector<Transform*>& siblings, int32_t& place);

  std::vector<int32_t> indices;  // among its siblings, then its parent among its own, and so on up
};

}
