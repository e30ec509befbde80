/*
 * Once the car has started, the opening and closing of its door switch the colliders of the front
 * seats on and off; a car without a door keeps them unchanged.
 */
#include "locations/hotel/car_service.h"

#include "core/sockets/socket.h"
#include "extensions/household/door.h"

namespace Tillory::Custom::Hotel {

void TYCHotelCar::OnStarted() {
  if (!door) return;
  door->onOpening.Add(*this, &TYCHotelCar::HandleDoorOpen);
  door->onClosing.Add(*this, &TYCHotelCar::HandleDoorClose);
}

void TYCHotelCar::CloseDoor() {
  if (door && door->isOpen()) door->Close(true);
}

void TYCHotelCar::SetFrontSeats(bool takePeople) {
  for (auto& seat : frontSeat) {
    if (seat) seat->SetCollider(takePeople);
  }
}

}
