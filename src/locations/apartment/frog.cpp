/*
 * Runs one timed scene as a routine: the dragonfly waits, flies towards the frog, and is put back
 * on its reed. Starting and ending share SitOnReed, which makes the place right even after a save
 * in mid-flight.
 */
#include "locations/apartment/frog.h"

#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom::Apartment {

void TYCApartmentFrogEatingDragonfly::OnStarted() {
  // It may have been saved in flight.
  jumpingFrog->SetActive(true);
  SitOnReed();
  StartRoutine(WaitForFlying());
}

Routine TYCApartmentFrogEatingDragonfly::WaitForFlying() {
  auto flyObjAnim = GetComponent<Extensions::TYEObjectAnimation>();
  auto frogObjAnim = eatingFrog->GetComponent<Extensions::TYEObjectAnimation>();
  if (!Needs(flyObjAnim, "its frames") || !Needs(frogObjAnim, "the frog's frames")) co_return;
  flyObjAnim->StopAnimation();
  co_await Seconds(waitTime);

  aud.KeepPlaying();
  jumpingFrog->SetActive(false);
  flyObjAnim->PlayTheAnimation();
  // The flight is set to 2.5 seconds but is cut off after 1 + 0.5 = 1.5, when SitOnReed stops it.
  Tween::MoveTo(object, {.value = eatingFrog->transform.Position(), .time = 2.5f});
  co_await Seconds(1);

  frogObjAnim->PlayTheAnimation();
  jumpingFrog->SetActive(true);
  aud.Stop();
  co_await Seconds(0.5f);
  SitOnReed();
}

void TYCApartmentFrogEatingDragonfly::SitOnReed() {
  // A tween still running would pull it off the reed again.
  Tween::Stop(object);
  transform.SetPosition({79.558f, 1.9828f, 0});
}

}
