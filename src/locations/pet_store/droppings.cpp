/*
 * Releases a pet from the socket just after it lands, sets it on the ground and, three seconds
 * later, stands it up and leaves a heap, with a sound if that succeeded. `squatting` keeps a pet
 * from going through two of these waits at once.
 */
#include "locations/pet_store/droppings.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "extensions/pets/heaps.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Core {

void TYCPetstorePetsPoop::OnReceivedObject(TYSocket&, TYDraggableObject& pet) {
  StartRoutine(Poop(pet.Handle<TYDraggableObject>()));
}

Routine TYCPetstorePetsPoop::Poop(Ref<TYDraggableObject> pet) {
  co_await Seconds(0.03f);
  if (!pet || !Socket()->ForceRemove(pet)) co_return;  // somebody has it again
  Extensions::PutOnGround(*pet, transform.Parent());
  if (std::ranges::count(squatting, pet)) co_return;  // picked up meanwhile, and put down again
  squatting.push_back(pet);
  co_await Seconds(3);
  // Taken off the list before the checks below, so that a pet carried away meanwhile can begin
  // anew the next time.
  std::erase(squatting, pet);
  if (!pet || pet->transform.Parent() != transform.Parent()) co_return;
  if (auto controller = pet->GetComponent<Extensions::TYEPetController>()) controller->ChangeToStanding();
  if (!Needs(spawner, "spawner")) co_return;
  Vector2 besides{Random::Range(-0.05f, 0.05f), 0.18f};
  if (Extensions::LeaveHeap(*spawner, *pet, transform.Parent(), besides))
    PlaySound(poopSound, {.is3D = true, .target = transform});
}

}
