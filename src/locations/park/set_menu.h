#pragma once
#include "extensions/rewards/set_menu.h"

namespace Tillory::Custom {

// The close-up of a booth: the panel of daily rewards goes, too.
class TYCFrosk1SetMenu : public TYCHomeSetMenu {
 public:
  Ref<SceneObject> dayRewards;  // found by its name

  void SetMenu(bool value) override;

 protected:
  void SetupMenuReferences() override;
  void AfterLoad() override;
};

}
