/*
 * Tells whether a touch falls inside a box of the given size around offset, measured in the slot's
 * own space, while a character's slot holds the toy.
 */
#include "extensions/characters/wearables/touch_through.h"

#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

bool TYETouchThrough::LetsThrough(Vector2 position) const {
  auto toy = GetComponent<TYDraggableObject>();
  auto slot = toy ? toy->HoldingSocket() : nullptr;
  if (!slot || !slot->GetComponentAbove<TYECharacterController>()) return false;
  Vector2 away = Vector2(slot->transform.ToLocal(position)) - offset;
  // With a width of 2, points less than 1 to either side pass; the edge itself does not.
  return 2 * std::abs(away.x) < size.x && 2 * std::abs(away.y) < size.y;
}

}
