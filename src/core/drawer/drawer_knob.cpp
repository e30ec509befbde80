/*
 * Steps through the drawer's groups in the order of their map, one step for each lifted finger.
 */
#include "core/drawer/drawer_knob.h"

#include "core/drawer/bottom_menu.h"

namespace Tillory::Core {

// When the finger lifts: the drawer stays shut while anything is held.
void DrawerKnob::OnPointerUp(Sender, Vector2) {
  auto drawer = BottomMenu::Instance();
  if (!drawer) return;
  bool isOpen = BottomMenu::IsVisible();
  auto& groups = drawer->GetMenuData();
  // Groups whose entries are all null are skipped: with A, B, C, A on show and B empty,
  // upper_bound starts at B and the search lands on C.
  auto next =
      std::find_if(isOpen ? groups.upper_bound(drawer->CurrentMenuGroup()) : groups.begin(), groups.end(),
                   [](auto& group) { return std::ranges::any_of(group.second, [](auto& in) { return !!in; }); });
  if (isOpen) return next == groups.end() ? drawer->HideMenu(false) : drawer->SwapGroups(next->first);
  if (next != groups.end()) drawer->SetActiveMenuGroup(next->first);
  drawer->ShowMenu();
}

}
