#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Test {

// Shows the way to things that a load may replace.
class Signpost : public TYBehaviour {
 public:
  RSceneObject place;
  std::vector<RComponent> doors;
};

}
