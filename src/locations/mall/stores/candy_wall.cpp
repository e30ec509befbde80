#include "locations/mall/stores/candy_wall.h"

#include "core/reports/logging.h"
#include "core/toys/draggable.h"
#include "engine/time/tween.h"

namespace Tillory::Custom {

void TYCStoresCandyWall::OnStarted() {
  if (candySpawner) candySpawner->OnDraggableSpawned.Add(*this, &TYCStoresCandyWall::SlideOut);
}

void TYCStoresCandyWall::OnPointerDown(Sender, Vector2) {
  if (!Needs(candySpawner, "candySpawner")) return;
  auto outlet = candySpawner->spawnTarget;
  if (!outlet || outlet->GetComponentBelow<TYDraggableObject>()) return;
  outlet->SetLocalPosition({});
  candySpawner->GenerateNewItem();
}

void TYCStoresCandyWall::SlideOut() {
  if (auto wheel = valve.Target()) {
    Tween::RotateBy(*wheel, {.z = 0.5f, .time = 0.5f, .easetype = Ease::linear, .islocal = true});
  }
  Tween::MoveTo(candySpawner->spawnTarget->object,
                {.y = -0.35f, .time = 0.5f, .easetype = Ease::linear, .islocal = true});
}

}
