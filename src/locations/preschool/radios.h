#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/sounds/sound_controller.h"
#include "extensions/behaviours/taps/sprite_cycle.h"
#include "extensions/behaviours/taps/tap_answers.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// The bedroom's radio: while it plays, all in its beds are awake, and when it falls silent they go to sleep.
class TYCPreschoolClickRadio : public TYCHomeOnClickAudios {
 public:
  std::vector<RComponent> bedSockets;

  void PlayParticleSystem() override;
  void StopParticleSystem() override;

 protected:
  void OnStarted() override;

 private:
  void OnFrame();
  void HandleGotUp(TYSocket& bed, TYDraggableObject& toy);
  std::vector<Ref<Extensions::TYECharacterController>> Sleepers() const;

  bool isPlaying = false;
};

// Shows another picture at each tap.
class TYCPreschoolRadio : public Extensions::SpriteCycle {};

class TYCPreschoolSoundManager : public TYCHomeSoundController {};

}
