#pragma once
#include "core/start/general_game_manager.h"
#include "extensions/characters/carried.h"

namespace Tillory::Core {
class TYRoomNavigator;
}

namespace Tillory::Custom {

// The cabin that the lifts of a house share. It takes along all that stands on its floor.
class TYCHospitalCabin : public TYBehaviour {
 private:
  friend class TYCHospitalLift;
  Extensions::CarryingFloor floor;
};

// A lift has a gate in each of several rooms. Its cabin is always where the child is: there the gate is open.
class TYCHospitalLift : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> shaft;                  // holds the cabin while it is here
  std::vector<Ref<Transform>> leaves;               // of the gate, which fold to the side
  std::vector<Ref<Core::TYRoomNavigator>> buttons;  // to the other rooms
  [[needed]] Ref<AudioClip> closingSound, arrivalSound;

 private:
  void OnStarted();
  void HandleButton();
  void HandleRoom(Core::TYGeneralGameManager::RoomInformations& room);
  Routine Leave();
  Routine Arrive();
  void Fold(float openness);
  Ref<TYCHospitalCabin> Cabin() const;

  RoutineHandle ride;
  float openness = 0;
};

}
