/*
 * Starts a clip with the settings its machine shares and limits its reach; callers get null when
 * there is no clip or sound manager.
 */
#include "locations/mall/machine_sounds.h"

#include "core/sound/sound_manager.h"

namespace Tillory::Custom {

Ref<TYAudioController> MachineSounds::Play(const Ref<AudioClip>& clip, bool loop) const {
  if (!clip || !TYSoundManager::Instance()) return nullptr;
  auto playing =
      TYSoundManager::Instance()->Play(clip, {.volume = volume, .loop = loop, .is3D = is3D, .target = parent});
  if (playing) playing->SetMaxDistance(maxDistance);
  return playing;
}

}
