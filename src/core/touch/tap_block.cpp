/*
 * Switches colliders off through helper components beside them, a lock without an end and a pause
 * with one. Each helper remembers its collider and listens to the saving, so that the collider is
 * on while a save is made. A lock closes it again afterwards, but a pause is simply over. A lock
 * outweighs a pause that ends.
 */
#include "core/touch/tap_block.h"

#include "engine/physics/collider.h"
#include "save/sharing.h"

namespace Tillory::Core {

// Of those beside the collider, the one that holds this off: itself, or nothing at the moment.
template <class Holder>
static Ref<Holder> FindHolder(const Collider& collider, Ref<Collider> Holder::*held, const Collider* what) {
  for (auto& each : collider.GetComponents<Holder>()) {
    if (((*each).*held).Get() == what) return each;
  }
  return nullptr;
}

void SwitchOff(Collider& collider) {
  auto lock = FindHolder(collider, &TYColliderLock::locked, &collider);
  // A lock that holds nothing is used again, so switching off and on many times doesn't pile up
  // components and listeners.
  if (!lock) lock = FindHolder(collider, &TYColliderLock::locked, nullptr);
  if (!lock) {
    lock = collider.object.AddComponent<TYColliderLock>();
    TYSharing::Instance().onBeforeSave.Add(*lock, &TYColliderLock::OpenForSave);
    TYSharing::Instance().onSaved.Add(*lock, &TYColliderLock::CloseAgain);
  }
  lock->locked = collider;
  // During a save it stays on for now, and CloseAgain switches it off once the save is done.
  if (!TYSharing::Instance().IsSaving()) collider.SetEnabled(false);
}

void SwitchOn(Collider& collider) {
  // Without this the lock would switch the collider off again after the next save.
  if (auto lock = FindHolder(collider, &TYColliderLock::locked, &collider)) lock->locked = nullptr;
  if (auto pause = FindHolder(collider, &TYColliderPause::paused, &collider)) pause->EndPause();
  collider.SetEnabled(true);
}

void TYColliderLock::OpenForSave() {
  if (locked) locked->SetEnabled(true);
}

void TYColliderLock::CloseAgain() {
  if (locked) locked->SetEnabled(false);
}

void SwitchOnOrOff(const Ref<Collider>& collider, bool isOn) {
  if (collider) isOn ? SwitchOn(*collider) : SwitchOff(*collider);
}

void SwitchOffFor(Collider& collider, float seconds) {
  if (TYSharing::Instance().IsSaving()) return;  // it would be over at once
  auto pause = FindHolder(collider, &TYColliderPause::paused, &collider);
  if (!pause) pause = FindHolder(collider, &TYColliderPause::paused, nullptr);
  if (!pause) {
    pause = collider.object.AddComponent<TYColliderPause>();
    TYSharing::Instance().onBeforeSave.Add(*pause, &TYColliderPause::EndPause);
  }
  collider.SetEnabled(false);
  pause->paused = collider;
  // Drops the earlier end: switched off for 0.5 seconds at 0 and again at 0.3, it comes back at
  // 0.8 and not at 0.5.
  pause->CancelCalls();
  pause->CallLater("EndPause", seconds);
}

void TYColliderPause::EndPause() {
  auto collider = std::exchange(paused, nullptr);
  // If SwitchOff was called during the pause, the lock still holds the collider, and it stays off.
  if (collider && !FindHolder(*collider, &TYColliderLock::locked, collider.Get())) collider->SetEnabled(true);
}

}
