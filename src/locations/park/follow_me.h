#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Custom {

// Takes others along without being their parent, so that they keep their own angle and size: the cabins at a wheel's
// rim.
class TYCFrosk1FollowMe : public TYBehaviour {
 public:
  std::vector<RComponent> targets;  // transforms

 private:
  void OnLateFrame();  // when all has moved
};

}
