/*
 * Two behaviours that answer when a toy comes into a socket. One plays an animation while the seat
 * is taken and goes back to rest afterwards; the other shifts a seated character to the place set
 * for its body type.
 */
#include "extensions/characters/seats.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void TYCHomeOnSitAnimation::OnStarted() {
  // Whoever sits there from the beginning came before the listeners were added, so the movement is
  // started by hand.
  if (socket->FirstToy()) Move();
  HearComingAndGoing(*socket, *this, &TYCHomeOnSitAnimation::Move, &TYCHomeOnSitAnimation::Rest);
}

void TYCHomeOnSitAnimation::Move() {
  if (animator) animator->Play(stateName, 0.25f);
}

void TYCHomeOnSitAnimation::Rest() {
  if (animator) animator->Play("default");
}

}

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
    // The place is relative to the toy's parent, and z becomes 0. Without its flag, the position
    // stays untouched.
    if (isSet) toy.transform.SetLocalPosition({place, 0});
  };
  switch (person->bodyType) {
    case CharacterBodyType::Baby:
      return put(setBabies, babiesPositions);
    case CharacterBodyType::Child:
      return put(setKids, kidsPositions);
    case CharacterBodyType::Teenager:
      return put(setTeens, teensPositions);
    // Adults come here, and so does a body type without a case of its own.
    default:
      return put(setAdults, adultsPositions);
  }
}

}
