#pragma once
#include "core/behaviour.h"
#include "engine/sound/audio_clip.h"
#include "extensions/toys/water.h"

namespace Tillory::Custom {

// A lagoon: what falls into it sinks, and rises a little again.
class TYCBeachWater : public TYBehaviour, public Extensions::IWater {
 public:
  Ref<Transform> waterEffectsContainer;
  Ref<SceneObject> wave;  // a ring whose picture can be made wider
  Ref<AudioClip> splashSound;

 private:
  struct Ring {
    Ref<TYDraggableObject> toy;
    Ref<SceneObject> ring;
    float height;  // at which it floats
  };

  Routine OnStarted();
  void OnFrame();
  void OnBeforeSave();
  void HandleCollision(Sender, const Contact& contact);
  Routine YAnimate(Ref<TYDraggableObject> toy);
  void AddWaterEffect(TYDraggableObject& toy, float height);
  bool IsHere(const Ring& ring) const;

  std::vector<Ring> rings;
};

}
