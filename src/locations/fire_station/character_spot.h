#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// Whoever lies in the socket beside it at the start takes nothing into their hands while they are on screen.
class TYCFireStationCharPosMission : public TYBehaviour {
 private:
  Routine OnStarted();
  void OnBeforeSave() { SetHands(watched, true); }
  void OnDestroyed() { Leave(); }
  void HandleVisible(Extensions::TYECharacterController& person) { SetHands(person, false); }
  void HandleInvisible(Extensions::TYECharacterController& person) { SetHands(person, true); }
  void HandleRemove(TYSocket& socket, TYDraggableObject& toy);
  void Leave();
  static void SetHands(const Ref<Extensions::TYECharacterController>& person, bool canTake);

  Ref<Extensions::TYECharacterController> watched;
};

// Lets a scene try out a mission: the first press of a door leads on to another room, if the camera is in the
// mission's.
class TYCFireStationTestMission : public TYBehaviour {
 public:
  TYGeneralGameManager::RoomInformations missionRoom, otherRoom;
  RComponent startButton [[needed]];

 private:
  void OnStarted();
  void HandleClick();

  bool isStarted = false;
};

}
