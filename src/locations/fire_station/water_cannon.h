#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

class TYCFireStationTruckWaterLevel;

// The lever of the fire truck's water cannon.
class TYCFireStationWaterCannonLever : public TYInteractive {
 public:
  Ref<TYClickableObject> cannon;  // only stored
  Ref<TYClickableObject> lever;
  Ref<SpriteRenderer> lightOn;
  Ref<Extensions::TYEInstantiateParticleSystem> particleInstantiate;
  Ref<TYCFireStationTruckWaterLevel> waterLever;  // the tank
  Ref<Transform> waterBox;                        // the middle of what it hits
  bool isCalled = false;
  bool isOn = false;
  Vector2 waterSize;
  LayerMask fireLayer;
  Ref<AudioClip> sound;

  void NoWater() { isOn = false; }  // the tank has run dry
};

}
