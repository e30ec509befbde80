#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// A megaphone: whoever takes it into a hand says something through it, another thing each time.
class TYEVoiceAmp : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<AudioClip>> maleVoices, femaleVoices;  // the first four
  bool loopSound = false;                                           // until it leaves the hand
  bool is3D = false;                                                // heard from in front of the camera
  Ref<TYEInstantiateParticleSystem> instPart;
  bool voiceIsPlaying = false;  // somebody has spoken since it was taken

 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void PlayMySound(const std::vector<Ref<AudioClip>>& voices);
  void OnBeforeSave();

  OwnSound voice{*this};
  size_t soundCount = 0;  // for men and women together
};

}
