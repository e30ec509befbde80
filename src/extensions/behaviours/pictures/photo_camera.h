#pragma once
#include "extensions/characters/props/over_head.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Extensions {

// Held to somebody's face it flashes, and its spawner hands out a ready-made picture.
class TYEPhotoCamera : public TYEOnOverHeadFlippingObjects {
 public:
  [[needed]] Ref<SceneObject>
      picturesPool;                  // what shows below it falls when the camera is let go: the spawner's target
  int32_t minimumLayerOrder = 30;    // of a new picture
  bool photosStickToCamera = false;  // they slide out and hang, or else they fall at once
  float tweenPicsBy = -0.35f;

  // For handing out the pool's pictures in turn, without the spawner.
  int32_t _counter = 0;             // how many are out
  std::vector<int32_t> _generated;  // which, the oldest first
  std::vector<Ref<TYDraggableObject>> _pics;

 protected:
  void OnStarted() override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

  void setPics();
  void generateDraggablePicture();  // with the last one the oldest comes back

 private:
  void Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& picture);
  void TakePicture(TYSocket& face);
  void toggleItem(TYDraggableObject& picture);
  void DropPictures();
  int generateUniqueRandom();  // -1 when all are out

  Ref<TYClickSpawner> spawner;
};

}
