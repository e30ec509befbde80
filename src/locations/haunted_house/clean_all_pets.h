#pragma once
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom {

// A cloud of soot, or a shower: at its start all pets there are get dirty or clean, or each with an even chance.
class TYCHomeCleanAllPets : public Component {
 public:
  enum class PetCleanState : int32_t { None, CleanAll, DirtyAll, CleanRandom, DirtyRandom };

  PetCleanState state = PetCleanState::None;
  bool playOnEnable = false;  // also whenever it is enabled

  void CleanPet(Ref<Extensions::TYEPetController> pet);
  void DirtyPet(Ref<Extensions::TYEPetController> pet);
  // These mean the pets that it found last.
  void CleanAll();
  void DirtyAll();
  void SetCleanRandom();
  void SetDirtyRandom();

 private:
  void OnEnabled();
  void OnStarted() { GetPets(); }
  void GetPets();

  std::vector<Ref<Extensions::TYEPetController>> pets;
};

}
