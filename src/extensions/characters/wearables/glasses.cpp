/*
 * Fills in a missing normal picture from the renderer, and switches the toy's colliders on after
 * it lands in a socket.
 */
#include "extensions/characters/wearables/glasses.h"

namespace Tillory::Extensions {

void TYEGlasses::OnCreated() {
  TYEClothItem::OnCreated();
  type = ClothType::GLASSES;
  if (!normal && spriteRenderer) normal = spriteRenderer->sprite;
}

void TYEGlasses::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  TYEClothItem::OnOverSocketRecieve(toy, socket);
  SwitchToyColliders(toy, true);
}

}
