#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Airport {

// Two leaves of glass that slide apart while something is held before them, or at a tap, and shut by themselves. Green
// lamps turn red before that.
class TYCAirportDoorOpener : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> Socket;  // the place before the door
  [[needed]] Ref<SceneObject> greenLights, redLights, leftDoor, rightDoor;
  [[needed]] Ref<TYClickableObject> clickableR, clickableL;
  Ref<AudioClip> openSound, closeSound;
  float myOpenedXPos = 0;  // how far each leaf slides

 private:
  void OnStarted();
  void OpenAutomaticlyTheDoors();
  void CloseAutomaticallyTheDoors();
  void ClickedTheAirportDoor();
  Routine OpenDoors(bool openedManually);
  Routine CloseDoors();
  void Slide(bool opens);
  void ShowLamps(bool isGreen);
  void SetLeaves(bool areTouched);

  int characterCount = 0;
  bool opened = false;
  Vector2 leftOrigin, rightOrigin;
};

// Its settings alone: an escalator makes no sound.
class TYCAirportEscalatorSound : public TYBehaviour {
 public:
  Ref<AudioClip> escalatorLoopSound, escalatorStopSound;
  Ref<TYSocket> escalatorSockets;
};

}
