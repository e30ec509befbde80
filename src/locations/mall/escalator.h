#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"
#include "extensions/characters/carried.h"

namespace Tillory::Core {
class TYRoomNavigator;
}
namespace Tillory::Custom {

class TYCMallSoundManager;

// Who is put on one of its steps rides to the other floor, the camera with them, and steps off there. Empty steps wait
// at the landing of the floor on screen. The steps and all four marks are saved with one room.
class TYCMallEscalator : public TYBehaviour {
 public:
  struct Room {
    TYGeneralGameManager::RoomInformations room;
    Ref<Transform> start;     // the landing
    Ref<Transform> teleport;  // where a step goes out of sight
    RComponent rNavigator;    // leads to the other floor

    Ref<TYRoomNavigator> navigator() const;
  };

  std::vector<Ref<TYSocket>> sockets;
  int32_t sortingOrderBot = 0, sortingOrderTop = 0;
  float speed = 0.015f;  // the share of a floor's way in each frame
  float moveAwayX = 0;   // how far one steps off
  Room bottom, top;
  std::vector<Ref<TYCMallSoundManager>> soundManagers;

 private:
  struct Ride {
    Ref<TYSocket> step;
    Extensions::Carried rider;
    const Room* at;
    RoutineHandle routine;
  };

  Routine OnStarted();
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& entered);
  void Socket_OnReceivedObject(TYSocket& step, TYDraggableObject& toy);
  Routine Move(Ref<TYSocket> step, Ref<TYBehaviour> rider, bool goesUp);
  void Socket_OnRemovedObject(TYSocket& step, TYDraggableObject&) { EndRide(step); }
  void EndRide(TYSocket& step);

  const Room* FloorOf(const TYGeneralGameManager::RoomInformations* room) const;  // nullptr when it is neither
  Vector2 GetOffPlace(const Room& floor) const;
  int OrderOn(const Room& floor) const { return &floor == &bottom ? sortingOrderBot : sortingOrderTop; }
  std::vector<Ride>::iterator RideOn(const TYSocket& step);
  void PutAtLanding(TYSocket& step, const Room* floor);
  void StopSoundManagers();

  std::vector<Ride> rides;
};

}
