#pragma once

namespace Tillory::Extensions {

// Marks a component as water: what lies below its object is in there.
class IWater {
 public:
  virtual ~IWater() = default;
};

}
