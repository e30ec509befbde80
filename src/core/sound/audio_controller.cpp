/*
 * Plays one audio source, at once or after a delay, and fades its volume. Play starts the sound
 * through Begin, and the fades are routines that change the volume frame by frame, of which one
 * runs at a time. Stop ends waiting plays and fades together and gives back the volume from before
 * a fade out. The setters do little or nothing without a source, and the getters then give 0 or
 * false.
 */
#include "core/sound/audio_controller.h"

#include "core/sound/sound_manager.h"

namespace Tillory::Core {

void TYAudioController::OnCreated() { object.SetDoNotSave(neverSaved); }

// Its routines end, too.
void TYAudioController::OnDisabled() {
  if (!object.IsActive()) Stop();
}

// Otherwise the sound manager's list would keep an entry for a controller that is gone.
void TYAudioController::OnDestroyed() { SetLockZToCamera(false); }

Ref<AudioSource> TYAudioController::Source() const {
  if (!source) {
    source = GetComponent<AudioSource>();
    // Sound must come only from Play, not from the object waking up.
    if (source) source->playOnAwake = false;
  }
  return source;
}

void TYAudioController::Play(float delay) {
  if (!Active()) SetActive(true);
  playID = ++cID;
  if (delay == 0) return Begin();
  // The object can still be inactive after being switched on, and then a delayed play is dropped.
  if (!object.IsActive()) return;
  // Finished waits are cleared here, so the list doesn't grow with each delayed play.
  std::erase_if(delayedPlays, [](auto& play) { return !play.IsRunning(); });
  delayedPlays.push_back(StartRoutine(PlayLater(delay)));
}

Routine TYAudioController::PlayLater(float delay) {
  co_await Seconds(delay);
  Begin();
}

void TYAudioController::Begin() {
  auto source = Source();
  if (source) source->Play();
  // The object lives as long as its clip, so one of 2 seconds goes after 2 seconds. Without a clip
  // there is no wait.
  if (DestroyWhenFinished) Destroy(&object, source && source->Clip() ? source->Clip()->Length() : 0);
}

void TYAudioController::Stop() {
  for (auto& play : std::exchange(delayedPlays, {})) StopRoutine(play);
  StopRoutine(fade);
  // Only a fade out has a volume to give back. Without this the next play would start as quiet as
  // the fade left it.
  if (std::exchange(isFadingOut, false)) SetVolume(volumeBeforeFade);
  if (IsPlaying()) source->Stop();
}

void TYAudioController::FadeIn(float duration) {
  StopRoutine(fade);
  // Forgets the volume from before a fade out, so a later Stop leaves the raised one alone.
  isFadingOut = false;
  if (!IsPlaying()) Play();
  if (object.IsActive()) fade = StartRoutine(RaiseVolume(duration));
}

Routine TYAudioController::RaiseVolume(float duration) {
  while (volume < 1) {
    // It rises from the present volume, and duration is the time for the whole way from 0 to 1.
    // From 0.5 with a duration of 2 it takes 1 second.
    SetVolume(duration > 0 ? volume + Clock::FrameSeconds() / duration : 1);
    co_await NextFrame();
  }
}

void TYAudioController::FadeOut(float duration) {
  StopRoutine(fade);
  if (!IsPlaying()) Play();
  if (!object.IsActive()) return;
  // Kept only by the first of several calls. If a fade from 0.8 has reached 0.3 when another
  // begins, Stop still goes back to 0.8.
  if (!std::exchange(isFadingOut, true)) volumeBeforeFade = volume;
  fade = StartRoutine(LowerVolume(duration));
}

Routine TYAudioController::LowerVolume(float duration) {
  while (volume > 0) {
    SetVolume(duration > 0 ? volume - Clock::FrameSeconds() / duration : 0);
    co_await NextFrame();
  }
  Stop();
}

Routine TYAudioController::FadeOutWithDelay(float delay, float duration) {
  if (!IsPlaying()) Play();
  co_await Seconds(delay);
  if (Exists() && IsPlaying()) FadeOut(duration);  // it may have been stopped meanwhile
}

bool TYAudioController::IsPlaying() const { return Source() && source->IsPlaying(); }

bool TYAudioController::IsWaiting() const {
  return std::ranges::any_of(delayedPlays, [](auto& play) { return play.IsRunning(); });
}

bool TYAudioController::CanBeUsed() const {
  // The answer sticks: once asked while looping or playing, it stays false after the sound has
  // ended.
  if (Loop() || IsPlaying()) _canBeUsed = false;
  return _canBeUsed;
}

void TYAudioController::SetVolume(float value) {
  // Remembered even without a source, so the fades can still count with it and come to an end.
  volume = Clamp01(value);
  if (Source()) source->volume = volume;
}

bool TYAudioController::Loop() const { return Source() && source->loop; }
void TYAudioController::SetLoop(bool value) {
  if (Source()) source->loop = _loop = value;
}

float TYAudioController::Pitch() const { return Source() ? source->pitch : 0; }
void TYAudioController::SetPitch(float value) {
  if (Source()) source->pitch = value;
}

bool TYAudioController::Is3D() const { return Source() && source->spatialBlend > 0; }
void TYAudioController::Set3D(float share) {
  if (Source()) source->spatialBlend = share;
}

static float InHearingRange(float distance, float otherwise) {
  // Both ends are excluded. A distance of 600 becomes 1 in SetDistance and 500 in SetMaxDistance.
  return distance > 0 && distance < 500 ? distance : otherwise;
}

float TYAudioController::Distance() const { return Source() ? source->minDistance : 0; }
void TYAudioController::SetDistance(float value) {
  if (Source()) source->minDistance = InHearingRange(value, 1);
}

float TYAudioController::MaxDistance() const { return Source() ? source->maxDistance : 0; }
void TYAudioController::SetMaxDistance(float value) {
  if (Source()) source->maxDistance = InHearingRange(value, 500);
}

float TYAudioController::Spread() const { return Source() ? source->spread : 0; }
void TYAudioController::SetSpread(float shareOfCircle) {
  // Takes a share but stores degrees, which Spread gives back: 0.25 becomes 90. A share above 1
  // becomes 0, not a full circle.
  if (Source()) source->spread = shareOfCircle > 0 && shareOfCircle <= 1 ? shareOfCircle * 360 : 0;
}

int TYAudioController::Rolloff() const {
  if (!Source() || source->rolloffMode == RolloffMode::Custom) return 0;
  return source->rolloffMode == RolloffMode::Linear ? 2 : 1;
}
void TYAudioController::SetRolloff(int mode) {
  if (!Source()) return;
  // Numbers other than 1 and 2 mean custom, which Rolloff reports as 0.
  source->rolloffMode = mode == 1 ? RolloffMode::Logarithmic : mode == 2 ? RolloffMode::Linear : RolloffMode::Custom;
}

void TYAudioController::SetParent(const Ref<Transform>& parent) {
  if (!parent) return;
  transform.SetParent(parent);
  transform.SetLocalPosition({});
}

bool TYAudioController::LockZToCamera() const {
  auto manager = TYSoundManager::Instance();
  return manager && std::ranges::any_of(manager->lockZToCamera, [&](auto& locked) { return locked == this; });
}
void TYAudioController::SetLockZToCamera(bool value) {
  auto manager = TYSoundManager::Instance();
  // Comparing with the present state keeps the controller from being listed twice.
  if (!manager || value == LockZToCamera()) return;
  if (value) {
    manager->lockZToCamera.push_back(*this);
  } else {
    std::erase(manager->lockZToCamera, this);
  }
}

}
