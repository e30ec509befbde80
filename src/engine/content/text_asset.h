#pragma once
#include "engine/content/asset.h"

namespace Tillory {

// A JSON file as it lies in content/.
class TextAsset : public Asset {
 public:
  std::string text;
};

}
