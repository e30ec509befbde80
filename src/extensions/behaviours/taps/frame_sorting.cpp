#include "extensions/behaviours/taps/frame_sorting.h"

#include "engine/drawing/sorting_group.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Apartment {

// A tap isn't all that moves it: one door may shut another.
void TYCApartmentSortingGroupChanger::OnFrame() {
  auto anim = GetComponent<Extensions::TYEClickObjectAnimation>();
  auto sortingGroup = GetComponent<SortingGroup>();
  if (!Needs(anim, "its frames") || !Needs(sortingGroup, "a sorting group")) return;
  int order = anim->IsOpen() ? sortingOpen : sortingClosed;
  if (sortingGroup->sortingOrder != order) sortingGroup->sortingOrder = order;
}

}
