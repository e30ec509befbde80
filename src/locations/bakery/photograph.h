#pragma once
#include "extensions/behaviours/pictures/photo.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Custom {

// Prints what is to the left of a toy camera, wherever that was carried. The photograph drops out there.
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
