#include "extensions/behaviours/taps/tap_answers.h"

#include "core/pick.h"
#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

void TYCHomeOnClickAudios::OnStarted() {
  for (auto& clip : audios) {
    OwnSound& station = sounds.emplace_back(*this, OwnSound::Kind{.loop = loop});
    station.SetVolume(0);
    station.Play(clip);
    if (auto controller = station.Controller()) {
      controller->SetDistance(minDistance);
      controller->SetMaxDistance(maxDistance);
      controller->Source()->rolloffMode = volumeRoloff;
    }
  }
  if (auto button = GetComponent<TYClickableObject>()) {
    button->OnPointerDown.Add(*this, &TYCHomeOnClickAudios::HandlePointerDown);
  }
  if (playOnStart) HandlePointerDown();
}

void TYCHomeOnClickAudios::HandlePointerDown() {
  if (currentSound < 0 || currentSound >= std::ssize(sounds)) currentSound = 0;
  auto current = [&]() -> OwnSound& { return *std::next(sounds.begin(), currentSound); };
  if (std::exchange(isTunedIn, true)) {
    current().SetVolume(0);
    currentSound = (currentSound + 1) % static_cast<int32_t>(sounds.size());
  }
  current().SetVolume(volume);
  current().Clip() ? PlayParticleSystem() : StopParticleSystem();
}

void TYCHomeOnClickAudios::PlayParticleSystem() {
  if (ps) ps->Play();
}

void TYCHomeOnClickAudios::StopParticleSystem() {
  if (ps) ps->Stop();
}

void TYCHomeOnClickAudio::OnStarted() {
  auto button = GetComponent<TYClickableObject>();
  if (Needs(button, "the button beside it")) button->OnPointerDown.Add(*this, &TYCHomeOnClickAudio::HandlePointerDown);
}

void TYCHomeOnClickAudio::HandlePointerDown() {
  PlaySound(sound, {.volume = 1, .is3D = true, .target = transform});
  if (auto box = GetComponent<BoxCollider>()) SwitchOffFor(*box, sound->Length());
}

void TYCHomeClickSound::OnPointerDown(Sender, Vector2) {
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
    if (toy) toy->DestroyMe();
  }
}

}
