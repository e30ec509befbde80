/*
 * Keeps a fire's flames and crackle in step with one number, the fireHealth of the TYEFire on the
 * same object. SetFireSize writes that number or stops the fire, OnLateFrame reads it back and
 * scales the particles, and the end event silences the sound.
 */
#include "locations/fire_station/mission_fire.h"

#include "engine/physics/collider.h"
#include "extensions/household/fire.h"

namespace Tillory::Custom {

Ref<Extensions::TYEFire> TYCMissionFire::Fire() const { return GetComponent<Extensions::TYEFire>(); }

// It is as large as it was left.
void TYCMissionFire::OnStarted() {
  auto fire = Fire();
  if (!Needs(fire, "its TYEFire")) return;
  fire->OnFireEnd.Add(*this, &TYCMissionFire::HandleEnd);
  size1 = Random::Range(1.34f, 1.46f);
  size2 = Random::Range(0.34f, 0.46f);
  part = GetComponentsBelow<ParticleSystem>(true);
  if (FireSize() <= 0.1f) return;
  // Writing the size back to itself is what sets the flames playing.
  SetFireSize(FireSize());
  SetSound(true);
}

float TYCMissionFire::FireSize() const {
  auto fire = Fire();
  return Needs(fire, "its TYEFire") ? fire->fireHealth : 0;
}

void TYCMissionFire::SetFireSize(float size) {
  auto fire = Fire();
  if (!Needs(fire, "its TYEFire")) return;
  size = Clamp01(size);
  if (size <= 0.1f) {
    fire->StopFire(0.5f);
    return;
  }
  for (auto& flames : part) {
    if (flames) flames->Play();
  }
  fire->fireHealth = size;
}

// They shrink with it, also when an extinguisher puts it out.
void TYCMissionFire::OnLateFrame() {
  // The exchange stores the new size and returns the old one, so an unchanged size ends here.
  if (std::exchange(shownSize, FireSize()) == FireSize()) return;
  for (size_t i = 0; i < part.size(); ++i) {
    // At size 0.5, a size1 of 1.4 gives 0.7, a size2 of 0.4 gives 0.2, and later systems get 0.5.
    if (part[i]) part[i]->main.startSize = shownSize * (i == 0 ? size1 : i == 1 ? size2 : 1);
  }
}

void TYCMissionFire::SetSound(bool play) {
  auto fire = Fire();
  if (!play || !fire) return crackle.Stop();
  crackle.SetClip(fire->sound);
  crackle.KeepPlaying();
}

void TYCMissionFire::SetBox(bool isOn) {
  if (auto box = GetComponent<BoxCollider>(); Needs(box, "its box")) box->SetEnabled(isOn);
}

}
