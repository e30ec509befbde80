#include "locations/bakery/cake_spawner.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/sprite_renderer.h"
#include "locations/bakery/cake_handler.h"

namespace Tillory::Custom {

Routine TYCCakeRespawnFull::OnStarted() {
  if (!Needs(spawner = GetComponent<TYClickSpawner>(), "a spawner")) co_return;
  auto socket = spawner->spawnTarget ? spawner->spawnTarget->GetComponent<TYSocket>() : nullptr;
  if (!Needs(socket, "a socket to fill")) co_return;
  spawner->OnDraggableAdded.Add(*this, &TYCCakeRespawnFull::TakeBack);
  socket->OnRemovedObject.Add(*this, &TYCCakeRespawnFull::SpawnLater);
  co_await EndOfStart();  // it has its cake back
  SpawnNew();
}

// The spawner counts down what it hands out.
void TYCCakeRespawnFull::TakeBack() {
  if (spawner->itemsLeft >= 0) ++spawner->itemsLeft;
  SpawnLater();
}

void TYCCakeRespawnFull::SpawnLater() {
  CancelCalls();
  CallLater("SpawnNew", waitTime);
}

void TYCCakeRespawnFull::SpawnNew() {
  if (!spawner->spawnTarget->GetComponent<TYSocket>()->FirstToy()) Extensions::HandOutWholeCake(*spawner);
}

void TYCBakeryResetCakeBackInSpwner::OnStarted() {
  auto spawner = GetComponent<TYClickSpawner>();
  if (Needs(spawner, "a spawner")) spawner->OnDraggableAdded.Add(*this, &TYCBakeryResetCakeBackInSpwner::Clear);
}

void TYCBakeryResetCakeBackInSpwner::Clear(Sender, TYBehaviour& cake) {
  for (auto name : {CakePlaces::top, CakePlaces::left, CakePlaces::right, CakePlaces::center}) {
    auto place = CakePlaces::Find(cake, name);
    auto ghost = place ? place->GetComponent<SpriteRenderer>() : nullptr;
    if (ghost) ghost->sprite = nullptr;
  }
  if (auto toy = cake.GetComponent<TYDraggableObject>()) toy->Physics()->UpdateDragCollider();
}

}
