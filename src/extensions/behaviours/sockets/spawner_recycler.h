#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Core {
class TYSpawnerBase;
}

namespace Tillory::Extensions {

// The base of those beside a spawner that never runs out: as its last thing goes out, the one that has been out longest
// comes back, but for what is in use. Its pool holds six or more, or a child sees things vanish.
class SpawnerRecycler : public TYBehaviour {
 protected:
  SpawnerRecycler() = default;
  virtual std::vector<RSceneObject>& Rotation() = 0;  // all that it hands out; the first one comes back next

  virtual Routine OnStarted();

 private:
  void HandleDraggableSpawned(Sender sender, TYDraggableObject& newest);
  void HandleFoundEmpty() { BringOneBack(nullptr); }
  void BringOneBack(const Ref<TYDraggableObject>& newest);

  Ref<TYSpawnerBase> spawner;
};

}
