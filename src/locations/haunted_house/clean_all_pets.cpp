/*
 * Finds the pets of the current scene and cleans or dirties them as state says. GetPets fills the
 * list that the other methods go through, so they reach nobody who came after the last search.
 */
#include "locations/haunted_house/clean_all_pets.h"

#include "engine/objects/scene.h"
#include "engine/time/clock.h"

namespace Tillory::Custom {

void TYCHomeCleanAllPets::OnEnabled() {
  if (playOnEnable) GetPets();
}

void TYCHomeCleanAllPets::GetPets() {
  // Comes before the switch, so even None leaves a fresh list for later calls from outside.
  pets = Scene::Current().FindAll<Extensions::TYEPetController>();
  switch (state) {
    case PetCleanState::None:
      return;
    case PetCleanState::CleanAll:
      return CleanAll();
    case PetCleanState::DirtyAll:
      return DirtyAll();
    case PetCleanState::CleanRandom:
      return SetCleanRandom();
    case PetCleanState::DirtyRandom:
      return SetDirtyRandom();
  }
}

void TYCHomeCleanAllPets::CleanPet(Ref<Extensions::TYEPetController> pet) {
  if (pet) pet->ResetDirtPatterns();
}

void TYCHomeCleanAllPets::DirtyPet(Ref<Extensions::TYEPetController> pet) {
  if (pet) pet->SetDirtPatterns();
}

void TYCHomeCleanAllPets::CleanAll() {
  for (auto& pet : pets) CleanPet(pet);
}

void TYCHomeCleanAllPets::DirtyAll() {
  for (auto& pet : pets) DirtyPet(pet);
}

void TYCHomeCleanAllPets::SetCleanRandom() {
  for (auto& pet : pets) {
    // Each pet has a roll of its own: 49 cleans it, and 50 leaves it as it was.
    if (Random::Range(0, 100) < 50) CleanPet(pet);
  }
}

void TYCHomeCleanAllPets::SetDirtyRandom() {
  for (auto& pet : pets) {
    if (Random::Range(0, 100) < 50) DirtyPet(pet);
  }
}

}
