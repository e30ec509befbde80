#pragma once
#include "core/behaviour.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Grandparents {

// A radio with two buttons to tune it. Each press plays the next track or the one before, and lights the station beside
// the last one; beyond the end of the row the radio goes off. It is off after a restart.
class TYCGrandparentsRadioController : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<Transform>> buttons;      // the stations, each with two pictures: dark and lit
  [[needed]] Ref<TYClickableObject> left, right;       // forwards, and back
  Ref<AudioClip> button, leftSound, rightSound;        // the click of both, and what follows it
  Ref<Extensions::TYEInstantiateParticleSystem> part;  // while it plays
  [[needed]] std::vector<Ref<AudioClip>> radioSounds;
  int32_t soundToPlay = 0;  // among those
  int32_t previous = 0;     // only stored: the station that was lit before
  int32_t current = 0;      // the one that is lit

 private:
  void OnStarted();
  void HandlePointerLeft() { Tune(1, leftSound); }
  void HandlePointerRight() { Tune(-1, rightSound); }
  void Tune(int step, const Ref<AudioClip>& sound);
  void ChangeSprites(int index);
  int ActivatedSprite(bool swap) const;  // the first that is lit, or the last; -1 without any

  bool hasBeenClicked = false;
  OwnSound ac{*this, {.loop = true}};
};

}
