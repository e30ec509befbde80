#include "core/touch/tap_block.h"

#include "engine/physics/collider.h"
#include "save/sharing.h"

namespace Tillory::Core {

void SwitchOffFor(Collider& collider, float seconds) {
  Ref<TYColliderPause> pause;
  for (auto& each : collider.GetComponents<TYColliderPause>()) {
    if (each->paused == collider || (!pause && !each->paused)) pause = each;
  }
  if (!pause) {
    pause = collider.object.AddComponent<TYColliderPause>();
    pause->SetDoNotSave(neverSaved);
    TYSharing::Instance().onBeforeSave.Add(*pause, &TYColliderPause::EndPause);
  }
  collider.SetEnabled(false);
  pause->paused = collider;
  pause->CancelCalls();
  pause->CallLater("EndPause", seconds);
}

void TYColliderPause::EndPause() {
  if (auto collider = std::exchange(paused, nullptr)) collider->SetEnabled(true);
}

}
