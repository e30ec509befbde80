#include "locations/pet_store/droppings.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom {

void TYCPetstorePetsPoop::OnReceivedObject(TYSocket&, TYDraggableObject& pet) {
  StartRoutine(Poop(pet.Handle<TYDraggableObject>()));
}

Routine TYCPetstorePetsPoop::Poop(Ref<TYDraggableObject> pet) {
  co_await Seconds(0.03f);
  if (!pet || !Socket()->ForceRemove(pet)) co_return;  // somebody has it again
  PutOnLawn(*pet);
  if (std::ranges::count(squatting, pet)) co_return;  // picked up meanwhile, and put down again
  squatting.push_back(pet);
  co_await Seconds(3);
  std::erase(squatting, pet);
  if (!pet || pet->transform.Parent() != transform.Parent()) co_return;
  if (auto controller = pet->GetComponent<Extensions::TYEPetController>()) controller->ChangeToStanding();
  if (!Needs(spawner, "spawner")) co_return;
  spawner->GenerateNewItem();
  auto heap = spawner->SpawnedDraggable();  // the last one again when there is no other
  if (!heap) co_return;
  heap->Physics()->DraggableCollider()->SetEnabled(false);
  heap->SetWorldPosition(pet->WorldPosition() + Vector2{Random::Range(-0.05f, 0.05f), 0.18f});
  PutOnLawn(*heap);
  PlaySound(poopSound, {.is3D = true, .target = transform});
}

// It belongs there as if it had been put down.
void TYCPetstorePetsPoop::PutOnLawn(TYDraggableObject& toy) {
  auto lawn = transform.Parent();
  toy.transform.SetParent(lawn);
  auto ground = lawn ? lawn->GetComponent<TYPlacementCollider>() : nullptr;
  if (!ground || !ground->Collider()) return;
  Bounds area = ground->Collider()->Bounds();
  toy.SetWorldPositionY(Clamp(toy.WorldPositionY(), area.Min().y, area.Max().y));
  ground->UpdateOrdering();
}

}
