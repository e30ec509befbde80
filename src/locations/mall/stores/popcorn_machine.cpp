/*
 * Answers a press by asking the base class to fill the box, and only when that succeeds do the
 * particles, the event and the sound follow.
 */
#include "locations/mall/stores/popcorn_machine.h"

#include "locations/mall/stores/machine_parts.h"

namespace Tillory::Custom {

void TYCStoresSimplePopcornMachine::OnStarted() {
  ListenToSocket();
  if (popcornButton) popcornButton->OnPointerDown.Add(*this, &TYCStoresSimplePopcornMachine::HandlePopcornButton);
  if (popcornInst) popcornParticleSystem = popcornInst->ParticleSystem();
}

void TYCStoresSimplePopcornMachine::HandlePopcornButton() {
  // The cast carries only the number over, so the two enums have to agree in their values, not
  // just in their names.
  if (!FillBox(static_cast<PopcornColour>(selectedPopcornColor), popcornSprite)) return;
  if (popcornParticleSystem) popcornParticleSystem->Play();
  OnPopcornGenerated();
  PlaySound(loopSound, {.volume = 1, .is3D = true, .target = transform});
}

void TYCStoresSimplePopcornMachine::ShowRunning(bool isRunning) { ShowOnOrOff(isRunning, machineOn, machineOff); }

void TYCStoresSimplePopcornMachine::OnBeforeSave() {
  if (popcornParticleSystem) popcornParticleSystem->Stop();
  PopcornMachine::OnBeforeSave();
}

}
