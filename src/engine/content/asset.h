#pragma once
#include <string>

#include "engine/objects/object.h"

namespace Tillory {

// What scenes refer to and share: pictures, sounds, settings. The number is the same for ever; saves hold it.
class Asset : public Object {
 public:
  std::string name;
  int32_t number = 0;
};

}
