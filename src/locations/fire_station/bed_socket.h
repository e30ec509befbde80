#pragma once
#include "core/sockets/socket.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// Beside a bed's socket: who is laid there falls asleep a moment later, unless the alarm sounds.
class TYCFireStationBlinkWhenSleep : public TYBehaviour {
 public:
  Ref<TYSocket> sleepSocket;

 private:
  Routine OnStarted();
  void SleepSocket_OnReceivedObject(TYSocket& bed, TYDraggableObject& toy);
  void SleepSocket_OnRemovedObject(TYSocket& bed, TYDraggableObject& toy);
  Routine Sleep(Ref<Extensions::TYECharacterController> character);
};

}
