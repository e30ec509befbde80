/*
 * Turns a wheel with upright cakes, moves a spawner's first place to its second and makes spawned
 * toys grow. The wheel works on each frame while it is on; the other two subscribe at the start
 * and act when a spawner hands something out.
 */
#include "locations/bakery/cupcakes.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/rest.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"

namespace Tillory::Custom::Bakery {

void TYCBakeryCupcakeWheel::OnFrame() {
  constexpr float degreesASecond = 45;
  if (!isOn) return;
  float angle = wheel->transform.LocalEulerAngles().z - degreesASecond * Clock::FrameSeconds();
  wheel->transform.SetLocalAngle(angle);
  for (auto& support : supports) {
    // Cancels the wheel's own turn: with the wheel at 30 degrees a support gets -30.
    if (support) support->transform.SetLocalAngle(-angle);
  }
}

void TYCBakeryMuffinSpawnerFix::OnStarted() {
  if (Needs(Fill(spawner), "a spawner beside it"))
    spawner->OnDraggableSpawned.Add(*this, &TYCBakeryMuffinSpawnerFix::HandleDraggableSpawned);
}

void TYCBakeryMuffinSpawnerFix::HandleDraggableSpawned() {
  auto& places = spawner->spawnTargets;
  // Repeating this at later spawns changes nothing, as both places are the same by then.
  if (places.size() >= 2) places[0] = places[1];
}

void TYCScaleOnSpawn::OnStarted() {
  for (auto& spawner : GetComponents<TYSpawnerBase>())
    spawner->OnDraggableSpawned.Add(*this, &TYCScaleOnSpawn::Spawner_OnDraggableSpawned);
}

void TYCScaleOnSpawn::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& toy) {
  auto sprites = toy.GetComponentBelow<TYSprites>();
  if (!sprites) {
    return TYCDebugLogDisplayer::OwnPrinter("[TYCScaleOnSpawn] Draggable ", toy.object.name, " not setup properly!");
  }
  // Full size has to be set before RestsHere, and the growing starts from scaleFrom only after
  // that.
  sprites->SetScale(scaleTo);
  RestsHere(sprites->transform);  // no save has it small
  auto grow = [sprites, from = scaleFrom, to = scaleTo](float share) {
    if (sprites) sprites->SetScale(Lerp(from, to, share));
  };
  StartRoutine(Over(toy, time, grow, Ease::easeOutExpo));
}

}
