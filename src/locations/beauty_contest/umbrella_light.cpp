/*
 * Two switches change two flags, and Show turns these into what is seen, with just one of the
 * three pictures active at a time.
 */
#include "locations/beauty_contest/umbrella_light.h"

namespace Tillory::Custom::BeautyContest {

void TYCBeautyContestUmbrellaLight::OnStarted() {
  lightClickable->OnPointerDown.Add(*this, &TYCBeautyContestUmbrellaLight::HandleLightClickable);
  closeClickable->OnPointerDown.Add(*this, &TYCBeautyContestUmbrellaLight::HandleCloseClickable);
  Show();
}

void TYCBeautyContestUmbrellaLight::HandleLightClickable() {
  if (!isOpen) return;
  isOn = !isOn;
  PlaySound(isOn ? onSound : offSound, {.is3D = true, .target = transform});
  Show();
}

void TYCBeautyContestUmbrellaLight::HandleCloseClickable() {
  isOpen = !isOpen;
  // Cleared both on opening and on shutting, so an umbrella that was shut while lit opens dark.
  isOn = false;
  PlaySound(isOpen ? openSound : closeSound, {.is3D = true, .target = transform});
  Show();
}

void TYCBeautyContestUmbrellaLight::Show() {
  umbrellaClosed->SetActive(!isOpen);
  umbrellaLightOff->SetActive(isOpen && !isOn);
  umbrellaLightOn->SetActive(isOpen && isOn);
  lightClickable->SetCollider(isOpen);
}

}
