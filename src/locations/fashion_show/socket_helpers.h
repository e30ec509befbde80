#pragma once
#include "core/response.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Extensions {
class TYESpawnerContentDisplay;
}

// What stands beside the sockets of the salon.
namespace Tillory::Custom {

// Its socket notices only toys whose name contains a word.
class TYCFashionShowAllowSocketWithName : public Extensions::TYESocketVeto {
 public:
  std::string allowDraggableWithName;

 protected:
  virtual void OnStarted();

 private:
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// The same for a dispenser that takes its things back: they show in it, and can be had again, almost at once.
class TYCAllowSocketWithName : public TYCFashionShowAllowSocketWithName {
 protected:
  void OnStarted() override;

 private:
  void HandleBeforeReceived();
  void ResetDelay();

  Ref<Extensions::TYESpawnerContentDisplay> contentDisplay;
  float contentOldDelay = 0;
  bool isHurrying = false;
};

// On a wig stand: what is taken off it can stand again.
class TYCFashionActivateWigSupportcoll : public TYResponse {
 protected:
  void OnRemovedObject(TYSocket& stand, TYDraggableObject& wig) override;
};

}
