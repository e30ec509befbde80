#pragma once
#include "engine/content/asset.h"

namespace Tillory {

// How a surface is drawn; shared by all that use it.
class Material : public Asset {
 public:
  std::string shader = "sprite";
};

}
