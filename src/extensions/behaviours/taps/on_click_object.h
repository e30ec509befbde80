#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sounds/sound_controller.h"

namespace Tillory::Custom {

// A tap switches a group of things on and off: the flames of a burner, the bubbles of a machine. The clip of an
// AudioSource beside it loops from a tap that switches them on.
class TYCHomeOnClickObject : public TYInteractive {
 public:
  enum class Mode { SetActive, SetCollider };

  std::vector<Ref<SceneObject>> sceneobjects;  // of those with an effect of their own, that is switched
  Ref<TYCHomeSoundController> soundController;
  bool isActive = false;
  Mode mode = Mode::SetActive;

  void PointerDown();

 protected:
  void OnPointerDown(Sender, Vector2) override { PointerDown(); }

 private:
  void OnStarted();
  void Apply(SceneObject& member);

  OwnSound aud{*this, {.loop = true}};
};

// Lets an effect send out particles or no more, and notes that in its isPlaying. Particles that can be popped stay so
// for one more round.
void SwitchEmission(Extensions::TYEInstantiateParticleSystem& effect, bool isOn);

}
