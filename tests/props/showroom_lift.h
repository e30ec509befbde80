#pragma once
#include "extensions/characters/carried.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Test {

// A tap on its knob lifts it out of one room's view, with all that stands in it, and lets it down in the next one.
class ShowroomLift : public TYBehaviour {
 public:
  struct Stop {
    std::string room;
    Vector2 place;  // in the world
  };
  std::vector<Stop> stops;  // it is saved with the room in which it stands
  Ref<TYClickableObject> knob;
  float seconds = 1.5f;  // on either side
  float height = 10;     // where it can't be seen

 private:
  void OnStarted();
  void OnDisabled() { EndRide(); }
  void Press();
  Routine Ride();
  void EndRide();

  size_t here = 0;
  RoutineHandle ride;
  Extensions::CarryingFloor floor;
};

}
