#include "locations/fire_station/microwave.h"

#include "core/reports/logging.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::FireStation {

void TYCFireStationMicrowave::OnStarted() {
  if (Frames()) Frames()->onStartAnimReached.Add(*this, &TYCFireStationMicrowave::HandleClosed);
  Microwave::OnStarted();
}

// ---- The knob

void TYCFireStationMicrowaveIntensity::OnStarted() { Show(); }

void TYCFireStationMicrowaveIntensity::OnPointerUp(Sender, Vector2) {
  TYCDebugLogDisplayer::OwnPrinter(counter);
  counter = counter >= 2 ? 0 : counter + 1;
  Show();
}

void TYCFireStationMicrowaveIntensity::Show() { SetLocalRotation(-60 * static_cast<float>(counter)); }

}
