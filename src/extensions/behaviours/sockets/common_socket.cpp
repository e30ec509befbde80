#include "extensions/behaviours/sockets/common_socket.h"

#include "core/pool/identifier.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom {

void TYCHomeCommonSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!socket) return;
  std::erase(sockets, nullptr);  // of rooms that a load has replaced
  sockets.push_back(socket);
  socket->OnReceivedObject.Add(*this, &TYCHomeCommonSocket::Socket_OnReceivedObject);
}

void TYCHomeCommonSocket::Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject&) {
  if (!socket.IsPlayingSoundThisReceive() || !Identifier() || !discardAll) return;
  for (auto& other : std::vector(sockets)) {
    if (!other || other->IdentifierID() == IdentifierID()) continue;
    StandUpAllIn(*other);
    other->DiscardAll();
  }
}

bool StandUpAllIn(TYSocket& socket) {
  bool isAnybodyThere = false;
  for (auto& toy : std::vector(socket.DraggablesList())) {
    if (!toy) continue;
    auto person = toy->GetComponent<Extensions::TYECharacterController>();
    auto pet = toy->GetComponent<Extensions::TYEPetController>();
    if (person) person->ChangeToStanding();
    if (pet) pet->ChangeToStanding();
    isAnybodyThere |= person || pet;
  }
  return isAnybodyThere;
}

}
