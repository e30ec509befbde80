#include "locations/haunted_house/stove_on.h"

#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

void TYCHauntedHouseStoveOn::OnStarted() {
  if (auto button = GetComponent<TYClickableObject>(); Needs(button, "the button beside it"))
    button->OnPointerDown.Add(*this, &TYCHauntedHouseStoveOn::Mirror);
}

void TYCHauntedHouseStoveOn::Mirror() {
  if (auto picture = GetComponent<SpriteRenderer>()) picture->flipX = !picture->flipX;
}

}
