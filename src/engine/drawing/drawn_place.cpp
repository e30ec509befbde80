/*
 * Tells which of two objects is drawn in front, without drawing them. Each object gets a list of
 * levels from its outermost sorting group in to its own picture. Compare goes down both lists to
 * the first level where they part, and decides there by rank, then depth, then place in the
 * hierarchy.
 */
#include "engine/drawing/drawn_place.h"

#include "engine/drawing/renderer.h"
#include "engine/drawing/sorting_group.h"

namespace Tillory {

static const SortingGroup* GroupOn(const Transform& at) {
  const SortingGroup* group = at.object.GetComponent<SortingGroup>().Get();
  return group && group->IsEnabled() ? group : nullptr;
}

static const Renderer* FirstPictureOf(const Transform& at) {
  const Renderer* picture = at.object.GetComponent<Renderer>().Get();
  if (picture && picture->IsEnabled()) return picture;
  for (const Transform* child : at.Children()) {
    // A child with a group of its own is sorted by that group, so its pictures can't stand for
    // this object.
    if (!child->object.IsActive() || GroupOn(*child)) continue;
    if (const Renderer* below = FirstPictureOf(*child)) return below;
  }
  return nullptr;
}

DrawnPlace::DrawnPlace(const SceneObject& object) {
  if (auto* picture = FirstPictureOf(object.transform)) {
    levels.push_back(
        {&picture->transform, SortingLayers::Rank(picture->SortingLayerID(), picture->sortingOrder), true});
  } else {
    levels.push_back({&object.transform, SortingLayers::Rank(SortingLayers::byDefault, 0), false});
  }
  for (const Transform* at = &object.transform; at; at = at->ParentPointer()) {
    if (auto* group = GroupOn(*at))
      levels.push_back({at, SortingLayers::Rank(group->SortingLayerID(), group->sortingOrder), true});
  }
  std::reverse(levels.begin(), levels.end());
}

int DrawnPlace::Compare(const DrawnPlace& other) const {
  for (size_t i = 0; i < std::min(levels.size(), other.levels.size()); ++i) {
    const Level &a = levels[i], &b = other.levels[i];
    // Both are in the same group, so what lies further in decides.
    if (a.transform == b.transform) continue;
    if (a.rank != b.rank) return a.rank > b.rank ? 1 : -1;
    float z = a.transform->Position().z, otherZ = b.transform->Position().z;
    // The smaller z is nearer to the viewer.
    if (z != otherZ) return z < otherZ ? 1 : -1;
    if (a.isDrawn != b.isDrawn) return a.isDrawn ? 1 : -1;
    // Neither shows anything, so neither is in front.
    if (!a.isDrawn) return 0;
    HierarchyPlace place, otherPlace;
    place.Update(*a.transform);
    otherPlace.Update(*b.transform);
    return otherPlace < place ? 1 : -1;
  }
  return 0;
}

}
