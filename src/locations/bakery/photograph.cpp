/*
 * Takes a photograph with a toy camera: SpawnPhoto sets up the lens and asks for a sheet, and the
 * spawner's event has that sheet filled, moved to the toy and dropped.
 */
#include "locations/bakery/photograph.h"

#include "core/pool/click_spawner.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

void TYCBakeryPhotograph::OnStarted() {
  TYCMallPhoto::OnStarted();
  spawner->OnDraggableSpawned.Add(*this, &TYCBakeryPhotograph::Spawner_OnDraggableSpawned);
}

void TYCBakeryPhotograph::SpawnPhoto(Ref<TYDraggableObject> camera) {
  constexpr float distance = 2.65f;
  photoCamera = camera;
  if (auto lens = camera && rCamera.IsAssigned() ? rCamera.Target() : nullptr) {
    Vector3 place = lens->transform.Position();
    // Only x follows the toy: at 10 the lens goes to 7.35, with its own height and depth.
    lens->transform.SetPosition({camera->WorldPositionX() - distance, place.y, place.z});
  }
  // Comes after the lens and photoCamera are set, since the spawn handler relies on both.
  spawner->GenerateNewItem();
  OnPhotoTaken();
}

void TYCBakeryPhotograph::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& photo) {
  Capture(photo, 1);
  if (photoCamera) photo.SetWorldPosition(photoCamera->WorldPosition());
  photo.BeginDrop();
}

}
