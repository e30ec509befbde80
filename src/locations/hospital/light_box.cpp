/*
 * Keeps the back panel and the films in a socket in step with one switch, isOn. A tap moves the
 * button in and out, then flips the switch and redraws everything, while a film that arrives or
 * leaves in between is lit or darkened alone.
 */
#include "locations/hospital/light_box.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Custom::Hospital {

void TYCHospitalDisplay::OnStarted() {
  socket = GetComponentBelow<TYSocket>();
  if (socket) {
    socket->OnReceivedObject.Add(*this, &TYCHospitalDisplay::SetSocketLight);
    socket->OnRemovedObject.Add(*this, &TYCHospitalDisplay::HandleRemove);
  }
  click = GetComponentBelow<TYClickableObject>();
  if (click) {
    click->SetLocalPosition({});
    click->OnPointerUp.Add(*this, &TYCHospitalDisplay::HandleClick);
  }
  SetSocketLights();
}

void TYCHospitalDisplay::HandleClick() {
  if (busy.IsOn()) return;
  // Covers both moves of 0.2 s, so that a second tap doesn't start another change while the button
  // is still on its way.
  busy.For(0.45f);
  StartRoutine(YChangeLight());
}

Routine TYCHospitalDisplay::YChangeLight() {
  co_await MoveLocalTo(click, {0, -0.15f}, 0.2f);
  // isOn still has its old value here, so a lit box plays soundOff.
  PlaySound(isOn ? soundOff : soundOn, {.is3D = true, .target = click->transform, .distance = 2});
  co_await MoveLocalTo(click, {}, 0.2f);
  isOn = !isOn;
  SetSocketLights();
}

void TYCHospitalDisplay::SetSocketLights() {
  ShowThing(backScreen, !isOn);
  if (!socket) return;
  for (auto& item : socket->Toys()) Light(*item, isOn);
}

void TYCHospitalDisplay::Light(TYDraggableObject& item, bool isLit) const {
  auto label = item.GetComponent<Extensions::TYEDataHolder>();
  // Toys with another number, or without a picture, keep the colour they have.
  auto picture = label && label->ints == id && item.Sprites() ? item.Sprites()->MainSprite() : nullptr;
  if (picture) picture->color = isLit ? Color{1, 1, 1, 1} : Color{0.184f, 0.184f, 0.184f, 1};
}

}
