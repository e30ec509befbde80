/*
 * Makes identifiers known to the pool manager, fills in their flags once and searches the scene's
 * transforms for a number.
 */
#include "core/pool/identifier.h"

#include "core/pool/pool_manager.h"
#include "core/rewards/gifts.h"
#include "core/utilities.h"
#include "save/travel/share_item.h"

namespace Tillory::Core {

void TYIdentifier::OnCreated() {
  // With no pool manager added stays false, so a later call can still make it known. Once it is
  // true, calling again changes nothing.
  if (added || !TYPoolManager::Instance()) return;
  TYPoolManager::Instance()->AddItem(*this);
  UpdateFlagsIfRequired();
  added = true;
}

void TYIdentifier::OnDestroyed() {
  if (std::exchange(added, false) && TYPoolManager::Instance()) TYPoolManager::Instance()->RemoveItem(*this);
}

void TYIdentifier::UpdateFlagsIfRequired() {
  if (HaveFlag(IdentifierFlags::FlagsAreSet)) return;
  flags = IdentifierFlags::FlagsAreSet;
  if (GetComponent<TYShareItem>()) AddFlag(IdentifierFlags::ShareItem);
  if (GetComponent<TYGiftItem>()) AddFlag(IdentifierFlags::GiftItem);
}

Ref<SceneObject> TYIdentifier::FindFromID(int32_t id, const Ref<Transform>& transform) {
  if (transform) return FindRecurent(*transform, id);
  for (Transform* root : Scene::Current().Roots()) {
    if (auto found = FindRecurent(*root, id)) return found;
  }
  return nullptr;
}

// Depth first: if the first child's grandchild and the second child both have the ID, the
// grandchild is found.
Ref<SceneObject> TYIdentifier::FindRecurent(const Transform& transform, int32_t id) {
  auto identifier = TYUtilities::GetIdentifier(transform);
  if (identifier && identifier->ID == id) return transform.object;
  for (Transform* child : transform.Children()) {
    if (auto found = FindRecurent(*child, id)) return found;
  }
  return nullptr;
}

}
