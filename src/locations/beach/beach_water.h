#pragma once
#include "engine/sound/audio_clip.h"
#include "locations/beach/open_water.h"

namespace Tillory::Custom {

// A lagoon: what falls into it sinks, and rises a little again.
class TYCBeachWater : public OpenWater {
 public:
  Ref<Transform> waterEffectsContainer;
  Ref<SceneObject> wave;
  Ref<AudioClip> splashSound;

 private:
  void Catch(TYDraggableObject& toy) override;
  Ref<SceneObject> Wave() const override { return wave; }
  Ref<Transform> Rings() const override { return waterEffectsContainer; }
  Routine YAnimate(Ref<TYDraggableObject> toy);
};

}
