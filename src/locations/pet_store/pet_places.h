#pragma once
#include "core/response.h"
#include "engine/machines/state_machine.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom::Petstore {

// Beside a socket that brings toys to its middle: a hamster and a bird, who are small, sit a little elsewhere.
class TYCPetstoreOffsetHamster : public TYResponse {
 public:
  Vector3 hamsterOffset, birdOffset;

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& toy) override;
};

}

namespace Tillory::Custom {

// Beside a socket: a heart beats while somebody lies there. The monitor's machine hears "OnSendClick" each time that
// this begins or ends, and reads petOn.
class TYCPetstoreHeartRateMonitorSound : public TYResponse {
 public:
  Ref<StateMachine> heartMonitorFsm;
  Ref<AudioClip> sound;
  bool petOn = false;

 protected:
  void OnReceivedObject(TYSocket&, TYDraggableObject&) override { SetPetOn(true); }
  void OnRemovedObject(TYSocket&, TYDraggableObject&) override { SetPetOn(false); }

 private:
  void SetPetOn(bool isOn);

  OwnSound heartbeat{*this, sound, {.loop = true}};
};

}
