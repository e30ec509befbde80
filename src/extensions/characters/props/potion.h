#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {

class TYECharacterController;
class TYEFoodItem;
class TYEInstantiateParticleSystem;

// Who drinks it up is gone for two minutes, or until the next save, and something else is there in their place.
// It stands beside a TYEFoodItem; that other thing is its second child, switched off.
class TYEPotion : public TYBehaviour {
 public:
  Ref<TYEFoodItem> potion;
  Ref<TYDraggableObject> objectToSpawn;  // its machine hears "event1" when the spell ends
  Ref<Transform> parentPotion;
  Ref<TYECharacterController> characterToHide;  // to whom it was held last
  Ref<TYEInstantiateParticleSystem> particle;
  Ref<TYECharacterController> hiddenCharacter;

  void ReEnableCharacter();
  void OnBeforeSave() { ReEnableCharacter(); }
  void FixReEnableCharacter();  // the same, unless something holds them

 private:
  void OnStarted();
  void HandleHoverDrag(TYDraggableObject& sender, TYHovering& hovering);
  void HandleConsumed();
  void HideShowPotion(bool isShown);
  void StopFall();
  void Boom(Vector2 place);
  static void TakeOutOfEverything(TYDraggableObject& toy);

  Ref<TYDraggableObject> bottle;
};

}
