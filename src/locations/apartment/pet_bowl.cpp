/*
 * Uses two sockets purely as sensors: a toy dragged over one triggers a meal, and a toy dropped
 * there is refused. Eating takes the food down one level, from full to half and from half to
 * nothing.
 */
#include "locations/apartment/pet_bowl.h"

#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Apartment {

void TYCApartmentPetFoodBowl::OnStarted() {
  if (!Needs(NumOfChilds() >= 2, "its two levels")) return;
  full = transform.Children()[0]->object;
  half = transform.Children()[1]->object;
  fullSocket = full->GetComponentBelow<TYSocket>(true);
  halfSocket = half->GetComponentBelow<TYSocket>(true);
  if (!Needs(fullSocket && halfSocket, "a socket on each level")) return;
  for (auto& level : {fullSocket, halfSocket}) {
    level->OnDraggableEnterOverMe.Add(*this, &TYCApartmentPetFoodBowl::Eat);
    level->OnBeforeReceivedObject.Add(*this, &TYCApartmentPetFoodBowl::Refuse);
  }
}

void TYCApartmentPetFoodBowl::Eat(TYSocket& level, TYDraggableObject&, Vector2) {
  PlaySound(eatingSound, 1);
  // Over the full level this shows the half one; over the half level both end up hidden.
  half->SetActive(fullSocket == level);
  full->SetActive(false);
  for (auto& socket : {fullSocket, halfSocket}) {
    // Both sensors rest for a second, or a pet still held there would eat the second half at once.
    if (auto collider = socket->Collider()) SwitchOffFor(*collider, 1);
  }
}

void TYCApartmentPetFoodBowl::Refuse(TYSocket& level, TYDraggableObject& pet) {
  level.RemoveOnBeforeRecieveObject(pet);
}

}
