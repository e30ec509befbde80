#pragma once
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

// What stands beside a socket for people.
namespace Tillory::Custom {

// Whoever sleeps there can be given a mask.
class TYCFireStationCharMask : public TYBehaviour {
 private:
  void OnStarted();
  void OnReceivedObject(TYSocket&, TYDraggableObject& toy);
  void OnRemovedObject(TYSocket&, TYDraggableObject& toy);
  void OpenMaskSlot(Extensions::TYECharacterController& sleeper);
};

// No pet is noticed there.
class TYCFireStationNoPets : public Extensions::TYESocketVeto {
 private:
  void OnStarted();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

}
