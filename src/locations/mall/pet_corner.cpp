/*
 * Hears the collisions of the placement collider beside it and makes a pet that touches it sit.
 * The switch is read at each collision, so it may change during play.
 */
#include "locations/mall/pet_corner.h"

#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "engine/physics/contact.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom {

void TYCMallPetCollider::OnStarted() {
  auto placement = GetComponent<TYPlacementCollider>();
  if (Needs(placement, "its surface")) placement->OnCollision.Add(*this, &TYCMallPetCollider::Collision);
}

void TYCMallPetCollider::Collision(Sender, const Contact& collision) {
  if (!sitDown || !collision.otherObject) return;
  if (auto pet = collision.otherObject->GetComponent<Extensions::TYEPetController>()) pet->ChangeToSit();
}

}
