/*
 * Lets each valve of a hydrant be turned on its own, with its spray and puddle, while all of them
 * share one sound. A tap flips isOn at once, and the routine that follows turns the valve and then
 * calls Spray. The lists parts and motions run side by side, so an index from one must fit the
 * other.
 */
#include "locations/fire_station/hydrant.h"

#include "core/motions.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::FireStation {

// Valves that were left open go on.
void TYCFireStationHydrant::OnStarted() {
  motions.resize(parts.size());
  for (size_t i = 0; i < parts.size(); ++i) {
    auto& part = parts[i];
    // Numbered anew at each start, because HandleClick uses id as the index into motions.
    part.id = static_cast<int32_t>(i);
    if (!Needs(part.click, "click")) continue;
    part.click->OnPointerUp.Add(*this, &TYCFireStationHydrant::HandleClick);
    part.click->SetLocalRotation(part.isOn ? part.rotate : 0);
    Spray(i);
  }
  UpdateSound();
}

void TYCFireStationHydrant::HandleClick(TYClickableObject& valve, Vector2) {
  auto part = std::ranges::find(parts, Ref(valve), &FireHydrantPart::click);
  if (part == parts.end()) return;
  part->isOn = !part->isOn;
  UpdateSound();
  auto& turning = motions[static_cast<size_t>(part->id)].turning;
  // A quick second tap replaces the turn that is still running.
  StopRoutine(turning);
  turning = StartRoutine(YMove(static_cast<size_t>(part->id)));
}

Routine TYCFireStationHydrant::YMove(size_t index) {
  auto& part = parts[index];
  // Closing stops the spray before the valve turns, while opening sprays only after the turn.
  if (!part.isOn && part.particle) part.particle->Stop();
  co_await TurnTo(part.click, part.isOn ? part.rotate : 0, 0.2f);
  Spray(index);
}

void TYCFireStationHydrant::Spray(size_t index) {
  auto& part = parts[index];
  if (part.isOn && part.particle) part.particle->Play();
  auto& fading = motions[index].fading;
  // Ends the opposite fade, which would otherwise work on the same puddle.
  StopRoutine(fading);
  if (part.puddle) fading = StartRoutine(FadeTo(part.puddle, part.isOn ? 1 : 0, 1.43f));
}

void TYCFireStationHydrant::UpdateSound() {
  if (std::ranges::any_of(parts, &FireHydrantPart::isOn))
    aud.KeepPlaying();
  else
    aud.Stop();
}

}
