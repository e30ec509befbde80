/*
 * Ties what lies behind a vehicle's door to the state of that door, for a sliding, a rolling and
 * an animated one. The sliding door hands its bed to the helper that moves the leaf; the other two
 * switch the reach of a socket when the door changes.
 */
#include "locations/fire_station/car_doors.h"

#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

// ---- It slides

void TYCFireStationAmbulanceSlideDoor::OnStarted() {
  leaf.AddShut(ambulanceDoor->object, {-distance, 0});
  if (ambulanceSocket) leaf.AddContents(ambulanceSocket->object);
  leaf.Stand(isLeft);
}

void TYCFireStationAmbulanceSlideDoor::OnPointerDown(Sender, Vector2) {
  if (!leaf.AreSliding()) MoveLeft();
}

void TYCFireStationAmbulanceSlideDoor::Close() {
  if (isLeft) MoveLeft();
}

void TYCFireStationAmbulanceSlideDoor::MoveLeft() {
  (isLeft ? ac2 : ac).Play();
  // Flips isLeft as the slide begins, after the sound was picked by the old value: from false, ac
  // plays and isLeft turns true.
  leaf.Slide(isLeft = !isLeft, {.time = 0.5f, .delay = 0.5f, .easetype = Ease::linear});
}

// ---- It rolls up

void TYCFireStationCarScaleDoors::HandleChange() {
  if (auto socket = DoorSocket.GetTarget<TYSocket>()) SetWithinReach(socket->object, IsUp());
}

// ---- It swings

void TYCFireStationCarDoorSocket::OnStarted() {
  if (!Needs(Fill(anim), "its animation")) return;
  // The seat takes the door's present state first; the two events report only later changes.
  SetOpen(anim->IsOpen());
  anim->onStartAnimReached.Add(*this, &TYCFireStationCarDoorSocket::Anim_onStartAnimReached);
  anim->onEndAnimReached.Add(*this, &TYCFireStationCarDoorSocket::Anim_onEndAnimReached);
}

void TYCFireStationCarDoorSocket::SetOpen(bool isOpen) { SetWithinReach(sit->object, isOpen); }

}
