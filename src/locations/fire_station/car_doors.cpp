#include "locations/fire_station/car_doors.h"

#include "core/motions.h"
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
  leaf.Slide(isLeft = !isLeft, {.time = 0.5f, .delay = 0.5f, .easetype = Ease::linear});
}

// ---- It rolls up

static constexpr float rolledUp = 0.075f;  // of its height

// A save may hold it on the way.
void TYCFireStationCarScaleDoors::OnStarted() {
  SetOpen(Scale().y < 0.5f);
  SetScale({1, doorisup ? rolledUp : 1});
}

void TYCFireStationCarScaleDoors::SetOpen(bool isOpen) {
  doorisup = isOpen;
  if (auto socket = DoorSocket.GetTarget<TYSocket>()) SetWithinReach(socket->object, isOpen);
}

void TYCFireStationCarScaleDoors::OnPointerDown(Sender, Vector2) {
  if (isAnimating) return;
  StartRoutine(Roll(!doorisup, 1));
  ac.Play();
}

void TYCFireStationCarScaleDoors::CloseDoor() {
  StopAllRoutines();
  StartRoutine(Roll(false, 0.2f));
}

Routine TYCFireStationCarScaleDoors::Roll(bool up, float seconds) {
  isAnimating = true;
  if (!up) SetOpen(false);
  co_await ScaleTo(*this, {1, up ? rolledUp : 1}, seconds, Ease::easeInOutQuad);
  if (up) SetOpen(true);
  isAnimating = false;
}

// ---- It swings

void TYCFireStationCarDoorSocket::OnStarted() {
  if (!Needs(Fill(anim), "its animation")) return;
  SetOpen(anim->IsOpen());
  anim->onStartAnimReached.Add(*this, &TYCFireStationCarDoorSocket::Anim_onStartAnimReached);
  anim->onEndAnimReached.Add(*this, &TYCFireStationCarDoorSocket::Anim_onEndAnimReached);
}

void TYCFireStationCarDoorSocket::SetOpen(bool isOpen) { SetWithinReach(sit->object, isOpen); }

}
