#pragma once
#include "core/pool/references.h"
#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"

namespace Tillory::Custom {

// Rocks on its spring while somebody sits on it whom the child can see, and for a moment when the button beside its
// seats is tapped.
class TYCPreschoolSpringVehichle : public TYBehaviour {
 public:
  [[needed]] RSceneObject rBody, rSpring;
  [[needed]] Ref<Transform> sockets;  // the seats lie below it
  [[needed]] std::vector<Ref<TYSocket>> seatSockets;
  Ref<AudioClip> startSound;  // when the first rider sits down
  Ref<AudioClip> loopSound;
  // How it rests, and how far it has rocked.
  Vector3 oRot;
  float yPos = 0, yScale = 0, step = 0;
  Ref<TYAudioController> ac;
  int32_t nrOfHiddenCharacters = 0, occupiedSeats = 0;

 private:
  void OnStarted();
  void HandleRecieveSocket(TYSocket& seat, TYDraggableObject& rider);
  void HandleRemoveSocket(TYSocket& seat, TYDraggableObject& rider);
  void CountRiders();
  void Start();
  void Nudge();
  Routine RockVehicle();
  void Pose(float strength);

  OwnSound creak{*this, loopSound, {.loop = true}};
  RoutineHandle rocking;
  float seatsHeight = 0;
  double nudgedUntil = 0;
};

}
