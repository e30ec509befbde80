#include "locations/fire_station/bed_socket.h"

#include "core/sockets/coming_and_going.h"
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "locations/fire_station/station_alarm.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;

Routine TYCFireStationBlinkWhenSleep::OnStarted() {
  co_await Seconds(0.1f);
  sleepSocket = GetComponent<TYSocket>();
  if (!Needs(sleepSocket, "its socket")) co_return;
  HearComingAndGoing(*sleepSocket, *this, &TYCFireStationBlinkWhenSleep::SleepSocket_OnReceivedObject,
                     &TYCFireStationBlinkWhenSleep::SleepSocket_OnRemovedObject);
}

void TYCFireStationBlinkWhenSleep::SleepSocket_OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (auto character = toy.GetComponent<TYECharacterController>()) StartRoutine(Sleep(character));
}

Routine TYCFireStationBlinkWhenSleep::Sleep(Ref<TYECharacterController> character) {
  co_await Seconds(0.1f);
  auto alarm = TYCFireStationAllAlarmButton::Instance;
  if (!character || !character->transform.IsBelow(transform) || (alarm && alarm->isOn)) co_return;
  character->visualData.CloseEyes();
  character->CloseCharacterEyes(true);
  if (auto snoring = character->SleepAudioController()) snoring->Play();
}

void TYCFireStationBlinkWhenSleep::SleepSocket_OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  auto character = toy.GetComponent<TYECharacterController>();
  if (!character) return;
  character->visualData.OpenEyes();
  character->OpenCharacterEyes(true);
}

}
