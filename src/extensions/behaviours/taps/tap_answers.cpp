/*
 * Answers taps with sounds, effects or the emptying of a socket. Radio starts a silent OwnSound
 * for each station, and TuneOn then only moves the volume from one to the next, so a station is
 * joined wherever it has got to. The other props each act within their own OnPointerDown and share
 * nothing with one another.
 */
#include "extensions/behaviours/taps/tap_answers.h"

#include "core/pick.h"
#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

void Radio::OnStarted() {
  auto own = Own();
  for (auto& clip : own.stations) {
    OwnSound& station = sounds.emplace_back(*this, OwnSound::Kind{.loop = own.loop});
    station.SetVolume(0);
    station.Play(clip);
    if (auto controller = station.Controller()) {
      controller->SetDistance(own.minDistance);
      controller->SetMaxDistance(own.maxDistance);
      controller->Source()->rolloffMode = own.rolloff;
    }
  }
  if (own.playOnStart) TuneOn();
}

void Radio::TuneOn() {
  // current is a reference in Settings, so the changes below land in the derived class's own
  // field.
  auto own = Own();
  if (own.current < 0 || own.current >= std::ssize(sounds)) own.current = 0;
  auto station = [&]() -> OwnSound& { return *std::next(sounds.begin(), own.current); };
  // The first call only makes the current station heard; later ones mute it and move on, with
  // three stations from 2 to 0.
  if (std::exchange(isTunedIn, true)) {
    station().SetVolume(0);
    own.current = (own.current + 1) % static_cast<int32_t>(sounds.size());
  }
  station().SetVolume(own.volume);
  station().Clip() ? PlayParticleSystem() : StopParticleSystem();
}

void Radio::PlayParticleSystem() {
  if (auto own = Own(); own.notes) own.notes->Play();
}

void Radio::StopParticleSystem() {
  if (auto own = Own(); own.notes) own.notes->Stop();
}

}

namespace Tillory::Custom {

void TYCHomeOnClickAudio::OnPointerDown(Sender, Vector2) {
  PlaySound(sound, {.volume = 1, .is3D = true, .target = transform});
  if (auto box = GetComponent<BoxCollider>()) SwitchOffFor(*box, sound->Length());
}

void TYCHomeClickSound::OnPointerDown(Sender, Vector2) {
  // In sequence, three sounds play as 0, 1, 2, 0.
  size_t next = sequence == Style::random ? static_cast<size_t>(PickPlace(sounds)) : clickCount++ % sounds.size();
  PlaySound(sounds[next], 1);
}

void TYCHomeClickableParticleSystem::OnStarted() {
  if (Clickable() && !psInstantiater) psInstantiater = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
}

void TYCHomeClickableParticleSystem::OnPointerDown(Sender, Vector2) {
  if (!Clickable() || !Clickable()->pointerDownSound || !psInstantiater || cooldown.IsOn()) return;
  cooldown.For(Clickable()->pointerDownSound->Length());
  psInstantiater->Play();
}

void TYCHomeClickTrash::OnPointerDown(Sender, Vector2) {
  if (!socket) return;
  for (auto& toy : socket->GetComponentsBelow<TYDraggableObject>(true)) {
    // The list was taken before the first toy went, so each entry is checked in its turn.
    if (toy) toy->DestroyMe();
  }
}

}
