#pragma once
#include "extensions/toys/called_car.h"

namespace Tillory::Extensions {
class TYEDoor;
}

namespace Tillory::Custom::Hotel {

// The limousine. Nobody can sit down in front while its door is shut.
class TYCHotelCar : public Extensions::CalledCar {
 public:
  Ref<Extensions::TYEDoor> door;

  void CloseDoor() override;

 private:
  void OnStarted();
  void HandleDoorOpen() { SetFrontSeats(true); }
  void HandleDoorClose() { SetFrontSeats(false); }
  void SetFrontSeats(bool takePeople);
};

// The button in front of the hotel that calls the limousine.
class TYCCallCar : public Extensions::CarCall {};

}
