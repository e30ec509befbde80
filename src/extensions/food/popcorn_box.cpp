/*
 * Keeps the level of a popcorn box and the height of its heap in step. A machine raises the level
 * through popcornState, and each piece that a spawner hands out lowers it by one. At 0 the spawner
 * that gave the last piece loses its collider, and all of them do when the box is destroyed.
 */
#include "extensions/food/popcorn_box.h"

#include "core/reports/logging.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

void TYEPopcornBox::OnStarted() {
  for (auto& spawner : {popcornSpawnerBlue, popcornSpawnerYellow, popcornSpawnerRed}) {
    if (spawner) spawner->OnDraggableSpawned.Add(*this, &TYEPopcornBox::HandleDraggableSpawned);
  }
  if (auto toy = GetComponent<TYDraggableObject>()) toy->OnDestroyEvent.Add(*this, &TYEPopcornBox::HandleBoxDestroy);
}

void TYEPopcornBox::popcornState(int32_t level) {
  constexpr float startY = 0.133f, step = 0.05f;
  if (level > 5) return;
  currLevel = std::max(level, 0);  // to a spawner -1 would be no limit
  if (popcornSpawnerBlue) popcornSpawnerBlue->itemsLeft = static_cast<int16_t>(currLevel);
  Vector3 place = popcorn->transform.LocalPosition();
  // Level 0 puts the heap at 0.133 and level 5 at 0.133 + 5 * 0.05 = 0.383.
  popcorn->transform.SetLocalPosition({place.x, startY + step * static_cast<float>(currLevel), place.z});
}

void TYEPopcornBox::HandleDraggableSpawned(TYClickSpawner& spawner, TYDraggableObject&) {
  popcornState(currLevel - 1);
  if (currLevel == 0) Close(spawner);
}

void TYEPopcornBox::HandleBoxDestroy() {
  popcornState(0);
  for (auto& spawner : {popcornSpawnerBlue, popcornSpawnerYellow, popcornSpawnerRed}) Close(spawner);
}

void TYEPopcornBox::Close(const Ref<TYClickSpawner>& spawner) {
  if (spawner) spawner->SetCollider(false);
}

}
