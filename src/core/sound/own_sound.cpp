/*
 * Plays sounds in two ways: PlaySound hands a clip to the sound manager and lets go of it, while
 * an OwnSound drives a controller that belongs to it alone. That controller is made on the first
 * call that needs it, outside the manager's pools, so no other request for the clip is given it.
 * Volume, pitch and loop are kept here too and can thus be set before it exists: Controller()
 * applies them when it makes one, and the setters pass later changes on.
 */
#include "core/sound/own_sound.h"

#include "core/sound/sound_manager.h"
#include "core/start/game_manager.h"

namespace Tillory::Core {

static bool HasSounds() { return TYSoundManager::Instance() && TYGameManager::Instance(); }

void PlaySound(const Ref<AudioClip>& clip, const PlaySettings& settings) {
  if (clip && HasSounds()) TYSoundManager::Instance()->Play(clip, settings);
}

void PlaySound(const Ref<AudioClip>& clip, float volume) { PlaySound(clip, {.volume = volume}); }

// The controller is still there when the component was destroyed without its object.
OwnSound::~OwnSound() {
  if (controller) Destroy(&controller->object);
}

Ref<TYAudioController> OwnSound::Controller() {
  if (!*clip || !owner.Exists()) return nullptr;
  if (!controller) {
    if (!HasSounds()) return nullptr;
    controller = TYSoundManager::Instance()->CreateController(*clip);
    controller->SetParent(owner.transform);
    controller->SetIs3D(kind.is3D);
    const float distance = kind.fillsRoom ? 20 : 1, maxDistance = kind.fillsRoom ? 40 : 25;
    if (kind.is3D) TYSoundManager::Instance()->PutAt(*controller, owner.transform, distance, maxDistance);
    controller->SetLoop(kind.loop);
    controller->SetVolume(volume);
    controller->SetPitch(pitch);
  }
  // The clip is read through a pointer to the prop's setting, which may have changed since the
  // last call, so it is compared each time.
  if (controller->Source()->Clip() != *clip) controller->Source()->SetClip(*clip);
  return controller;
}

void OwnSound::Play(float delay) {
  // Comes before the clip is checked, so the old sound ends even if the clip is now empty.
  Stop();
  if (Controller()) controller->Play(delay);
}

void OwnSound::Play(const Ref<AudioClip>& other) {
  SetClip(other);
  Play();
}

void OwnSound::KeepPlaying() {
  if (Controller() && !controller->IsPlaying() && !controller->IsWaiting()) controller->Play();
}

void OwnSound::Stop() {
  if (controller) controller->Stop();
}

void OwnSound::FadeIn(float seconds) {
  if (Controller()) controller->FadeIn(seconds);
}

// Stop also cancels a play that still waits for its delay and so does not count as playing.
void OwnSound::FadeOut(float seconds) { IsPlaying() ? controller->FadeOut(seconds) : Stop(); }

bool OwnSound::IsPlaying() const { return controller && controller->IsPlaying(); }

void OwnSound::SetClip(const Ref<AudioClip>& other) {
  given = other;
  clip = &given;
}

float OwnSound::Length() const { return *clip ? (*clip)->Length() : 0; }
float OwnSound::Volume() const { return controller ? controller->Volume() : volume; }

void OwnSound::SetVolume(float value) {
  volume = Clamp01(value);
  if (controller) controller->SetVolume(volume);
}

void OwnSound::SetPitch(float value) {
  pitch = value;
  if (controller) controller->SetPitch(pitch);
}

void OwnSound::SetLoop(bool value) {
  kind.loop = value;
  if (controller) controller->SetLoop(value);
}

}
