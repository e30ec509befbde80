#include "locations/hospital/cast_reset.h"

#include "core/pool/click_spawner.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom::Hospital {

// What has been to another app comes home as a new object.
void TYCClickSpawnReset::OnStarted() {
  spawn = GetComponent<TYClickSpawner>();
  std::erase_if(list, [](auto& item) { return !item; });
  if (!spawn || !spawn->poolTransform) return;
  for (auto& item : spawn->poolTransform->GetComponentsBelow<TYDraggableObject>(true)) {
    if (!std::ranges::count(list, item)) list.push_back(item);
  }
}

// Some are in another app, wait already, or are in a hand.
void TYCClickSpawnReset::ResetOne() {
  for (size_t left = list.size(); left > 0; --left) {
    auto item = list[num];
    num = (num + 1) % list.size();
    if (!item || item->transform.IsBelow(*spawn->poolTransform) || item->IsMoving()) continue;
    item->DestroyMe();
    return spawn->ForceUpdateAvailItemsCount();
  }
}

}
