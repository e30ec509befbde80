/*
 * Plays random sounds at random intervals, and sounds for what happens to a spawner. The
 * background loop runs as a single routine that can be stopped; the spawner's sounds are driven by
 * its four events.
 */
#include "locations/park/sounds.h"

#include "core/pick.h"
#include "core/pool/spawner.h"
#include "core/sound/sound_manager.h"

namespace Tillory::Custom {

// ---- TYCFrosk1BackgroundSound

void TYCFrosk1BackgroundSound::OnStarted() {
  if (playOnStart && playRandom) StartLoopRandomSound();
}

void TYCFrosk1BackgroundSound::StartLoopRandomSound() {
  if (!object.IsActive() || !Needs(sounds, "sounds")) return;
  // A second start replaces the running loop, so two never sound together.
  StopLoopRandomSound();
  loopRandomSound = StartRoutine(Loop());
}

Routine TYCFrosk1BackgroundSound::Loop() {
  while (true) {
    // The pause comes first and is drawn anew each round: by default the first sound is heard
    // after 10 to 20 seconds.
    co_await Seconds(Random::Range(interval.x, interval.y));
    PlaySound(Pick(sounds), {.volume = 1, .is3D = true, .target = transform, .distance = distance});
  }
}

// ---- TYEFrosk1SpawnerSounds

void TYEFrosk1SpawnerSounds::OnStarted() {
  if (!spawner) spawner = GetComponent<TYSpawnerBase>();
  if (!spawner) return;
  spawner->OnDraggableAdded.Add(*this, &TYEFrosk1SpawnerSounds::HandleAdded);
  spawner->OnDraggableSpawned.Add(*this, &TYEFrosk1SpawnerSounds::HandleSpawned);
  spawner->OnHaveItemsAgain.Add(*this, &TYEFrosk1SpawnerSounds::HandleItemsAgain);
  spawner->OnRanOutOfItems.Add(*this, &TYEFrosk1SpawnerSounds::HandleEmpty);
}

// The last one is only heard as the end.
void TYEFrosk1SpawnerSounds::HandleSpawned() {
  if (spawner->AvailItemsCount() > 0) Play(spawnSound);
}

void TYEFrosk1SpawnerSounds::Play(const Ref<AudioClip>& clip) {
  auto manager = TYSoundManager::Instance();
  if (!clip || !manager) return;
  // The spawner is set here, as Play is only reached through its events.
  auto controller = manager->Play(clip, {.volume = volume, .is3D = is3D, .target = spawner->transform});
  if (!controller) return;
  controller->SetDistance(minDistance);
  controller->SetMaxDistance(maxDistance);
}

}
