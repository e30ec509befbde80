/*
 * Keeps, for an object, its place among its siblings, then its parent's, and so on up to the root,
 * so that two objects can be compared. What was stored the last time is where the next search
 * begins.
 */
#include "engine/drawing/hierarchy_place.h"

#include "engine/objects/scene.h"

namespace Tillory {

TransformList HierarchyPlace::Siblings(const Transform* parent) {
  return parent ? parent->Children() : Scene::Current().Roots();
}

// Most often others have come or gone before it, so it is near.
void HierarchyPlace::Search(const Transform* wanted, TransformList siblings, int32_t& place) {
  auto count = static_cast<int32_t>(siblings.size()), before = place;
  // An old place may lie beyond the end by now: from 9 among 4 siblings, step 6 reaches place 3.
  for (int32_t step = 1; step <= std::max(count, before); ++step) {
    for (int32_t at : {before - step, before + step}) {
      if (at < 0 || at >= count || siblings[at] != wanted) continue;
      place = at;
      return;
    }
  }
  place = 0;
}

void HierarchyPlace::Update(const Transform& transform) {
  size_t level = 0;
  for (const Transform* at = &transform; at; at = at->ParentPointer(), ++level) {
    if (level == indices.size()) indices.push_back(0);
    Find(at, Siblings(at->ParentPointer()), indices[level]);
  }
  indices.resize(level);
}

bool HierarchyPlace::operator<(const HierarchyPlace& other) const {
  // Read from the back, the root comes first. A parent's path is the beginning of its child's, so
  // it sorts before it.
  return std::lexicographical_compare(indices.rbegin(), indices.rend(), other.indices.rbegin(), other.indices.rend());
}

}
