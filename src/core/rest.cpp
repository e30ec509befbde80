/*
 * Notes an object's place below its parent and puts it back there for the length of a save or
 * before a new motion. RestsHere measures it; around a save, RestForSave notes the current place
 * in moving and GoOn returns to it. A lamp measured at 0 degrees that has swung to 20 is saved at
 * 0 and goes on from 20.
 */
#include "core/rest.h"

#include "engine/time/tween.h"
#include "save/sharing.h"

namespace Tillory::Core {

void RestsHere(Transform& transform) {
  auto rest = transform.GetComponent<TYRestingPlace>();
  // Subscribed only once. A further call just measures the place anew.
  if (!rest) {
    rest = transform.object.AddComponent<TYRestingPlace>();
    TYSharing::Instance().onBeforeSave.Add(*rest, &TYRestingPlace::RestForSave);
    TYSharing::Instance().onSaved.Add(*rest, &TYRestingPlace::GoOn);
  }
  rest->resting = rest->Current();
}

void PutAtRest(Transform& transform) {
  // What still trembles would tremble once more before the next motion begins, which would end there.
  for (auto kind : {TweenKind::Shake, TweenKind::Punch}) Tween::Stop(transform.object, {.kind = kind});
  auto rest = transform.GetComponent<TYRestingPlace>();
  if (rest && rest->resting) rest->Take(*rest->resting);
}

TYRestingPlace::Place TYRestingPlace::Current() const {
  return {transform.Parent(), transform.LocalPosition(), transform.LocalRotation(), transform.LocalScale()};
}

void TYRestingPlace::Take(const Place& place) {
  // The numbers are relative to the parent, and would mean another spot below a different one.
  if (transform.Parent() != place.parent) return;
  transform.SetLocalPosition(place.position);
  transform.SetLocalRotation(place.rotation);
  transform.SetLocalScale(place.scale);
}

void TYRestingPlace::RestForSave() {
  if (!resting) return;  // a copy of the object
  moving = Current();
  Take(*resting);
}

void TYRestingPlace::GoOn() {
  // Emptied as it is used, so an old place can't come back after a later save.
  if (moving) Take(*std::exchange(moving, {}));
}

}
