/*
 * Turns the numbers in a save back into what they stand for: components through one table for the
 * whole program, filled as they are restored, assets through Resources.
 */
#include "save/saved_references.h"

#include <unordered_map>

#include "engine/content/resources.h"

namespace Tillory::FastSerializer {

static std::unordered_map<int32_t, Ref<Component>>& GetRestoredComponents() {
  static std::unordered_map<int32_t, Ref<Component>> components;
  return components;
}

void ComponentDictionary::AddComponentReference(int32_t savedId, Component& component) {
  GetRestoredComponents()[savedId] = component;
}

Component* ComponentDictionary::GetComponentReference(int32_t savedId) {
  auto& all = GetRestoredComponents();
  auto found = all.find(savedId);
  return found == all.end() ? nullptr : found->second.Get();
}

void ComponentDictionary::Clear() { GetRestoredComponents().clear(); }

uint32_t AssetReferences::GetHash(const Object& asset) { return static_cast<uint32_t>(Resources::NumberOf(asset)); }

Object* AssetReferences::GetReference(uint32_t hash, const ClassInfo& type) {
  // The casts keep all bits: number -5 is saved as 4294967291 and comes back as -5; 0 is no asset.
  return hash ? Resources::Find(static_cast<int32_t>(hash), type) : nullptr;
}

}
