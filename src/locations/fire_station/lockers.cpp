#include "locations/fire_station/lockers.h"

namespace Tillory::Custom {

void TYCFireStationSlideDoorGarage::OnStarted() {
  for (auto& [left, right] : {std::pair{leftDoor, rightDoor}, {leftDoor2, rightDoor2}, {leftDoor3, rightDoor3}}) {
    leaves.AddShut(left->object, {-distance, 0});
    leaves.AddShut(right->object, {distance, 0});
    if (auto locker = left->Parent()) leaves.AddContents(locker->object);
  }
  leaves.Stand(doorisopened);
}

void TYCFireStationSlideDoorGarage::OnPointerDown(Sender, Vector2) {
  ac.Play();
  if (!leaves.AreSliding()) leaves.Slide(doorisopened = !doorisopened, {.time = delay, .easetype = Ease::linear});
}

}
