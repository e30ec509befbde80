/*
 * Decides which hands a seat closes: the left hand of a character, and an empty list for a toy
 * without a character controller.
 */
#include "locations/bakery/sitting.h"

#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

std::vector<Ref<TYSocket>> TYCBakeryDisableHand::SocketsOf(TYDraggableObject& toy) const {
  auto person = toy.GetComponent<Extensions::TYECharacterController>();
  return person ? std::vector{person->socketData.leftHand} : std::vector<Ref<TYSocket>>();
}

}
