#pragma once
#include <unordered_map>

#include "core/start/manager.h"
#include "engine/drawing/sprite.h"

namespace Tillory::Custom {

// Knows the assets that rooms load when the camera comes and give back when it leaves.
class TYRuntimeResources : public ManagerSingleton<TYRuntimeResources> {
 public:
  // An asset whose name is its number.
  struct ResourceEntry {
    std::string originalFile, currentFile;
    std::string fileName;
  };

  Ref<Sprite> transparentSprite;  // shown in place of what was given back
  std::vector<ResourceEntry> entrys;

  // nullptr when there is none of that number and class.
  Object* LoadFromID(uint32_t id, const ClassInfo& type);
  // Whether it may go. Pictures that nobody sees leave the memory by themselves: others may still show this one.
  bool Unload(const Object* asset) const { return asset && transparentSprite != asset; }

 private:
  std::unordered_map<uint32_t, std::string> entrysTable;
};

}
