#pragma once
#include "core/rooms/room_navigator.h"

namespace Tillory::Test {

// Points two arrows at its room's neighbours in the table, so that no room of the showroom names another.
class ShowroomSignpost : public Behaviour {
 public:
  Ref<Core::TYRoomNavigator> back, onward;

 private:
  void OnStarted();
};

}
