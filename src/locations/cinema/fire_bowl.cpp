/*
 * The tap switch it builds on works with the flag, the sound and the flames that this class gives
 * it.
 */
#include "locations/cinema/fire_bowl.h"

#include "core/optional_parts.h"

namespace Tillory::Custom::Cinema {

void TYCCinemaStartStopFire::OnStarted() {
  // Lights it once: later starts find firstStartSettings true and keep isOn.
  if (!std::exchange(firstStartSettings, true)) isOn = true;
  ac.SetVolume(soundVolume);
  if (auto flames = partInst ? partInst->ParticleSystem() : nullptr; flames && setColorForParticle)
    flames->main.startColor = colorForParticle;
  TapSwitch::OnStarted();
}

void TYCCinemaStartStopFire::Show() { PlayOrStop(partInst, isOn); }

}
