#pragma once
#include "engine/engine.h"

namespace Tillory::Core {

// What other objects find this one by again after a save, a load or a journey to another app. All copies of one kind
// of pooled object share their ID.
class TYIdentifier : public Behaviour {
 public:
  int32_t ID = 0;
};

// A number that stands for an object with that identifier.
struct TYIdentifierHolder {
  int32_t ObjectID = 0;
};

}
