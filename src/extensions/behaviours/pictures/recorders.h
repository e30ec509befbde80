#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/sound/audio_source.h"

namespace Tillory::Extensions {

// Whirs when somebody takes it into a hand.
class TYEVideoCamera : public TYInteractive {
 public:
  Ref<AudioClip> startRecording;
  Ref<AudioClip> recordingSound;  // only stored
  TYSocketTag rightHand, leftHand;

 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
};

// Is on while it is pressed, for some seconds at most. It only pretends: nothing is recorded.
class TYEMicrophone : public TYInteractive {
 public:
  Ref<AudioSource> RecordedVoice;  // only stored
  float recordingTime = 3;

  bool IsOn() const { return isOn; }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnDisabled() { isOn = false; }
  Routine Recording();
  Routine StopRecording();
  void PlayMic();

  bool isOn = false;
};

}
