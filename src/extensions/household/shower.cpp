/*
 * Turns press, hold and release of a shower head into water, sound and a delayed washing. A press
 * sprays and, with exactly one toy in the tray, moves the bubbles to it and puts off ResetPet by
 * cleanUpDelay. A release before that cancels the call, so the pet stays as it was.
 */
#include "extensions/household/shower.h"

#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom {

void TYCShowerPSPlayer::OnPointerDown(Sender, Vector2) {
  StartParticles();
  if (!petSocket || petSocket->Toys().size() != 1) return;
  if (auto bubbles = psInstBubbles.Target()) {
    bubbles->transform.SetPosition(petSocket->FirstToy()->WorldPosition3());
    if (auto effect = bubbles->GetComponent<TYEInstantiateParticleSystem>()) effect->Play();
  }
  CallLater("ResetPet", cleanUpDelay);
}

void TYCShowerPSPlayer::OnPointerHold(Sender, Vector2) {
  if (auto head = Draggable()) head->UpdateSorting(orderOnHold, SpriteLayer::S_INTERACTIVE);
}

void TYCShowerPSPlayer::OnPointerUp(Sender, Vector2) {
  StopParticles();
  CancelCalls();
  if (hose) hose->layerName = SpriteLayer::S_INTERACTIVE;
}

void TYCShowerPSPlayer::Spray(bool isOn) {
  if (auto water = psInst ? psInst->ParticleSystem() : nullptr) {
    // Release switches off the emission alone, so a press has to switch it on again before it
    // plays.
    water->emission.enabled = isOn;
    if (isOn) water->Play();
  }
  if (isOn)
    _audioController.Play();
  else
    _audioController.Stop();
}

void TYCShowerPSPlayer::ResetPet() {
  auto pet = petSocket ? petSocket->GetComponentBelow<TYEPetController>() : nullptr;
  if (!pet) return;
  pet->ResetDye(true);
  if (pet->bodyType != PetBodyType::Hamster && pet->bodyType != PetBodyType::Bird) pet->ResetPatterns();
  // Skipped just when the pet has dirt patterns and they are already hidden.
  if (!pet->_dirtPatterns || pet->_dirtPatterns->IsActiveSelf()) pet->ResetDirtPatterns();
  pet->ChangeToSit();
  pet->removeShampooPS();
}

}
