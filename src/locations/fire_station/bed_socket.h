#pragma once
#include "core/sockets/socket.h"
#include "extensions/characters/beds.h"

namespace Tillory::Custom {

// Beside a bed's socket: who is laid there falls asleep a moment later, unless the alarm sounds.
class TYCFireStationBlinkWhenSleep : public Extensions::SleepersEyes {
 public:
  Ref<TYSocket> sleepSocket;

 private:
  Ref<TYSocket>& Bed() override { return sleepSocket; }
  bool AreAwake() const override;
};

}
