#pragma once
#include "core/pool/references.h"
#include "engine/drawing/sprite.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/sockets/spawner_recycler.h"

namespace Tillory::Core {
class TYConstantSpawner;
}

// The counter with tubs of ice cream and cones that never run out.
namespace Tillory::Custom::Beach {

// A tub of ice cream. An empty spoon called "spoon_icecream" that is held over it takes a ball; other food on cutlery
// takes on its colour.
class TYCIceCreamScoop : public TYBehaviour {
 public:
  float spoonDelay = 0.5f;  // seconds
  [[needed]] Ref<Sprite> iceCreamSprite;
  Color iceCreamColor;
  Ref<AudioClip> takeSound;

 private:
  void OnStarted();
  void HandleOnDraggableHoldHover(Sender sender, TYDraggableObject& toy, Vector2 position);

  Ref<TYHovering> hover;
};

// Beside the spawner that fills a cone holder: lays out food of more than three states as partly eaten, and throws
// whatever isn't called "cone" out of the holder.
class TYCIcecreamSpawnerHelper : public TYBehaviour {
 private:
  void OnStarted();
  void HandleOnDraggableSpawned(Sender sender, TYDraggableObject& toy);
  void HandleTargetSocketOnReceivedObject(TYSocket& holder, TYDraggableObject& toy);
};

class TYCBeachConstantSpawnerRecycler : public Extensions::SpawnerRecycler {
 public:
  std::vector<RSceneObject> spawnedList;

 private:
  std::vector<RSceneObject>& Rotation() override { return spawnedList; }
};

}
