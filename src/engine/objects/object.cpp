/*
 * Gives each object an id and an entry in the table that references read. ClassInfo::Make leaves
 * the class in a static variable, where the constructor picks it up before it claims an entry.
 * Forget empties the entry for the next object.
 */
#include "engine/objects/object.h"

#include <cassert>
#include <memory>
#include <vector>

#include "engine/objects/event.h"
#include "engine/objects/registry.h"

namespace Tillory {

static Object* const noTarget = nullptr;

namespace {
// The table behind all references. Entry 0 is what an empty reference reads.
struct Slots {
  std::vector<uint32_t> free;
  uint32_t count = 1;
  uint32_t capacity = 1;
  int32_t lastId = 0;
};
Slots& GetSlots() {
  static auto* table = std::make_unique<Slots>().release();  // the last objects may go after it at exit
  return *table;
}
}

static ClassInfo* classBeingMade = nullptr;

// Never freed: references may outlive everything else at exit.
alignas(16) static char firstSlot[16] = {};
Object::Slot* Object::slots = reinterpret_cast<Object::Slot*>(firstSlot);

Object::Object() : type(std::exchange(classBeingMade, nullptr)) {
  assert(type && "Objects are made by their class: New<T>() or AddComponent<T>()");
  Slots& table = GetSlots();
  if (table.free.empty()) {
    if (table.count == table.capacity) {
      uint32_t capacity = std::max(1024u, table.capacity * 2);
      auto* grown = static_cast<Slot*>(std::calloc(capacity, sizeof(Slot)));
      std::copy(slots, slots + table.count, grown);
      // The very first table is the static firstSlot, which didn't come from calloc and must not
      // be freed.
      if (table.capacity > 1) std::free(slots);
      slots = grown;
      table.capacity = capacity;
    }
    slot = table.count++;
  } else {
    // Old references to a reused entry still read as none, because they carry another id.
    slot = table.free.back();
    table.free.pop_back();
  }
  id = ++table.lastId;
  slots[slot] = {this, id};
}

Object::~Object() {
  // Forgetting twice would put the entry on the free list twice, and two objects would share it.
  if (exists) Forget();
}

void Object::Forget() {
  exists = false;
  slots[slot] = {noTarget, 0};
  GetSlots().free.push_back(slot);
}

Object* ClassInfo::Make() const {
  assert(make);
  classBeingMade = const_cast<ClassInfo*>(this);
  return make();
}

EventBase::Observer EventBase::observer = nullptr;

}
