#include "extensions/playground/sand_tap.h"

#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

void TYCBakerySandTap::OnStarted() {
  if (auto click = GetComponent<TYClickableObject>())
    click->OnPointerDown.Add(*this, &TYCBakerySandTap::HandlePointerDown);
}

void TYCBakerySandTap::HandlePointerDown() {
  if (auto puff = GetComponent<Extensions::TYEInstantiateParticleSystem>()) puff->Play();
  PlaySound(tapSound, {.volume = 1, .is3D = true, .target = transform});
  if (!HasCalls("DestroySpawn")) CallLater("DestroySpawn", 0.5f);
}

void TYCBakerySandTap::DestroySpawn() { Destroy(&object); }

}
