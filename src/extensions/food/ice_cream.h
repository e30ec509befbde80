#pragma once
#include "extensions/food/food_item.h"

namespace Tillory::Extensions {

// A cone that takes three scoops from a spoon called "spoon_icecream", held over its hover region, or a swirl from a
// machine. The scoops are eaten first, then the swirl, then the cone.
class TYEIcecreamHandler : public TYInteractive {
 public:
  float scoopDelay = 1;
  Ref<TYEFoodItem> coneFoodItem;             // two states: only a whole one takes anything
  Ref<TYEFoodItem> scoopsIcecreamFoodItem;   // three pieces
  Ref<TYEFoodItem> spritesIcecreamFoodItem;  // three pictures
  bool hasStarted = false;                   // the first start empties it, later ones don't

  void FillIcecream(Color color);

 private:
  void OnStarted();
  void OnDisabled();
  void HandleHeldOver(TYDraggableObject& cone, TYHovering& region);
  void HandleSpoon(Sender, TYDraggableObject& spoon, Vector2);
  Routine YFlipSpoon(Ref<SpriteRenderer> picture);
  void UnflipSpoon();
  void OnBeforeSave() { UnflipSpoon(); }
  void HandleConsumed(TYEFoodItem& part);
  void HandleOverSocketReceive(Sender, TYSocket& socket);
  void Empty();
  void Switch(TYEFoodItem& part, bool isOn);
  bool HasParts() const { return coneFoodItem && scoopsIcecreamFoodItem && spritesIcecreamFoodItem; }

  Ref<TYHovering> scoopRegion;
  Ref<SpriteRenderer> flippedSpoon;
};

}
