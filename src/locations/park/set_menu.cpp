/*
 * Shows and hides the daily rewards together with the menu of the base class.
 */
#include "locations/park/set_menu.h"

#include "core/optional_parts.h"
#include "engine/objects/scene_object.h"

namespace Tillory::Custom {

void TYCFrosk1SetMenu::SetupMenuReferences() {
  TYCHomeSetMenu::SetupMenuReferences();
  dayRewards = SceneObject::Find("DayRewards");
}

void TYCFrosk1SetMenu::AfterLoad() {
  TYCHomeSetMenu::AfterLoad();
  // After a load both are shown, whatever was open before.
  SetMenu(true);
}

void TYCFrosk1SetMenu::SetMenu(bool value) {
  TYCHomeSetMenu::SetMenu(value);
  ShowThing(dayRewards, value);
}

}
