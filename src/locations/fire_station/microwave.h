#pragma once
#include "core/interactive.h"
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
class TYCFireStationMicrowaveIntensity : public TYInteractive {
 public:
  int32_t counter = 0;

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Show();
};

}
