/*
 * When the click spawner beside it reports an added cake, this empties the pictures on the cake's
 * four decoration places and then updates its drag collider.
 */
#include "locations/bakery/cake_spawner.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/sprite_renderer.h"
#include "locations/bakery/cake_handler.h"

namespace Tillory::Custom::Bakery {

void TYCBakeryResetCakeBackInSpwner::OnStarted() {
  auto spawner = GetComponent<TYClickSpawner>();
  if (Needs(spawner, "a spawner")) spawner->OnDraggableAdded.Add(*this, &TYCBakeryResetCakeBackInSpwner::Clear);
}

void TYCBakeryResetCakeBackInSpwner::Clear(Sender, TYBehaviour& cake) {
  for (auto name : {CakePlaces::top, CakePlaces::left, CakePlaces::right, CakePlaces::center}) {
    // A cake that lacks one of these places, or a place without a renderer, is simply passed over.
    auto place = CakePlaces::Find(cake, name);
    auto ghost = place ? place->GetComponent<SpriteRenderer>() : nullptr;
    if (ghost) ghost->sprite = nullptr;
  }
  if (auto toy = cake.GetComponent<TYDraggableObject>()) toy->Physics()->UpdateDragCollider();
}

}
