/*
 * Finds assets by number through a table built from the entries when first needed.
 */
#include "core/rooms/runtime_resources.h"

#include <charconv>

#include "engine/content/resources.h"

namespace Tillory::Custom {

Object* TYRuntimeResources::LoadFromID(uint32_t id, const ClassInfo& type) {
  if (entrysTable.size() != entrys.size()) {
    entrysTable.clear();
    for (auto& entry : entrys) {
      uint32_t number = 0;
      const char* end = entry.fileName.data() + entry.fileName.size();
      // The number must reach the end of the name: "12" is entered under 12, while "12a" stops at
      // the letter and is left out.
      if (std::from_chars(entry.fileName.data(), end, number).ptr == end) entrysTable[number] = entry.fileName;
    }
  }
  auto found = entrysTable.find(id);
  return found == entrysTable.end() ? nullptr : Resources::Find(found->second, type);
}

}
