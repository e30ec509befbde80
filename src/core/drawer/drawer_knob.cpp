#include "core/drawer/drawer_knob.h"

#include "core/drawer/bottom_menu.h"

namespace Tillory::Core {

// When the finger lifts: the drawer stays shut while anything is held.
void DrawerKnob::OnPointerUp(Sender, Vector2) {
  auto drawer = BottomMenu::Instance();
  if (!drawer) return;
  BottomMenu::IsVisible() ? drawer->HideMenu(false) : drawer->ShowMenu();
}

}
