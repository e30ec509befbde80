#pragma once
#include "core/pool/references.h"
#include "core/touch/clickable.h"
#include "engine/sound/audio_source.h"

namespace Tillory::Custom {

// A hush switch: a press turns down what sounds below some objects, the next one turns it up again.
class TYCMallSoundBlock : public TYBehaviour {
 public:
  Ref<TYClickableObject> clickable;
  std::vector<RSceneObject> checkobjects;
  float soundMultiplier = 0.25f;
  bool isBlocked = false;

  void SetSounds(bool value);
  void BlockSounds();
  void UnBlockSounds();

 private:
  struct Sound {
    Ref<AudioSource> audio;
    float volume;  // as it was
  };

  Routine OnStarted();
  void Clickable_OnPointerDown() { SetSounds(!isBlocked); }

  std::vector<Sound> sounds;
};

}
