/*
 * Opens the eyes of the characters below the listed sockets at a tap, through a separate routine
 * with a random delay for each of them.
 */
#include "extensions/characters/wake_up.h"

#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void TYCHomeWakeUp::OnStarted() {
  if (clickable) clickable->OnPointerDown.Add(*this, &TYCHomeWakeUp::Clickable_OnPointerDown);
}

void TYCHomeWakeUp::Clickable_OnPointerDown() {
  for (auto& reference : rsockets) {
    auto bed = reference.GetTarget<TYSocket>();
    if (!Needs(bed, "a socket for each of rsockets")) continue;
    for (auto& sleeper : bed->GetComponentsBelow<Extensions::TYECharacterController>()) StartRoutine(WakeUp(sleeper));
  }
}

Routine TYCHomeWakeUp::WakeUp(Ref<Extensions::TYECharacterController> sleeper) {
  co_await Seconds(Random::Range(delayInterval.x, delayInterval.y));
  // Checked after the delay, in which the sleeper may have gone or an earlier tap may have opened
  // the eyes.
  if (!sleeper || sleeper->visualData.AreEyesOpen()) co_return;
  sleeper->visualData.OpenEyes();
  sleeper->OpenCharacterEyes(false);
}

}
