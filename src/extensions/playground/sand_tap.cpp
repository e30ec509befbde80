/*
 * A tap plays the puff and the sound, and removes the object half a second later.
 */
#include "extensions/playground/sand_tap.h"

#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

void TYCBakerySandTap::OnPointerDown(Sender, Vector2) {
  if (auto puff = GetComponent<Extensions::TYEInstantiateParticleSystem>()) puff->Play();
  PlaySound(tapSound, {.volume = 1, .is3D = true, .target = transform});
  // Further taps in that time don't order a second removal.
  if (!HasCalls("DestroySpawn")) CallLater("DestroySpawn", 0.5f);
}

void TYCBakerySandTap::DestroySpawn() { Destroy(&object); }

}
