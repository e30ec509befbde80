/*
 * Runs the eruption as a chain: pouring starts the rising animation, the end of that starts the
 * burst and its sound, and a routine ends the sound and rewinds the rise about ten seconds later.
 * Whether a new pouring may begin is read from the burst itself, not from a flag. Saving cuts the
 * chain short and puts it back to its start.
 */
#include "locations/school/volcano.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

void TYCSchoolVolcano::OnStarted() {
  auto rising = objectAnim.GetTarget<TYEObjectAnimation>();
  if (!Needs(Socket(), "its socket") || !Needs(rising, "what rises in it")) return;
  Socket()->draggableIgnoreInterogations.Add(*this, &TYCSchoolVolcano::IgnoreInterogation);
  rising->onEndAnimReached.Add(*this, &TYCSchoolVolcano::AnimEndReached);
}

bool TYCSchoolVolcano::IgnoreInterogation(TYDraggableObject& toy, Vector2) {
  return toy.object.name.find(allowDraggableWithName) == std::string::npos;
}

bool TYCSchoolVolcano::CanPour() {
  bool isErupting = lavaBurst && lavaBurst->ParticleSystem() && lavaBurst->ParticleSystem()->IsPlaying();
  // BeginPouring uses this target without a check, so it relies on this answer having been true.
  return !isErupting && objectAnim.GetTarget<TYEObjectAnimation>();
}

void TYCSchoolVolcano::BeginPouring(TYDraggableObject&) {
  PlaySound(pouring, {.is3D = true, .target = transform});
  objectAnim.GetTarget<TYEObjectAnimation>()->PlayTheAnimation();
}

// ---- The eruption

void TYCSchoolVolcano::AnimEndReached() {
  // An end that comes while the burst still plays is dropped, so no second PlayBubbles runs beside
  // the first.
  if (!lavaBurst || !lavaBurst->ParticleSystem() || lavaBurst->ParticleSystem()->IsPlaying()) return;
  lavaBurst->Play();
  errupt.Play();
  StartRoutine(PlayBubbles());
}

Routine TYCSchoolVolcano::PlayBubbles() {
  co_await Seconds(9);
  if (lavaBubbles) lavaBubbles->Play();
  co_await Seconds(1);
  Rest();
}

void TYCSchoolVolcano::Rest() {
  errupt.Stop();
  if (auto rising = objectAnim.GetTarget<TYEObjectAnimation>()) rising->ResetAnimation();
}

void TYCSchoolVolcano::OnBeforeSave() {
  // Comes first, or a waiting PlayBubbles could start the bubbles again after they were stopped.
  StopAllRoutines();
  for (auto& effect : {lavaBurst, lavaBubbles}) {
    if (effect) effect->Stop();
  }
  if (auto rising = objectAnim.GetTarget<TYEObjectAnimation>()) rising->StopAnimation();
  Rest();
}

}
