/*
 * Makes a copy of a heart that can't be touched at first, lifts it for a second, then lets it be
 * taken.
 */
#include "locations/beach/heart.h"

#include "core/motions.h"
#include "core/rewards/gifts.h"

namespace Tillory::Custom {

void TYCHeart::Give(const Ref<SceneObject>& heartPrefab, Vector2 place, float height) {
  if (!heartPrefab || !TYGiftsManager::IsAnyLeft()) return;
  auto heart = Copy(*heartPrefab).GetComponent<TYCHeart>();
  if (!heart) return;
  heart->SetActive(true);
  heart->SetWorldPosition(place);
  // The copy runs its own rise, so that EnableMe can cut it short.
  heart->StartRoutine(heart->Rise(height));
}

Routine TYCHeart::Rise(float height) {
  co_await MoveTo(*this, WorldPosition() + Vector2{0, height}, 1, Ease::easeOutElastic);
  EnableMe();
}

void TYCHeart::OnCreated() {
  FlyingHeart::OnCreated();
  object.SetDoNotSave(neverSaved);
  SetCollider(false);
}

void TYCHeart::EnableMe() {
  StopAllRoutines();
  transform.SetLocalScale({1, 1, 1});
  SetCollider(true);
}

// It goes whether it was counted or not.
void TYCHeart::Leave(bool) { Destroy(&object); }

}
