/*
 * Steps through sprites at each press; start and press both go through SetSprite, which checks the
 * range, stores the index and updates the renderer.
 */
#include "extensions/behaviours/taps/sprite_cycle.h"

#include "core/touch/clickable.h"

namespace Tillory::Extensions {

void SpriteCycle::OnStarted() {
  if (auto button = Button(); Needs(button, "its button"))
    button->OnPointerDown.Add(*this, &SpriteCycle::HandlePointerDown);
  SetSprite(currentSprite);
}

Ref<TYClickableObject> SpriteCycle::Button() { return GetComponent<TYClickableObject>(); }

void SpriteCycle::HandlePointerDown() {
  // Of three sprites, 2 is followed by 0, as is an index out of range.
  SetSprite(currentSprite >= 0 && currentSprite < std::ssize(sprites) - 1 ? currentSprite + 1 : 0);
}

void SpriteCycle::SetSprite(int index) {
  if (index < 0 || index >= std::ssize(sprites)) return;
  currentSprite = index;
  if (spriteRenderer) spriteRenderer->sprite = sprites[index];
}

}
