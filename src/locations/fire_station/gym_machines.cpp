/*
 * Starts and stops two machines by who comes into a socket and who leaves it. The treadmill turns
 * on its picture, effect, sound and movement on arrival and undoes them on leaving. The monitor
 * remembers who lies there; a press on its screen plays the heart while isOn holds, and a press on
 * that person silences it.
 */
#include "locations/fire_station/gym_machines.h"

#include "core/rest.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom::FireStation {

// ---- The treadmill

void TYCFireStationThreadMill::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) return;
  SetLocalPosition({0, 0});
  RestsHere(transform);
  ShowIcon(false);
  HearComingAndGoing(*socket, *this, &TYCFireStationThreadMill::Socket_OnReceivedObject,
                     &TYCFireStationThreadMill::Socket_OnRemovedObject);
}

void TYCFireStationThreadMill::ShowIcon(bool isShown) {
  if (auto icon = IconOn.GetTarget<SpriteRenderer>()) icon->SetEnabled(isShown);
}

void TYCFireStationThreadMill::Socket_OnReceivedObject() {
  // Picture and sound depend on the effect being there; the movement below doesn't.
  if (auto particle = Particle.GetTarget<Extensions::TYEInstantiateParticleSystem>()) {
    ShowIcon(true);
    particle->Play();
    ac.KeepPlaying();
  }
  // Goes from 0 to 0.05 and back, 0.18 seconds each way, until Tween::Stop ends it.
  Tween::MoveBy(object, {.y = 0.05f, .time = 0.18f, .easetype = Ease::linear, .looptype = Loop::pingPong});
}

void TYCFireStationThreadMill::Socket_OnRemovedObject() {
  ShowIcon(false);
  if (auto particle = Particle.GetTarget<Extensions::TYEInstantiateParticleSystem>()) particle->Stop();
  // The tween has to end before the place is reset, or it would move the machine away from 0 0
  // again.
  Tween::Stop(object);
  SetLocalPosition({0, 0});
  ac.Stop();
}

// ---- The heart monitor

void TYCFireStationHeartRateMonitor::OnStarted() {
  button->OnPointerDown.Add(*this, &TYCFireStationHeartRateMonitor::HandleOnPointerDown);
  HearComingAndGoing(*ambulanceSleep, *this, &TYCFireStationHeartRateMonitor::HandleReceived,
                     &TYCFireStationHeartRateMonitor::HandleRemoved);
}

void TYCFireStationHeartRateMonitor::HandleReceived(Sender, TYDraggableObject& patient) {
  // Unhooks whoever was there before. It works on currentChar, so it must run before the new
  // patient is stored.
  HandleOnPointerDownChar();
  currentChar = patient;
  isOn = true;
  patient.OnPointerDown.Add(*this, &TYCFireStationHeartRateMonitor::HandleOnPointerDownChar);
}

void TYCFireStationHeartRateMonitor::HandleOnPointerDown() {
  // With nobody there, a press only silences and darkens the screen.
  if (!isOn) return StopScreen();
  ac.Play();
  if (auto screen = button->GetComponent<Extensions::TYEObjectAnimation>()) screen->PlayTheAnimation();
}

void TYCFireStationHeartRateMonitor::HandleOnPointerDownChar() {
  // From here the screen counts as empty until the next HandleReceived, even if the person is
  // still in the socket.
  isOn = false;
  ac.Stop();
  if (currentChar) currentChar->OnPointerDown.Remove(*this, &TYCFireStationHeartRateMonitor::HandleOnPointerDownChar);
}

void TYCFireStationHeartRateMonitor::HandleRemoved() {
  HandleOnPointerDownChar();
  // Emptied only now, because the call above needs it to remove the listener.
  currentChar = nullptr;
  StopScreen();
}

void TYCFireStationHeartRateMonitor::StopScreen() {
  ac.Stop();
  Rewind(button->GetComponent<Extensions::TYEObjectAnimation>());  // dark
}

}
