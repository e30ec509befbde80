#include "locations/haunted_house/dolls_respawn.h"

#include "core/toys/draggable.h"
#include "extensions/toys/sewing_machine.h"

namespace Tillory::Custom {

Routine TYCHaunteHouseDollsCorrectRespawnPos::OnStarted() {
  co_await Seconds(0.5f);
  // A toy notes its home as it is first switched on. With no wait in between, neither an eye nor a save sees it.
  for (auto& fabric : GetComponentsBelow<Extensions::TYESewingDoll>(true)) {
    auto doll = fabric->doll;
    if (!doll) continue;
    bool wasOn = fabric->object.IsActiveSelf();
    Vector3 place = doll->transform.LocalPosition();
    fabric->SetActive(true);
    doll->transform.SetLocalPosition({0, place.y, place.z});
    doll->SetActive(true);
    doll->SetActive(false);
    doll->transform.SetLocalPosition(place);
    fabric->SetActive(wasOn);
  }
  co_await Seconds(2);
  Destroy(this);
}

}
