/*
 * Waters a flower bed by a wheel, and sows another kind of bed once. A tap flips watering and at
 * once starts or stops the water, its sound and the growing, while the wheel takes 1.3 seconds to
 * turn after it. LetWaterRun is also called at the start, so an open wheel goes on watering after
 * a restart. The sown bed waits for loading to end before it looks at isSown.
 */
#include "locations/preschool/watering_wheel.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/start/game_manager.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/pets/garden/seed_bag.h"
#include "extensions/pets/garden/seed_hole.h"

namespace Tillory::Custom {

// ---- The wheel

static constexpr float openAngle = 340;

void TYCPreschoolWaterSeeds::OnStarted() {
  // A wheel saved in mid-turn goes to the nearer end: 200 becomes 340, 120 becomes 0.
  watering = LocalRotation() > openAngle / 2;
  SetLocalRotation(watering ? openAngle : 0);
  LetWaterRun();
}

void TYCPreschoolWaterSeeds::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  // Taps are dropped until SpinWheel clears the flag, or two turns would pull at the same angle.
  if (std::exchange(isPlaying, true)) return;
  watering = !watering;
  ac.Play();
  LetWaterRun();
  StartRoutine(SpinWheel());
}

Routine TYCPreschoolWaterSeeds::SpinWheel() {
  float from = watering ? 0 : openAngle, to = watering ? openAngle : 0;
  co_await Over(
      1.3f, [=, this](float share) { SetLocalRotation(Lerp(from, to, share)); }, Ease::easeInOutQuad);
  isPlaying = false;
}

void TYCPreschoolWaterSeeds::LetWaterRun() {
  // Comes first, so that two growing routines never run side by side.
  StopRoutine(growRoutine);
  if (!Needs(seedAreaR, "seedAreaR")) return;
  SceneObject& bed = *seedAreaR.Target();
  for (Transform* part : bed.transform.Children())
    PlayOrStop(part->GetComponent<Extensions::TYEInstantiateParticleSystem>(), watering);
  if (auto rush = bed.GetComponent<TYCMallSoundManager>()) watering ? void(rush->Play(0)) : rush->Stop(0);
  if (watering) growRoutine = StartRoutine(GrowRoutine());
}

Routine TYCPreschoolWaterSeeds::GrowRoutine() {
  // Has no end of its own: LetWaterRun stops it, or the bed is gone. The holes are looked up in
  // each frame, so later ones grow too.
  while (auto bed = seedAreaR.Target()) {
    for (auto& hole : bed->GetComponentsBelow<Extensions::TYESeedHole>()) hole->Grow();
    co_await NextFrame();
  }
}

// ---- The sown bed

Routine TYCPreschoolSownBed::OnStarted() {
  constexpr float patience = 1800;
  auto holes = GetComponentsBelow<Extensions::TYESeedHole>();
  for (auto& hole : holes) {
    hole->dyingTime = patience;
    // A living plant may already be due to wither after the shorter time, which the new dyingTime
    // alone wouldn't change.
    if (hole->hasPlant && !hole->isDead) Extensions::PutOffWithering(*hole, "KillPlant", patience);
  }
  auto& game = *TYGameManager::Instance();
  while (!game.GameStarted() || game.IsLoading()) co_await NextFrame();  // a saved bed may take the place of this one
  if (std::exchange(isSown, true)) co_return;
  // Bags and holes are paired by index: three bags sow the first three of five holes, and an empty
  // entry leaves its hole bare.
  for (size_t i = 0; i < std::min(holes.size(), bags.size()); ++i) {
    if (!bags[i]) continue;
    bags[i]->SowAtOnce(*holes[i]);
    if (holes[i]->plant) holes[i]->plant->transform.SetLocalScale({1, 1, 1});  // it has come up already
  }
}

}
