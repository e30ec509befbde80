#include "locations/haunted_house/stove_on.h"

#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

void TYCHauntedHouseStoveOn::OnPointerDown(Sender, Vector2) {
  if (auto picture = GetComponent<SpriteRenderer>()) picture->flipX = !picture->flipX;
}

}
