/*
 * Two socket events and a tap all end in Switch, so picture and sound change together; a socket
 * tagged as neither hand changes nothing.
 */
#include "extensions/household/flash_light.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Extensions {

void TYEFlashLight::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  // A receive that plays no sound leaves the light as it is, so there is no click from Switch then
  // either.
  if (IsHand(socket) && socket.IsPlayingSoundThisReceive()) Switch(true);
}

void TYEFlashLight::OnTapped(TYDraggableObject& light) {
  auto socket = light.HoldingSocket();
  if (socket && IsHand(*socket) && lightSprite) Switch(!lightSprite->IsEnabled());
}

void TYEFlashLight::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (IsHand(socket)) Switch(false);
}

bool TYEFlashLight::IsHand(const TYSocket& socket) const {
  return socket.HasTag(leftHand.socketTag) || socket.HasTag(rightHand.socketTag);
}

void TYEFlashLight::Switch(bool isOn) {
  lightSprite->SetEnabled(isOn);
  aud.Play(leftHand.enterClip ? leftHand.enterClip : rightHand.enterClip);
}

}
