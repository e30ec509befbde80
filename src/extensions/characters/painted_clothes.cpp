/*
 * Chooses the picture of somebody's painted clothes from their outfit slot, body type and state.
 * It does so once at the start and again whenever the state or the slot's contents change.
 */
#include "extensions/characters/painted_clothes.h"

#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

void TYEPaintedClothes::OnStarted() {
  if (FillFromParent(character) && character->socketData.outfit) {
    character->OnStateChanged.Add(*this, &TYEPaintedClothes::Show);
    character->socketData.outfit->OnReceivedObject.Add(*this, &TYEPaintedClothes::Show);
    character->socketData.outfit->OnRemovedObject.Add(*this, &TYEPaintedClothes::Show);
  }
  Show();
}

void TYEPaintedClothes::Show() {
  auto picture = GetComponent<SpriteRenderer>();
  if (!picture) return;
  auto slot = character ? character->socketData.outfit : nullptr;
  bool sits = character && character->charState() == CharState::Sitting;
  bool isBaby = character && character->bodyType == CharacterBodyType::Baby;
  // The order decides: a filled slot hides the picture, and a sitting baby gets the baby's.
  picture->sprite = slot && slot->FirstToy() ? nullptr : isBaby ? baby : sits ? sitting : standing;
}

}
