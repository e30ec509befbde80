#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/toys/laboratory.h"

namespace Tillory::Custom::FireStation {

// Beside a socket: who stands there runs. It lies at 0 0 of its parent, and goes up and down with them.
class TYCFireStationThreadMill : public TYBehaviour {
 public:
  RComponent IconOn;    // a picture
  RComponent Particle;  // an effect of a prop; without it there is no picture and no sound either
  Ref<AudioClip> sound;

 private:
  void OnStarted();
  void Socket_OnReceivedObject();
  void Socket_OnRemovedObject();
  void ShowIcon(bool isShown);

  OwnSound ac{*this, sound, {.loop = true}};
};

// A screen beside a bed. A tap on it shows and sounds the heart of whoever lies there.
class TYCFireStationHeartRateMonitor : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> ambulanceSleep;
  [[needed]] Ref<TYClickableObject> button;  // the screen, with its frames
  Ref<AudioClip> sound;
  bool isOn = false;  // somebody lies there

 private:
  void OnStarted();
  void HandleOnPointerDown();
  void HandleReceived(Sender, TYDraggableObject& patient);
  void HandleRemoved();
  void HandleOnPointerDownChar();
  void StopScreen();

  OwnSound ac{*this, sound};
  Ref<TYDraggableObject> currentChar;
};

// Scales with a dial, beside the socket for whoever stands on them.
class TYCFireStationWeightMachine : public Extensions::GuessingScale {
 public:
  RSceneObject machineArrow;
  float randomAngle = 0;  // of the last one

 protected:
  Ref<SceneObject> Needle() const override { return machineArrow; }
  float Weigh() override { return -(randomAngle = Random::Range(13.3f, 217.f)); }
  float SwingSeconds() const override { return 1; }
};

}
