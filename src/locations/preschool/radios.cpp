/*
 * Keeps those in the beds awake while the radio plays. Starting it sets isPlaying, OnFrame then
 * opens closed eyes and stops the snoring, and stopping it closes the eyes again. The beds are
 * asked anew each time, so no list of sleepers has to be kept up to date.
 */
#include "locations/preschool/radios.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/beds.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;

void TYCPreschoolClickRadio::OnStarted() {
  for (auto& reference : bedSockets) {
    auto bed = reference.GetTarget<TYSocket>();
    if (Needs(bed, "a socket for each of bedSockets"))
      bed->OnRemovedObject.Add(*this, &TYCPreschoolClickRadio::HandleGotUp);
  }
  Radio::OnStarted();
}

std::vector<Ref<TYECharacterController>> TYCPreschoolClickRadio::Sleepers() const {
  std::vector<Ref<TYECharacterController>> sleepers;
  for (auto& reference : bedSockets) {
    auto bed = reference.GetTarget<TYSocket>();
    if (!bed) continue;
    for (auto& toy : bed->Toys()) {
      if (auto sleeper = toy->GetComponent<TYECharacterController>()) sleepers.push_back(sleeper);
    }
  }
  return sleepers;
}

void TYCPreschoolClickRadio::PlayParticleSystem() {
  Radio::PlayParticleSystem();
  // Without a particle system the radio doesn't count as playing, and nobody is woken.
  isPlaying = static_cast<bool>(ps);
}

// Also who lies down later, is restored or comes back from the drawer.
void TYCPreschoolClickRadio::OnFrame() {
  if (!isPlaying) return;
  for (auto& sleeper : Sleepers()) {
    // Those already awake are passed over, so the eyes are set only when they have closed.
    if (sleeper->visualData.AreEyesOpen()) continue;
    Extensions::ShowEyes(*sleeper, true, true);
    if (auto snoring = sleeper->SleepAudioController()) snoring->Stop();
  }
}

void TYCPreschoolClickRadio::StopParticleSystem() {
  Radio::StopParticleSystem();
  // This is cleared before the eyes are closed, or the next frame would open them again.
  isPlaying = false;
  if (!ps) return;
  for (auto& sleeper : Sleepers()) {
    Extensions::ShowEyes(*sleeper, false, true);
    // The fading runs as a routine of the sleeper, not of the radio.
    if (auto snoring = sleeper->SleepAudioController()) sleeper->StartRoutine(snoring->FadeOutWithDelay(3, 1));
  }
}

// Or they would never blink again.
void TYCPreschoolClickRadio::HandleGotUp(TYSocket&, TYDraggableObject& toy) {
  auto sleeper = toy.GetComponent<TYECharacterController>();
  // Other toys can lie in a bed too, and they have no eyes to reset.
  if (!sleeper) return;
  sleeper->CloseCharacterEyes(false);
  sleeper->OpenCharacterEyes(false);
}

}
