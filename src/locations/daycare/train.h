#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// The lever of a toy railway. With the locomotive in front it sends the train into the right tunnel, back below the
// floor, and out of the left tunnel, until it is turned back. Both level crossings close for it. A save finds the train
// at its station.
class TYCTrain : public TYInteractive {
 public:
  std::vector<Vector2> listOfPos;                    // of the wagons at the station, in the world
  std::vector<Ref<TYDraggableObject>> listOfVagons;  // on the train, in the order in which they came
  RComponent rSocket;                                // takes all of the train, and moves with it
  [[needed]] Ref<SceneObject> swich;                 // the lever's arm
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  // A barrier and its lamps.
  struct Crossing {
    Ref<Extensions::TYEObjectAnimation> barrier, lamps;
    void Close();
    void Open();
    void Rest();
  };

  void OnStarted();
  Crossing FindCrossing(std::string_view side) const;
  void HandleReceived(TYSocket& train, TYDraggableObject& toy);
  void HandleRemoved(TYSocket& train, TYDraggableObject& toy);
  void ClearRails();
  bool IsForRails(TYDraggableObject& toy, Vector2) const;
  void CloseUp();
  void TurnLever(bool on);
  Routine Drive();
  Routine TurnWheels();
  void HoldTight();
  void LetGo();
  void OnBeforeSave();

  bool isOn = false;     // the lever
  bool isGoing = false;  // on its round
  bool locomotiveIn = false;
  Ref<TYSocket> socket;
  Crossing right, left;
  std::vector<Ref<Collider>> held;  // nothing can be put there or taken away on the way
  RoutineHandle leverTurn;
  OwnSound running{*this, sound, {.loop = true}};
};

// A locomotive that is put down somewhere else on the railway goes to the front of the train.
class TYCDaycareTrainPos : public TYResponse {
 public:
  [[needed]] Ref<SceneObject> trainsocket;

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& toy) override;
};

}
