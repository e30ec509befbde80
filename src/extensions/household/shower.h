#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/household/hose.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// A shower head that sprays while it is held. A pet in the tray bubbles, and after a while it is clean and undyed.
class TYCShowerPSPlayer : public TYInteractive {
 public:
  Ref<TYEInstantiateParticleSystem> psInst;
  Ref<AudioClip> waterSoundLoop;
  RSceneObject psInstBubbles;  // has an effect of its own, and is moved to the pet
  Ref<TYSocket> petSocket;
  float cleanUpDelay = 2;  // seconds
  Ref<TYEHose> hose;
  int32_t orderOnHold = 0;

  void StartParticles() { Spray(true); }
  void StopParticles() { Spray(false); }
  void ResetPet();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void Spray(bool isOn);

  OwnSound _audioController{*this, waterSoundLoop, {.loop = true}};
};

}
