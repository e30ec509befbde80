/*
 * Puts its object into the bottom menu at the start, and takes it out when a press finds it there.
 */
#include "tests/props/drawer_props.h"

#include "core/drawer/bottom_menu.h"
#include "core/toys/draggable.h"

namespace Tillory::Test {

void PutAway::OnStarted() { BottomMenu::Instance()->AddObjectToMenu({}, object, false, true); }

void PutAway::OnPointerDown(Sender, Vector2) {
  if (BottomMenu::Instance()->RemoveIfInMenu({}, object)) Draggable()->IgnoreSamePositionCheck();
}

}
