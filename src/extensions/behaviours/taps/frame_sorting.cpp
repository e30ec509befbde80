#include "extensions/behaviours/taps/frame_sorting.h"

#include "core/touch/clickable.h"
#include "engine/drawing/sorting_group.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Apartment {

// Not a relay: it has to hear a tap after the frames have stepped.
void TYCApartmentSortingGroupChanger::OnStarted() {
  if (auto clickable = GetComponent<TYClickableObject>(); Needs(clickable, "a clickable"))
    clickable->OnPointerDown.Add(*this, &TYCApartmentSortingGroupChanger::Clickable_OnPointerDown);
}

void TYCApartmentSortingGroupChanger::Clickable_OnPointerDown() {
  auto anim = GetComponent<Extensions::TYEClickObjectAnimation>();
  auto sortingGroup = GetComponent<SortingGroup>();
  if (!Needs(anim, "its frames") || !Needs(sortingGroup, "a sorting group")) return;
  sortingGroup->sortingOrder = anim->IsOpen() ? sortingOpen : sortingClosed;
}

}
