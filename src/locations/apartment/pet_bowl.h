#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom::Apartment {

// A pet that is held over it eats half of its food. Its first child is the full bowl's food, its second the half one's;
// each has a socket, which only senses.
class TYCApartmentPetFoodBowl : public TYBehaviour {
 public:
  Ref<AudioClip> eatingSound;

 private:
  void OnStarted();
  void Eat(TYSocket& level, TYDraggableObject& pet, Vector2 position);
  void Refuse(TYSocket& level, TYDraggableObject& pet);

  Ref<SceneObject> full, half;
  Ref<TYSocket> fullSocket, halfSocket;
};

}
