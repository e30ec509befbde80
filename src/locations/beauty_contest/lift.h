#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/characters/carried.h"

namespace Tillory::Custom::BeautyContest {

// The lift between the stage and the room below it. Each room has a car, and one of them is in view; the platform on
// which people stand rides with the car of the room in which somebody calls. At each start it is at the stage.
class TYCBeautyContestElevator : public TYBehaviour {
 public:
  float elevatorMoveDurationProp = 0, elevatorMoveDurationStage = 0;  // seconds, for each of the cars
  RSceneObject elevatorProproom, elevatorStage;                       // the cars
  RSceneObject goToStage, goToProp;                                   // the ways after it
  RComponent rElevatorPositionUpStage, rElevatorPositionDownStage;    // transforms, as are those up to the buttons
  RComponent rElevatorPositionUpProp, rElevatorPositionDownProp;
  RComponent rElevatorContentsPlaceholderStage, rElevatorContentsPlaceholderProp;
  RComponent rElevatorContents;  // the platform: on its floors toys stand
  RComponent rButtonProproom, rButtonStage;
  RComponent rHoleMask;             // a gate before the shaft on the stage
  int32_t maskMaxSortingOrder = 0;  // the gate's while the lift moves
  Ref<AudioClip> sound;

 private:
  struct Room {
    Ref<SceneObject> car;
    Ref<Transform> up, down, place;
    float seconds = 0;
  };

  Routine OnStarted();
  void HandlePointerDownStage() { Call(stage); }
  void HandlePointerDownProp() { Call(propRoom); }
  void Call(const Room& from);
  Routine MoveElevator(Room from);
  void DoneMoving();
  void OnBeforeSave();
  void Stand();
  void MoveContents(const Ref<Transform>& targetParent);
  void PushItemsInIfTheyAreOutOfBounds();
  void ShowGate(int order);

  bool isUp = true;
  int maskOriginalSortingOrder = 0;
  Room stage, propRoom;
  Ref<Transform> elevatorContents;
  Extensions::CarryingFloor floor;
  RoutineHandle ride;
};

}
