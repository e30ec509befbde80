/*
 * Runs each spout as a small cycle: Turn flips its state and rotates the cap, Run starts water,
 * sound and puddle once an opening cap has finished turning, and YDry fades the puddle some time
 * after shutting. The routines are kept per part, so that a new tap can replace those still
 * running. The two classes below supply the parts and decide which of them a tap turns.
 */
#include "locations/pet_store/hydrants.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/reports/logging.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

// As it was left: what was open runs, and what is wet dries.
void Hydrant::OnStarted() {
  auto& parts = Parts();
  // Runs parallel to the parts: Turn and Run index it without a check, so the list must not grow
  // after this.
  motions.resize(parts.size());
  for (size_t i = 0; i < parts.size(); ++i) {
    auto& part = parts[i];
    if (part.cap) part.cap->SetLocalEulerAngles({0, 0, part.isOpened ? part.rotation : 0});
    if (part.isOpened) {
      Run(i);
    } else if (part.puddle && part.puddle->color.a > 0) {
      motions[i].puddle = StartRoutine(YDry(i));
    }
  }
}

void Hydrant::Turn(size_t index) {
  auto& part = Parts()[index];
  part.isOpened = !part.isOpened;
  if (!part.isOpened) {
    // One loop serves all spouts. When a tap shuts one and opens another, the order doesn't
    // matter, since the new one starts the loop only after its cap has turned.
    running.Stop();
    if (part.particleParent) part.particleParent->Stop();
    StopRoutine(motions[index].puddle);
    motions[index].puddle = StartRoutine(YDry(index));
  }
  StopRoutine(motions[index].cap);
  motions[index].cap = StartRoutine(YTurn(index));
}

Routine Hydrant::YTurn(size_t index) {
  auto& part = Parts()[index];
  co_await TurnTo(part.cap, part.isOpened ? part.rotation : 0, turningSeconds);
  if (part.isOpened) Run(index);
}

void Hydrant::Run(size_t index) {
  auto& part = Parts()[index];
  if (part.particleParent) part.particleParent->Play();
  running.Play();
  if (!part.puddle) return;
  // One that dries already is followed by a new one.
  if (!std::exchange(part.puddleIsOn, true)) part.puddle->color.a = 0;
  StopRoutine(motions[index].puddle);
  motions[index].puddle = StartRoutine(FadeTo(part.puddle, 1, 2));
}

Routine Hydrant::YDry(size_t index) {
  auto& part = Parts()[index];
  co_await Seconds(wetSeconds);
  if (part.isOpened) co_return;
  // From here on, an opening spout restarts its puddle from nothing; before this, it goes on from
  // the puddle that is there.
  part.puddleIsOn = false;
  co_await FadeTo(part.puddle, 0, 2);
}

}

namespace Tillory::Core {

// ---- One spout

void TYCPetstoreHydrant::OnStarted() {
  // Filled before the base starts, because that sizes its routines by this list.
  only = {{.cap = transform, .particleParent = particle, .puddle = puddle, .rotation = angleToRotate}};
  if (puddle) puddle->color.a = 0;
  Hydrant::OnStarted();
}

void TYCPetstoreHydrant::OnPointerDown(Sender, Vector2) {
  if (block.IsOn()) return;
  block.For(0.5f);
  PlaySound(hydrantOpens, {.is3D = true, .target = transform});
  Turn(0);
  auto water = particle ? particle->ParticleSystem() : nullptr;
  // Turn has flipped the state already, so this is the tap that shuts it: drops still in the air
  // vanish at once.
  if (water && !only[0].isOpened) water->Clear();
}

}

namespace Tillory::Custom::Petstore {

// ---- Several

void TYCPetstoreHydrantPuddles::OnPointerDown(Sender, Vector2) {
  if (block.IsOn()) return;
  block.For(cooldown);
  if (parts.empty()) return;
  int drawn = PickPlace(parts);
  TYCDebugLogDisplayer::OwnPrinter(std::exchange(lastRand, drawn), " | ", drawn);
  PlaySound(hydrantOpens, {.is3D = true, .target = transform});
  for (size_t i = 0; i < parts.size(); ++i) {
    // With spout 1 open, drawing 1 only shuts it, while drawing 2 shuts 1 and opens 2. With none
    // open, the drawn one opens.
    if (parts[i].isOpened || i == static_cast<size_t>(drawn)) Turn(i);
  }
}

}
