#include "locations/bakery/photograph.h"

#include "core/pool/click_spawner.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

void TYCBakeryPhotograph::OnStarted() {
  TYCMallPhoto::OnStarted();
  spawner->OnDraggableSpawned.Add(*this, &TYCBakeryPhotograph::Spawner_OnDraggableSpawned);
}

void TYCBakeryPhotograph::SpawnPhoto(Ref<TYDraggableObject> camera) {
  photoCamera = camera;
  spawner->GenerateNewItem();
  OnPhotoTaken();
}

void TYCBakeryPhotograph::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& photo) {
  Capture(photo, 1);
  if (photoCamera) photo.SetWorldPosition(photoCamera->WorldPosition());
  photo.BeginDrop();
}

}
