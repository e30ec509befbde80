#pragma once
#include "core/interactive.h"
#include "core/sockets/socket.h"
#include "extensions/behaviours/sockets/socket_closer.h"
#include "extensions/characters/beds.h"

namespace Tillory::Custom {

// Beside a bed's socket: who lies down takes off their hat, whatever kind it is.
class TYCPreschoolDiscardHatWhenSleeping : public TYBehaviour {
 private:
  void OnStarted();
  void HandleDraggableReceived(Sender sender, TYDraggableObject& toy);
};

// Beside a socket: who is there drops what they hold, and takes nothing until they leave.
class TYCPreschoolEmptyHandsInSocket : public Extensions::SocketCloser {
 private:
  void OnStarted() { CloseFor(GetComponent<TYSocket>()); }
};

// A doll's cradle: it leans after the finger, creaks while that moves, and rocks on for a while.
class TYCPreschoolDollCradle : public TYInteractive {
 public:
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Rock();

  OwnSound ac{*this, sound, {.loop = true, .is3D = false}};
  Vector2 prevPos;
  float pressedX = 0;
  float lean = 0, angle = 0, speed = 0;  // degrees: where the finger wants it, where it is, a second
  RoutineHandle rocking;
};

}

namespace Tillory::Custom::Preschool {

// Beside a bed's socket: who is laid there sleeps.
class TYCPreschoolBedFixer : public Extensions::SleepersEyes {
 private:
  Ref<TYSocket>& Bed() override { return socket; }

  Ref<TYSocket> socket;
};

}
