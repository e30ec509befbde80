#pragma once
#include "extensions/household/microwave.h"

namespace Tillory::Custom::FireStation {

// After a run it wants to be opened first.
class TYCFireStationMicrowave : public Extensions::Microwave {
 protected:
  void OnStarted() override;

 private:
  void Ready() override { isDone = true; }
  bool CanBegin() override { return !isDone; }
  void HandleClosed() { isDone = false; }

  bool isDone = false;
};

// Its knob, of three positions. The food doesn't mind.
class TYCFireStationMicrowaveIntensity : public TYBehaviour {
 public:
  int32_t counter = 0;

 private:
  void OnStarted();
  void HandleOnPointerUp();
  void Show();
};

}
