/*
 * Lets out one candy at a time. A tap goes on only if the outlet is empty, and the spawner's event
 * then turns the valve and slides the outlet down.
 */
#include "locations/mall/stores/candy_wall.h"

#include "core/reports/logging.h"
#include "core/toys/draggable.h"
#include "engine/time/tween.h"

namespace Tillory::Custom {

static constexpr float outletBottom = -0.35f;

void TYCStoresCandyWall::OnStarted() {
  if (!candySpawner) return;
  candySpawner->OnDraggableSpawned.Add(*this, &TYCStoresCandyWall::SlideOut);
  // It may have been saved on its way down.
  if (auto outlet = candySpawner->spawnTarget) outlet->SetLocalPosition({0, outletBottom, 0});
}

void TYCStoresCandyWall::OnPointerDown(Sender, Vector2) {
  auto outlet = candySpawner->spawnTarget;
  if (!outlet || outlet->GetComponentBelow<TYDraggableObject>()) return;
  // The outlet must be back at the top before the candy appears, since SlideOut moves it to -0.35
  // from wherever it stands.
  outlet->SetLocalPosition({});
  candySpawner->GenerateNewItem();
}

void TYCStoresCandyWall::SlideOut() {
  if (auto wheel = valve.Target()) {
    Tween::RotateBy(*wheel, {.z = 0.5f, .time = 0.5f, .easetype = Ease::linear, .islocal = true});
  }
  Tween::MoveTo(candySpawner->spawnTarget->object,
                {.y = outletBottom, .time = 0.5f, .easetype = Ease::linear, .islocal = true});
}

}
