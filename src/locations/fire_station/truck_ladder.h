#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// The fire truck's ladder, which its lever raises and lowers. This is on the lever.
class TYCFireStationFireTruckLadder : public TYInteractive {
 public:
  [[needed]] Ref<Transform> ladder;
  Ref<TYClickableObject> lever;  // the one on its own object
  Ref<SpriteRenderer> ladderUpIndicator, ladderDownIndicator;
  Ref<Transform> bucket;  // stays level
  bool isOpen = false;    // raised, or on the way there
  bool isPlaying = false;
  Ref<AudioClip> sound;

  void OnPointerDown();  // unless it moves

 protected:
  void OnPointerDown(Sender, Vector2) override { OnPointerDown(); }

 private:
  void OnStarted();
  Routine OpenClose();
  void ShowIndicators();
  void Turn(float degrees);

  OwnSound ac{*this, sound};
};

// Slides along the ladder under a finger on the first button below it, which may lie in front of who stands in it.
class TYCFireStationLadderBucket : public TYBehaviour {
 public:
  Ref<Transform> bucket;  // only stored

 private:
  void OnStarted();
  void HandleOnPointerDrag(TYClickableObject& click, Vector2 position);
};

}
