/*
 * Swaps the toy on a wrapping table for a gift box that holds it. The tap takes the toy out of its
 * socket and asks the spawner for a box. The spawner's event then brings that box to
 * HandleDraggableSpawned, which wraps the toy kept in draggable.
 */
#include "locations/bakery/gift_wrapper.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sockets/packing_rules.h"
#include "extensions/stacking/gift_box.h"

namespace Tillory::Custom::Bakery {

void TYCBakeryGiftWrapper::OnStarted() {
  spawner = GetComponentBelow<TYClickSpawner>();
  if (Needs(spawner, "a spawner"))
    spawner->OnDraggableSpawned.Add(*this, &TYCBakeryGiftWrapper::HandleDraggableSpawned);
}

void TYCBakeryGiftWrapper::OnPointerDown(Sender, Vector2) {
  draggable = socket->FirstToy();
  // Boxes are known by their object's name alone, so it must contain "giftBox" in just this
  // spelling.
  bool isWrapped = draggable && draggable->object.name.find("giftBox") != std::string::npos;
  if (!draggable || isWrapped || !Extensions::CanBePacked(*draggable)) return;
  // Checked before the toy leaves the socket, or it could end up with neither socket nor box.
  if (!spawner || !spawner->canSpawn || spawner->itemsLeft == 0 || spawner->AvailItemsCount() < 1) return;
  socket->Remove(draggable);
  spawner->GenerateNewItem();
}

void TYCBakeryGiftWrapper::HandleDraggableSpawned(Sender, TYDraggableObject& giftBox) {
  auto box = giftBox.GetComponent<Extensions::TYEMallGiftBox>();
  if (!draggable || !Needs(box, "a gift box in its pool")) return;
  // Emptying the field keeps the next box from wrapping the same toy again.
  box->Wrap(*std::exchange(draggable, nullptr));
  if (auto effect = giftBox.GetComponentBelow<Extensions::TYEInstantiateParticleSystem>(true)) effect->Play();
}

}
