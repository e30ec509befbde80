#pragma once
#include "core/behaviour.h"

namespace Tillory {
class SortingGroup;
}

namespace Tillory::Custom {

// A chest to carry about, whose lid is a TYEObjectAnimation. A tap opens it and the next one shuts it. Only in an open
// one is its loot to be seen and taken, and room for more.
class TYCTreasureChest : public TYBehaviour {
 public:
  void ForceCloseTreasureChest();  // for whoever buries it

 private:
  void OnStarted();
  void HandleTap();
  void HandleOnEndAnimationReached() { UpdateColliders(true); }
  void HandleOnStartAnimationReached() { UpdateColliders(false); }
  void UpdateColliders(bool state);
  void HandleLootIn();

  bool isClosed = true;
};

// Beside a TYEClickObjectAnimation: the chest is farther in front while it is open.
class TYCBeachTreasureChestHelper : public Behaviour {
 public:
  int32_t targetSortingOrder = 14;

 private:
  void OnStarted();
  void OnBeforeSave() { ResetSortingOrder(); }
  void ChangeSortingOrder();
  void ResetSortingOrder();
  void GoOn();

  int defaultSortingOrder = 0;
};

}
