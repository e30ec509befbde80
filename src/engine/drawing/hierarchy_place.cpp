#include "engine/drawing/hierarchy_place.h"

#include "engine/objects/scene.h"

namespace Tillory {

// Searches around the place where it was before.
static int32_t FindSibling(const std::vector<Transform*>& siblings, const Transform& wanted, int32_t before) {
  auto count = static_cast<int32_t>(siblings.size());
  for (int32_t step = 0; step <= count || step <= before; ++step) {
    if (before - step >= 0 && before - step < count && siblings[before - step] == &wanted) return before - step;
    if (before + step < count && siblings[before + step] == &wanted) return before + step;
  }
  return 0;
}

void HierarchyPlace::Update(const Transform& transform) {
  size_t level = 0;
  for (const Transform* at = &transform; at; at = at->ParentPointer(), ++level) {
    const Transform* parent = at->ParentPointer();
    auto& siblings = parent ? parent->Children() : Scene::Current().Roots();
    if (level == indices.size()) indices.push_back(0);
    int32_t& index = indices[level];
    if (static_cast<size_t>(index) >= siblings.size() || siblings[index] != at)
      index = FindSibling(siblings, *at, index);
  }
  indices.resize(level);
}

bool HierarchyPlace::operator<(const HierarchyPlace& other) const {
  return std::lexicographical_compare(indices.rbegin(), indices.rend(), other.indices.rbegin(), other.indices.rend());
}

}
