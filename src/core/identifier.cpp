/*
 * Looks for an object by its ID, depth first and each parent before its children, so of several
 * that share an ID the first one met is returned. A given transform limits the search to its own
 * branch.
 */
#include "core/identifier.h"

#include "core/utilities.h"

namespace Tillory::Core {

Ref<SceneObject> TYIdentifier::FindFromID(int32_t id, const Ref<Transform>& transform) {
  if (transform) return FindRecurent(*transform, id);
  for (Transform* root : Scene::Current().Roots()) {
    if (auto found = FindRecurent(*root, id)) return found;
  }
  return nullptr;
}

Ref<SceneObject> TYIdentifier::FindRecurent(const Transform& transform, int32_t id) {
  auto identifier = TYUtilities::GetIdentifier(transform);
  if (identifier && identifier->ID == id) return transform.object;
  for (Transform* child : transform.Children()) {
    if (auto found = FindRecurent(*child, id)) return found;
  }
  return nullptr;
}

}
