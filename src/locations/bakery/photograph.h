#pragma once
#include "extensions/behaviours/pictures/photo.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Custom {

// Prints what a toy camera takes: the photograph drops out where that camera is.
class TYCBakeryPhotograph : public TYCMallPhoto {
 public:
  [[needed]] Ref<TYClickSpawner> spawner;

  Event<> OnPhotoTaken;

  void SpawnPhoto(Ref<TYDraggableObject> camera);

 protected:
  void OnStarted() override;

 private:
  void Spawner_OnDraggableSpawned(Sender, TYDraggableObject& photo);

  Ref<TYDraggableObject> photoCamera;  // that took the last one
};

}
