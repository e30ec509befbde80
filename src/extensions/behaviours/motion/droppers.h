#pragma once
#include "core/behaviour.h"
#include "core/start/general_game_manager.h"

namespace Tillory::Extensions {

// All fingers let go when the camera comes into a room.
class TYEAllObjectsDropper : public Behaviour {
 public:
  TYGeneralGameManager::RoomInformations roomInfo, onlyFrom;
  bool useOnlyFrom = false;

 private:
  Routine OnStarted();
  void CameraManager_onRoomChanged(TYGeneralGameManager::RoomInformations& info);

  std::optional<std::string> previousRoom;
};

// Its toy can't be carried into certain rooms.
class TYEDraggableDropper : public Behaviour {
 public:
  std::vector<TYGeneralGameManager::RoomInformations> roomInfos;
  bool ignoreAll = false;  // into none

  bool ShouldIgnoreRoomChange(const TYGeneralGameManager::RoomInformations& roomInfo);

 private:
  void OnStarted();
  void RoomChanged(TYGeneralGameManager::RoomInformations& roomInfo);

  Ref<TYDraggableObject> draggable;
};

// Pushes loose toys sideways out of the polygon on its object, which is neither turned nor scaled.
class TYERepelObject : public Behaviour {
 public:
  float power = 0.1f;            // the share of half its width that a physics step pushes
  bool interactive = false;      // it moves, and is measured anew each time
  bool affectDraggables = true;  // only stored
  std::vector<Ref<TYDraggableObject>> excludeDraggables;

  void CalculatePeriphery();

 private:
  void OnCreated();
  void OnTriggerPersists(Collider& other);

  float xMin = 0, xMid = 0, xMax = 0;
};

// What flies or slides sideways through its trigger is braked; falling isn't.
class TYLimitsEffector : public Behaviour {
 private:
  void OnTriggerPersists(Collider& other);
};

}
