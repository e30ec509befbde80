#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Custom::Hospital {

// Beside a spawner: fetches back what it has handed out, one at each call.
class TYCClickSpawnReset : public TYBehaviour {
 public:
  std::vector<Ref<TYDraggableObject>> list;  // what lay in the pool at first

  void ResetOne();

 private:
  void OnStarted();

  Ref<TYClickSpawner> spawn;
  size_t num = 0;  // whose turn it is
};

}
