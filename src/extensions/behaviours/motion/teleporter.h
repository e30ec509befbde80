#pragma once
#include "core/behaviour.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"

namespace Tillory::Extensions {

// A pod that sends whoever stands in it to one of several places, and the camera after them.
class TYETeleporter : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> spacePodInteriorSock;
  // Its children are the places. Each has a picture that shows while it is chosen, and on or below it the socket where
  // one arrives and a TYRoomNavigator for that room.
  [[needed]] Ref<Transform> sprites;
  [[needed]] Ref<TYClickableObject> teleporterClick;  // a second press calls it off
  float animSpeed = 0.1f;                             // seconds of each frame
  [[needed]] Ref<Transform> animationSprites;         // its children are the frames
  Ref<TYClickableObject> left, right;
  int32_t curr = 0;  // the chosen place
  Ref<AudioClip> teleportSound;
  bool animationIsPlaying = false;

  void DisableAllAnimation();

 protected:
  void Transport();  // whoever is in the pod; the camera stays

 private:
  Routine OnStarted();
  void HandleLeftDown() { Choose(-1); }
  void HandleRightDown() { Choose(1); }
  void Choose(int step);
  void HandleTeleport();
  Routine PlayAnimation();
  void Arrive();
  void End();
  void LockTraveller(bool isLocked);
  Ref<Transform> Destination() const;

  Ref<TYDraggableObject> traveller;
  OwnSound ac{*this, teleportSound};
};

}
