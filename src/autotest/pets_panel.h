#pragma once
#include "engine/drawing/sprite.h"
#include "engine/interface/control.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory {

// A photograph of every pet of the app. A press drops that pet in front of the camera.
class [[not_saved]] AutoTest_Pets : public Behaviour {
 public:
  Ref<Button> petTemplate;  // its first child is the picture
  Ref<Transform> parent;
  std::vector<Ref<Button>> buttons;
  std::vector<Ref<Extensions::TYEPetController>> pets;

  void ButtonPressed(int32_t index);

 private:
  void OnCreated();
  void OnDestroyed();
  Ref<Sprite> Photograph(SceneObject& pet);

  std::vector<std::pair<Ref<Sprite>, Ref<Texture>>> photographs;
};

}
