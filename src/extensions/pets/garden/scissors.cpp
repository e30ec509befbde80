/*
 * While the scissors are held, each report of the hold looks for a plant below them, snaps them to
 * it and starts one round of snips, which ends in Trim. With no such plant below, the round is
 * broken off and the blade put back.
 */
#include "extensions/pets/garden/scissors.h"

#include "core/motions.h"
#include "engine/physics/queries.h"
#include "extensions/pets/garden/planting.h"

namespace Tillory::Extensions {

static bool WaitsForScissors(const Ref<ITrimmable>& plant) { return plant && plant->WaitsForScissors(); }

void TYEScissors::OnPointerHold(Sender, Vector2) {
  // Straight down, at most 1 unit. The first hit whose plant still waits for scissors wins.
  for (auto& hit : Physics::RaycastAll(WorldPosition(), {0, -1}, 1, Layers::Mask("Default"))) {
    auto plant = hit.collider->GetComponentAbove<ITrimmable>();
    if (!WaitsForScissors(plant)) continue;
    SetWorldPosition(hit.collider->transform.Position() + socket.offset);
    isOver = true;
    if (!std::exchange(alreadyCalled, true)) StartRoutine(YMove(plant));
    return;
  }
  StopAllRoutines();
  EndVisit();
}

Routine TYEScissors::YMove(Ref<ITrimmable> plant) {
  // It jumps the first third of the way.
  auto turn = [this](float from, float to) {
    // From 0 to 15 the blade starts at 5 degrees, and from 15 to 0 at 10.
    return Over(scissorSprite, 0.2f, [blade = scissorSprite, from, to](float share) {
      blade->transform.SetLocalEulerAngles({0, 0, Lerp(from, to, (1 + 2 * share) / 3)});
    });
  };
  co_await Seconds(1.2f);
  for (int snip = 0; snip < 3; ++snip) {
    co_await turn(0, 15);
    scissorSoundAc.Play();
    co_await turn(15, 0);
  }
  // Some 2.4 seconds have passed, 1.2 of waiting and three snips of 0.4, so the plant may be gone
  // or trimmed by now.
  if (WaitsForScissors(plant)) plant->Trim();
}

void TYEScissors::EndVisit() {
  isOver = alreadyCalled = false;
  scissorSprite->transform.SetLocalRotation({});
}

}
