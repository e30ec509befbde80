#pragma once
#include "engine/objects/component.h"

// What a save writes in place of a reference.
namespace Tillory::FastSerializer {

// Restored components by the instance ids that they had when they were saved. All of the
// trees that refer to each other are here before the first of them is filled.
struct ComponentDictionary {
  static void AddComponentReference(int32_t savedId, Component& component);
  static Component* GetComponentReference(int32_t savedId);  // nullptr for 0 and for what was not saved
  static bool HasClashes();  // two had the same id: they were saved in different sessions of the game
  static void Clear();
};

// Pictures, sounds, templates and all other assets, by the number that each keeps for good. 0 is none.
struct AssetReferences {
  static uint32_t GetHash(const Object& asset);
  // nullptr when there is none of that class.
  static Object* GetReference(uint32_t hash, const ClassInfo& type);
};

// While it lives, what is read refers to nothing: nobody fetches pictures only to look at a save.
class WithoutReferences {
 public:
  WithoutReferences() = default;
  ~WithoutReferences() { isOn = before; }
  WithoutReferences(const WithoutReferences&) = delete;

  static inline bool isOn = false;

 private:
  bool before = std::exchange(isOn, true);
};

}
