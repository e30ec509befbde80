#pragma once
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"
#include "extensions/characters/carried.h"

namespace Tillory::Core {
class TYClickableObject;
class TYRoomNavigator;
}

namespace Tillory::Custom::Hotel {

// The cabin of a lift on one floor of the hotel. Its call button opens it, and makes way for two buttons that lead to
// other floors: the doors shut, the camera goes there, and that cabin opens with all that stood in this one.
class TYCHotelElevator : public TYBehaviour {
 public:
  std::vector<Ref<Collider>> colliders;  // off while it is open
  RComponent colliders2;                 // on while it is open; its parent takes in a vehicle from above the shaft
  RComponent relevator1, relevator2;     // the cabins to which its buttons lead
  RComponent drivable;                   // is pushed out before the doors shut
  RComponent rCollider;                  // the line on which people stand; its parent goes from cabin to cabin
  Ref<AudioClip> openSound, closeSound;
  float minPosY = 0, maxPosY = 0;  // of the shaft, in the world
  TYGeneralGameManager::RoomInformations thisRoom;
  [[needed]] Ref<SceneObject> location;  // holds the floor while it is here
  Ref<SceneObject> ElevatorDoor;
  Ref<SceneObject> buttons;  // only stored
  [[needed]] Ref<TYClickableObject> button;
  [[needed]] Ref<TYRoomNavigator> button1, button2;

  bool isOnFloor() const;
  void ResetElevator();
  void Elevator1Opening() { Call(relevator1); }
  void Elevator2Opening() { Call(relevator2); }

 private:
  Routine OnStarted();
  void HandleClick();
  void HandleKnock();
  void HandlePointerDown();
  void HandleButtonDown1() { ElevatorClose("Elevator1Opening"); }
  void HandleButtonDown2() { ElevatorClose("Elevator2Opening"); }
  void ElevatorClose(std::string_view next);
  static void Call(const RComponent& cabin);
  void SetCollidersE(bool isShut);
  void PushDrivable();
  void SwingDoors(bool toOpen);
  Extensions::CarryingFloor& Floor() const;

  void ChangeButtons(bool showsCall);
  Routine YChangeButtons(bool showsCall);

  bool canPress = false;
  RoutineHandle change;
};

}
