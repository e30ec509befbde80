#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Core {
class TYPlacementCollider;
}

// What becomes of balloons that fly. Their kind is the `ints` of their TYEDataHolder.
namespace Tillory::Custom {

// On a lift: balloons don't travel. What comes into it flies out again, into the room that the camera shows.
class TYCRemoveElevatorBallon : public Behaviour {
 public:
  int32_t ballonID = 0;
  std::vector<std::string> roomnames;     // for each floor; a longer text that contains the room's name will do
  std::vector<RComponent> roomcolliders;  // the ground there, in the same order
  bool hasButtons = false;
  std::vector<RComponent> elevatorButtons;  // they also send out what lies on the lift's own floor

 private:
  void OnStarted();
  void HandleClick();
  void HandleRecieve(Sender sender, TYDraggableObject& balloon);
  void SendOut(TYDraggableObject& balloon);
  Ref<TYPlacementCollider> FindGround() const;

  std::vector<Ref<TYPlacementCollider>> colliders;
};

// On a lift: gathers all balloons that are in it on one ground.
class TYCElevatorBalloon : public TYBehaviour {
 public:
  int32_t id = 0;
  RComponent someCollider;

  void RemoveBalloon();
};

// Above a room, and on another layer than toys: balloons that get there come back to where they began.
class TYCBalloonDestroy : public TYBehaviour {
 public:
  [[needed]] std::vector<int32_t> ids;

 private:
  void OnTriggerBegan(Collider& other);
};

}
