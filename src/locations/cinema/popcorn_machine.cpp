/*
 * A button press selects the particles, sprite and popcorn of its colour, then asks FillBox for a
 * run. If that agrees, the particles and the sound play. ShowRunning() shuts the lid for the run.
 */
#include "locations/cinema/popcorn_machine.h"

#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_switches.h"

namespace Tillory::Custom::Cinema {

void TYCCinemaPopcornMachine::OnStarted() {
  using Machine = TYCCinemaPopcornMachine;
  ListenToSocket();
  if (redButton) redButton->OnPointerDown.Add(*this, &Machine::HandleRedButton);
  if (yellowButton) yellowButton->OnPointerDown.Add(*this, &Machine::HandleYellowButton);
  if (blueButton) blueButton->OnPointerDown.Add(*this, &Machine::HandleBlueButton);
  // A particle system from one of these holders replaces the one set in the field; without a
  // holder, the field keeps its own.
  if (yellowInst) yellowParticleSystem = yellowInst->ParticleSystem();
  if (redInst) redParticleSystem = redInst->ParticleSystem();
  if (blueInst) blueParticleSystem = blueInst->ParticleSystem();
}

void TYCCinemaPopcornMachine::HandleRedButton() {
  selectedParticle = redParticleSystem, selectedFillPopcorn = redSprite, selectedPopcorn = redPopcorn;
  generatePopcorn(whatPopCornIsSelected::red);
}

void TYCCinemaPopcornMachine::HandleYellowButton() {
  selectedParticle = yellowParticleSystem, selectedFillPopcorn = yellowSprite, selectedPopcorn = yellowPopcorn;
  generatePopcorn(whatPopCornIsSelected::yellow);
}

void TYCCinemaPopcornMachine::HandleBlueButton() {
  selectedParticle = blueParticleSystem, selectedFillPopcorn = blueSprite, selectedPopcorn = bluePopcorn;
  generatePopcorn(whatPopCornIsSelected::blue);
}

void TYCCinemaPopcornMachine::generatePopcorn(whatPopCornIsSelected colour) {
  // A refusal leaves selectedPopcornColor unchanged, though the three selected fields already
  // belong to the new button. The cast keeps the number, blue 0, red 1 and yellow 2, so both enums
  // have to agree on it.
  if (!FillBox(static_cast<PopcornColour>(colour), selectedFillPopcorn)) return;
  selectedPopcornColor = colour;
  if (selectedParticle) selectedParticle->Play();
  PlaySound(loopSound, {.is3D = true, .target = transform});
}

void TYCCinemaPopcornMachine::ShowRunning(bool isRunning) {
  if (!isRunning || !anim) return;
  // A lid already marked closed does not play its closing again. Without toggleAnim there is no
  // mark, so it plays for each run.
  if (!toggleAnim || !toggleAnim->closed) anim->Play("Close", 0);
  if (!toggleAnim) return;
  toggleAnim->closed = true;
  if (auto lid = toggleAnim->GetComponent<BoxCollider>()) SwitchOffFor(*lid, 4);
}

}
