#pragma once
#include "core/interactive.h"

namespace Tillory::Custom {

class TYCMallSoundManager;

// The noise of a ride, which its animator starts and stops: another one while somebody is in it.
class TYCFrosk1RollerCoasterLoopSound : public TYBehaviour {
 public:
  std::vector<Ref<TYSocket>> sockets;  // its seats, or else all that ride below it
  Ref<TYCMallSoundManager> emptySoundManager, characterSoundManager;

  void PlaySound();
  void StopSound();
  bool HasCharacter() const;
};

// A press leads the camera to a place in its room.
class TYCFrosk1CameraOnClick : public TYInteractive {
 public:
  Vector2 goToPosition;      // in the world
  bool dropObjects = false;  // what other fingers hold falls down first

  void GoToPosition();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
