#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {

// Beside something that can be touched: it leaves a part of its collider to what lies behind.
class ITouchFilter {
 public:
  virtual ~ITouchFilter() = default;
  virtual bool LetsThrough(Vector2 position) const = 0;
};

}
