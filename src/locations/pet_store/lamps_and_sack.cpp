/*
 * Runs a row of lamps through one of two endless routines, chosen by a flag that changes each time
 * the switch goes on, and plays a delayed sound for things a spawner hands out. Both patterns only
 * flip lamps, so they depend on Show putting them all out first.
 */
#include "locations/pet_store/lamps_and_sack.h"

#include "core/pool/click_spawner.h"
#include "core/sound/sound_manager.h"

namespace Tillory::Core {

// ---- The lamps

Extensions::LightRow TYCPetstoreLightOnOrToggle::Lamps() const {
  return lights ? lights->GetComponentsBelow<SpriteRenderer>() : Extensions::LightRow();
}

void TYCPetstoreLightOnOrToggle::Show() {
  // A routine left over from before would flip the same lamps against the new one.
  StopAllRoutines();
  Extensions::SwitchLights(Lamps(), false);
  if (isOn) StartRoutine(invokeBlink ? Blinkings() : Blinking());
}

void TYCPetstoreLightOnOrToggle::Switched() {
  if (isOn) invokeBlink = !invokeBlink;
  PlaySound(isOn ? onSound : offSound, {.is3D = true, .target = transform});
}

static void Toggle(const Ref<SpriteRenderer>& lamp) {
  if (lamp) lamp->SetEnabled(!lamp->IsEnabled());
}

Routine TYCPetstoreLightOnOrToggle::Blinking() {
  constexpr float stepSeconds = 0.1f;
  while (true) {
    // With three lamps, they light at 0.1, 0.2 and 0.3 seconds; after this extra wait, the first
    // goes out at 0.5.
    co_await Seconds(stepSeconds);
    for (auto& lamp : Lamps()) {
      Toggle(lamp);
      co_await Seconds(stepSeconds);
    }
  }
}

Routine TYCPetstoreLightOnOrToggle::Blinkings() {
  co_await Seconds(0.2f);
  while (true) {
    for (auto& lamp : Lamps()) Toggle(lamp);
    co_await Seconds(0.5f);
  }
}

// ---- The sack

void TYCPetstorePlayDropSound::OnStarted() {
  auto spawner = GetComponent<TYClickSpawner>();
  if (!Needs(spawner, "the spawner beside it")) return;
  spawner->OnDraggableSpawned.Add(*this, &TYCPetstorePlayDropSound::PlayDropSound);
}

Routine TYCPetstorePlayDropSound::PlayDropSound() {
  co_await Seconds(waitTime);
  if (auto sounds = TYSoundManager::Instance()) sounds->Play(dropSound, {.volume = 1});
}

}
