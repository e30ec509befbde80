#pragma once
#include "core/interactive.h"
#include "core/pool/click_spawner.h"

namespace Tillory::Custom {

// A tap turns its valve, and one candy slides out. The next one comes when that is taken.
class TYCStoresCandyWall : public TYInteractive {
 public:
  RSceneObject valve;
  [[needed]] Ref<TYClickSpawner> candySpawner;  // its spawnTarget slides down from its local origin

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void SlideOut();
};

}
