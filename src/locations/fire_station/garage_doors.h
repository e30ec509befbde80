#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

class TYCFireStationInteriorDoor;

// The garage door as the street shows it. It moves together with the one inside.
class TYCFireStationGarageDoorExterior : public TYBehaviour {
 public:
  Delegate OnDown;  // it has come down

  [[needed]] Ref<Transform> garageDoor;        // the leaf
  [[needed]] Ref<TYClickableObject> buttonUp;  // opens and shuts it
  Ref<SceneObject> navigator;                  // leads in while it is up
  RComponent InteriorDoor;
  bool isUp = false;
  float offset = 0;  // only stored

  Ref<TYCFireStationInteriorDoor> interiorDoor() const;
  void MoveUp() { Move(true); }
  void MoveDown() { Move(false); }

 private:
  friend class TYCFireStationInteriorDoor;
  void OnStarted();
  void Move(bool up);
  Routine YMove(bool up);
  void ButtonDown_OnPointerDown();

  RoutineHandle moving;
};

// The garage door as it looks from inside, on its lever.
class TYCFireStationInteriorDoor : public TYBehaviour {
 public:
  RSceneObject garageDoor;
  Ref<SceneObject> navigator;  // leads out once it is up
  [[needed]] Ref<TYClickableObject> lever;
  RComponent DoorExterior;
  bool isUp = false;  // it changes when the way is over
  float offset = 0;   // only stored

  Ref<TYCFireStationGarageDoorExterior> doorExterior() const;
  void PointerDown();        // moves both doors, but not the lever's picture
  void Open();               // both, as soon as they are at rest, unless they are
  void SetLever(bool isUp);  // the picture alone
  bool IsMoving() const { return isMoving; }
  void MoveUp() { Move(true); }
  void MoveDown() { Move(false); }

 private:
  friend class TYCFireStationGarageDoorExterior;
  void OnStarted();
  void Move(bool up);
  Routine YMove(bool up);
  Routine YOpen();
  void OnBeforeSave();

  RoutineHandle moving;
  bool isMoving = false;
};

}
