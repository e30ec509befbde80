#include "locations/pet_store/pet_places.h"

#include "core/toys/draggable.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom::Petstore {

void TYCPetstoreOffsetHamster::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  auto pet = toy.GetComponentAbove<Extensions::TYEPetController>();
  if (!pet) return;
  using enum Extensions::PetBodyType;
  Vector3 offset = pet->bodyType == Hamster ? hamsterOffset : pet->bodyType == Bird ? birdOffset : Vector3();
  toy.transform.SetLocalPosition(toy.LocalPosition3() + offset);
}

}

namespace Tillory::Custom {

// After a restart the socket tells anew of who lay there all the time: that is no news to the machine.
void TYCPetstoreHeartRateMonitorSound::SetPetOn(bool isOn) {
  isOn ? heartbeat.KeepPlaying() : heartbeat.Stop();
  if (std::exchange(petOn, isOn) != isOn && heartMonitorFsm) heartMonitorFsm->Send("OnSendClick");
}

}
