/*
 * Sound and movement for a speaker, a set of drums and a few effects. The speaker brings
 * everything in line with its one flag in Show(). The drums start and stop with the comings and
 * goings at their seat, and each beat picks a sound, whose index also selects the drum and its
 * effect.
 */
#include "locations/bakery/drums_and_speaker.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/sockets/socket.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Bakery {

void TYCSpeakerScaleTweener::Play() {
  // Switch() reverses the state, so it is called only when the state differs; a second Play()
  // leaves the speaker on.
  if (!_isPlaying) Switch();
}

void TYCSpeakerScaleTweener::Stop() {
  if (_isPlaying) Switch();
}

void TYCSpeakerScaleTweener::Show() {
  // A thump may be stopped halfway, at a size above 1, which is why the scale is reset right
  // after.
  StopAllRoutines();
  SetScale({1, 1});
  _audio.SetVolume(volume);
  if (_isPlaying) StartRoutine(Thump());
  PlayOrStop(psInstance, _isPlaying);
}

Routine TYCSpeakerScaleTweener::Thump() {
  while (true) {
    co_await Over(0.2f, [this](float share) {
      // The sine goes from 0 up to 1 and back, so the size runs from 1 to 1.1 at half time and
      // returns to 1, where the next thump begins.
      float size = 1 + 0.1f * std::sin(share * pi);
      SetScale({size, size});
    });
  }
}

// ---- Drums

void TYCBakeryPlayDrums::OnStarted() {
  _charSocket->OnReceivedObject.Add(*this, &TYCBakeryPlayDrums::StartSequence);
  _charSocket->OnRemovedObject.Add(*this, &TYCBakeryPlayDrums::StopSequence);
}

void TYCBakeryPlayDrums::StartSequence() {
  if (Needs(soundIntervalChange > 0, "soundIntervalChange")) CallRepeatedly("PlaySoundAndPS", 0, soundIntervalChange);
}

void TYCBakeryPlayDrums::StopSequence() {
  StopParticleSystems();
  CancelCalls("PlaySoundAndPS");
}

void TYCBakeryPlayDrums::PlaySoundAndPS() {
  // Ends the effect of the beat before, so that only the drum now sounding shows one.
  StopParticleSystems();
  bool isParked = _charSocket->Toys().empty();  // until the child looks here again
  if (audios.empty() || isParked) return;
  auto drum = static_cast<size_t>(PickPlace(audios));
  PlaySound(audios[drum], {.volume = 1, .is3D = true, .target = transform});
  // The sound is already playing here; a drum without an object or effect at its index is merely
  // heard.
  if (drum >= std::min(drums.size(), psInstances.size()) || !drums[drum] || !psInstances[drum]) return;
  psInstances[drum]->transform.SetPosition({Vector2(drums[drum]->transform.Position()) + Vector2{0, 0.5f}, 0});
  psInstances[drum]->Play();
}

void TYCBakeryPlayDrums::StopParticleSystems() {
  for (auto& effect : psInstances) {
    if (effect) effect->Stop();
  }
}

// ---- Effects

void TYCBakeryPlayPSOnMouseDown::Show() {
  auto ps = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  if (Needs(ps, "an effect")) PlayOrStop(ps, isOn);
}

void TYCBakeryPlayParticleSystemOnReceive::OnReceivedObject(TYSocket&, TYDraggableObject&) {
  partInst->Play();
  CancelCalls("StopPS");  // of what came before
  if (stopDelay != -1) CallLater("StopPS", stopDelay);
}

void TYCBakeryPlayParticleSystemOnReceive::StopPS() { partInst->Stop(); }

// ---- Scale

void TYCClickScaleMultiplier::OnPointerDown(Sender, Vector2) {
  // A tap during the delay is dropped, not saved up: two quick taps with -1 would otherwise cancel
  // each other out.
  if (isScaling.IsOn()) return;
  scaleTransform->SetLocalScale(scaleTransform->LocalScale() * multiplyBy);
  isScaling.For(delay);
}

}
