#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {
class TYESpriteAnimation;
}

namespace Tillory::Custom {

// A bat that flaps: a tap starts the TYESpriteAnimation beside it, with a sound. One that loops stops at the next tap.
class TYCHomeSpriteAnimation : public TYInteractive {
 public:
  Ref<AudioClip> sound;
  float volume = 1;
  bool is3D = true;
  bool loop = true;  // the sound; it ends with the animation all the same
  float delay = 0;   // of the sound, in seconds

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void PlaySound();
  void StopSound();

  Ref<Extensions::TYESpriteAnimation> spriteAnimation;
  std::optional<OwnSound> voice;
};

}
