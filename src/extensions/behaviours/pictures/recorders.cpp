/*
 * Reacts to props being held or pressed: the microphone's playback comes either when its time runs
 * out or shortly after an earlier release.
 */
#include "extensions/behaviours/pictures/recorders.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"

namespace Tillory::Extensions {

void TYEVideoCamera::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  bool isHand = socket.HasTag(rightHand.socketTag) || socket.HasTag(leftHand.socketTag);
  if (isHand && socket.IsPlayingSoundThisReceive()) PlaySound(startRecording);
}

void TYEMicrophone::OnPointerDown(Sender, Vector2) {
  if (std::exchange(isOn, true)) return;
  StopAllRoutines();
  StartRoutine(Recording());
}

void TYEMicrophone::OnPointerUp(Sender, Vector2) {
  // Once Recording has run out, isOn is false and the release does nothing, so playback isn't
  // started twice.
  if (!isOn) return;
  StopAllRoutines();
  StartRoutine(StopRecording());
}

Routine TYEMicrophone::Recording() {
  co_await Seconds(recordingTime);
  isOn = false;
  PlayMic();
}

Routine TYEMicrophone::StopRecording() {
  isOn = false;
  co_await Seconds(0.2f);
  PlayMic();
}

void TYEMicrophone::PlayMic() { TYCDebugLogDisplayer::OwnPrinter("playback"); }

}
