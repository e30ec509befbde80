/*
 * Turns down the audio sources below some objects and later restores them. Each source is
 * remembered with its earlier volume, and only remembered ones are restored.
 */
#include "locations/mall/sound_block.h"

namespace Tillory::Custom {

Routine TYCMallSoundBlock::OnStarted() {
  if (clickable) clickable->OnPointerDown.Add(*this, &TYCMallSoundBlock::Clickable_OnPointerDown);
  co_await EndOfStart();  // props make their sounds as they start
  SetSounds(isBlocked);
}

void TYCMallSoundBlock::SetSounds(bool value) {
  isBlocked = value;
  value ? BlockSounds() : UnBlockSounds();
}

void TYCMallSoundBlock::BlockSounds() {
  for (auto& checked : checkobjects) {
    if (!checked.IsAssigned()) continue;
    for (auto& audio : checked.Target()->GetComponentsBelow<AudioSource>()) {
      // Lowering a source twice would also remember the wrong volume: at a multiplier of 0.5, 0.8
      // becomes 0.4, which would then be stored as well.
      if (std::ranges::count(sounds, audio, &Sound::audio)) continue;
      sounds.push_back({audio, audio->volume});
      audio->volume *= soundMultiplier;
    }
  }
}

void TYCMallSoundBlock::UnBlockSounds() {
  for (auto& [audio, volume] : std::exchange(sounds, {})) {
    if (audio) audio->volume = volume;
  }
}

}
