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

 private:
  std::vector<int32_t> indices;  // among its siblings, then its parent among its own, and so on up
};

}
