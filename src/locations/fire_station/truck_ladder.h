#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// The fire truck's ladder, which its lever raises and lowers.
class TYCFireStationFireTruckLadder : public TYBehaviour {
 public:
  Ref<Transform> ladder;
  Ref<TYClickableObject> lever;
  Ref<SpriteRenderer> ladderUpIndicator, ladderDownIndicator;
  Ref<Transform> bucket;  // stays level
  bool isOpen = false;    // raised, or on the way there
  bool isPlaying = false;
  Ref<AudioClip> sound;

  void OnPointerDown() { isOpen = !isOpen; }  // unless it moves
};

}
