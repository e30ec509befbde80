#pragma once
#include "core/touch/touch_filter.h"

namespace Tillory::Extensions {

// Beside what is worn behind or around somebody: a finger on the chest before a rucksack, or on the face in a wig,
// takes the person.
class TYETouchThrough : public TYBehaviour, public ITouchFilter {
 public:
  Vector2 size, offset;  // where they are to be seen, measured in the slot

  bool LetsThrough(Vector2 position) const override;
};

}
