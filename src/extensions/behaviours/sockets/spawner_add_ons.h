#pragma once
#include "core/pool/click_spawner.h"

namespace Tillory::Custom {

// A plate of samples: it lays things out by itself, every now and then, or whenever all of them are back.
class TYCMallSpawnAfterDestroy : public TYClickSpawner {
 public:
  int32_t startCount = 0;  // how many lie in the pool when all are back

  bool IsPoolFull() const;

 protected:
  void OnStarted() override;

 private:
  Routine GenerateByTime();
  Routine Generate(float delay);
  void HandleCameBack();
};

// Beside a spawner: each new thing pushes out those that lie in its place.
class TYCMallSpawnerDiscardLast : public TYBehaviour {
 private:
  void OnStarted();
  void PushOutOthers(Sender spawner, TYDraggableObject& newest);
};

}
