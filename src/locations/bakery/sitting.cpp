#include "locations/bakery/sitting.h"

#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::Bakery {

using Extensions::TYECharacterController;

void TYCCharCustomSocketPositions::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "the socket beside it"))
    socket->OnReceivedObject.Add(*this, &TYCCharCustomSocketPositions::Socket_OnReceivedObject);
}

void TYCCharCustomSocketPositions::Socket_OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  auto person = toy.GetComponentAbove<TYECharacterController>();
  if (!person) return;
  auto put = [&](bool isSet, Vector2 place) {
    if (isSet) toy.transform.SetLocalPosition({place, 0});
  };
  switch (person->bodyType) {
    case CharacterBodyType::Baby:
      return put(setBabies, babiesPositions);
    case CharacterBodyType::Child:
      return put(setKids, kidsPositions);
    case CharacterBodyType::Teenager:
      return put(setTeens, teensPositions);
    default:
      return put(setAdults, adultsPositions);
  }
}

}

namespace Tillory::Custom {

std::vector<Ref<TYSocket>> TYCBakeryDisableHand::SocketsOf(TYDraggableObject& toy) const {
  auto person = toy.GetComponent<Extensions::TYECharacterController>();
  return person ? std::vector{person->socketData.leftHand} : std::vector<Ref<TYSocket>>();
}

}
