/*
 * Slides parts down by an offset and back again, in a second each way. At the start both types
 * hand their parts to SlidingParts and stand them as their flag says. The flag turns over as a
 * slide begins, and taps during a slide are dropped.
 */
#include "locations/fire_station/panel_and_chair.h"

#include "core/touch/clickable.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

static const TweenSettings aSecond{.time = 1, .easetype = Ease::easeInOutQuad};

void TYCFireStationControlPanelShowHide::OnStarted() {
  parts.AddShut(pannel->object, {0, -offset});
  parts.Stand(isDown);
  buttonDown->OnPointerDown.Add(*this, &TYCFireStationControlPanelShowHide::ButtonDown_OnPointerDown);
  buttonUp->OnPointerDown.Add(*this, &TYCFireStationControlPanelShowHide::ButtonUp_OnPointerDown);
}

void TYCFireStationControlPanelShowHide::Move(bool down) {
  // The panel has a button for each direction, so one that asks for the present state does
  // nothing.
  if (down == isDown || parts.AreSliding()) return;
  parts.Slide(isDown = down, aSecond);
}

namespace FireStation {

void TYCFirestationChairLever::OnStarted() {
  for (Ref<SceneObject> part : {Ref(sit->object), Ref(sitsocket->object), Ref(lever->object)})
    parts.AddShut(part, {0, -offset});
  parts.Stand(isgoingup);
  lever->OnPointerDown.Add(*this, &TYCFirestationChairLever::Lever_OnPointerDown);
}

void TYCFirestationChairLever::Lever_OnPointerDown() {
  if (parts.AreSliding()) return;
  parts.Slide(isgoingup = !isgoingup, aSecond);
  ac.Play();
}

}
}
