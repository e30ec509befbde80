/*
 * Turns saved numbers back into objects in memory. Restored components are kept in one table by
 * their saved id until Clear empties it. Assets go by a hash instead: GetHash finds it while
 * saving and also hands sprites and sounds to the lists of shared ones, and GetReference leads
 * from the hash back to the asset.
 */
#include "save/stream/saved_references.h"

#include <charconv>
#include <unordered_map>

#include "engine/content/resources.h"
#include "save/travel/shared_sounds.h"
#include "save/travel/shared_textures.h"

namespace Tillory::FastSerializer {

static std::unordered_map<int32_t, Ref<Component>>& GetRestoredComponents() {
  static std::unordered_map<int32_t, Ref<Component>> components;
  return components;
}
static bool hasClashes = false;

void ComponentDictionary::AddComponentReference(int32_t savedId, Component& component) {
  // A second component with the same id replaces the first and raises the flag: when A and then B
  // come with 40, lookups give B.
  auto [entry, isNew] = GetRestoredComponents().try_emplace(savedId, component);
  if (isNew) return;
  hasClashes = true;
  entry->second = component;
}

bool ComponentDictionary::HasClashes() { return hasClashes; }

Component* ComponentDictionary::GetComponentReference(int32_t savedId) {
  auto& all = GetRestoredComponents();
  auto found = all.find(savedId);
  return found == all.end() ? nullptr : found->second.Get();
}

void ComponentDictionary::Clear() {
  GetRestoredComponents().clear();
  hasClashes = false;
}

// What came from other apps has its number for a name.
static uint32_t NumberFromName(const std::string& name) {
  uint32_t number = 0;
  auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
  // The whole name must be a number: "123" gives 123, while "12x" or a number beyond 32 bits gives
  // 0.
  return error == std::errc() && end == name.data() + name.size() ? number : 0;
}

uint32_t AssetReferences::GetHash(const Object& asset) {
  auto hash = static_cast<uint32_t>(Resources::NumberOf(asset));
  if (asset.Class().IsA(ClassTable<Sprite>::info)) {
    auto& sprite = static_cast<const Sprite&>(asset);
    // Without a number among the resources, the name decides, and nothing is added to the shared
    // list.
    if (hash == 0) return NumberFromName(sprite.name);
    // Sheets are too large to travel.
    if (sprite.texture && !sprite.texture->name.starts_with("SpriteAt"))
      SpritesList::AddSpriteToList(hash, sprite, SoundList::isExporting);
  } else if (asset.Class().IsA(ClassTable<AudioClip>::info)) {
    auto& clip = static_cast<const AudioClip&>(asset);
    if (hash == 0) return NumberFromName(clip.name);
    if (SoundList::isExporting) SoundList::AddSoundToList(hash, clip);
  }
  return hash;
}

Object* AssetReferences::GetReference(uint32_t hash, const ClassInfo& type) {
  if (hash == 0) return nullptr;
  // The app's own come first: they may have been drawn anew since they were laid out for others.
  if (Object* own = Resources::Find(static_cast<int32_t>(hash), type)) return own;
  // The class must be exactly this one; a class derived from it ends at nullptr.
  if (&type == &ClassTable<Sprite>::info) return SpritesList::GetSpriteFromHash(hash).Get();
  if (&type == &ClassTable<AudioClip>::info) return SoundList::GetSoundFromHash(hash).Get();
  return nullptr;
}

}
