/*
 * Starts a sound or a change of scale for objects that appear, and stops the sound when they are
 * switched off.
 */
#include "locations/park/appearing.h"

#include "core/pick.h"
#include "core/sound/audio_controller.h"
#include "extensions/behaviours/motion/growing.h"

namespace Tillory::Custom {

void SoundWhileActive::Begin(const Ref<AudioClip>& clip, bool loop, bool is3D, const Ref<Transform>& parent) {
  // The voice is made at the first call and kept, so loop and is3D hold from then on, while the
  // clip is set anew each time.
  if (!voice) voice.emplace(*this, OwnSound::Kind{.loop = loop, .is3D = is3D});
  voice->SetClip(clip);
  if (auto controller = voice->Controller(); controller && is3D && parent) controller->SetParent(parent);
  voice->Play();
}

void SoundWhileActive::OnDisabled() {
  if (voice) voice->Stop();
}

void TYCFrosk1OnActivateSounds::OnEnabled() {
  if (Needs(sounds, "sounds")) Begin(Pick(sounds), loop, is3D, parent);
}

// The end is reported by name: the tween calls TriggerOnScaled, which passes it on to onScaled.
// Renaming that method would break the link without an error here.
void TYCFrosk1SpawnAnimation::PlayAnimationScale(const Vector3& from, const Vector3& to, float seconds, Ease ease) {
  Extensions::GrowAnew(
      object, from, {.value = to, .time = seconds, .easetype = ease, .name = "scale", .oncomplete = "TriggerOnScaled"});
}

}
