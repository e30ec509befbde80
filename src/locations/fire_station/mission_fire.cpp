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
  if (FireSize() <= 0.1f) return;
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
  for (auto& flames : GetComponentsBelow<ParticleSystem>(true)) {
    flames->main.startSize = size;
    flames->Play();
  }
  fire->fireHealth = size;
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
