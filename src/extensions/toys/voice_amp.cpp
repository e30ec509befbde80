/*
 * Plays a voice clip and a particle effect when a character's socket takes the toy, and ends both
 * when it leaves. The list of clips depends on the character's gender, but one counter serves both
 * lists, so a change of speaker doesn't begin again at the first clip.
 */
#include "extensions/toys/voice_amp.h"

#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

void TYEVoiceAmp::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  auto speaker = socket.GetComponentAbove<TYECharacterController>();
  if (!speaker || !socket.IsPlayingSoundThisReceive()) return;  // after a restart it is quiet
  if (instPart) instPart->Play();
  PlayMySound(speaker->gender == CharacterGender::Male ? maleVoices : femaleVoices);
}

void TYEVoiceAmp::PlayMySound(const std::vector<Ref<AudioClip>>& voices) {
  constexpr size_t count = 4;
  // The counter goes 0, 1, 2, 3, 0 whatever the length of the list. With three clips the fourth
  // turn is silent, and the fifth plays the first clip again.
  size_t next = std::exchange(soundCount, (soundCount + 1) % count);
  if (next < voices.size()) {
    voice.SetClip(voices[next]);
    voice.SetLoop(loopSound);
    if (auto controller = voice.Controller()) controller->SetIs3D(is3D);
    voice.Play();
  }
  // This is set on a silent turn, too.
  voiceIsPlaying = true;
}

void TYEVoiceAmp::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) {
  voice.Stop();
  if (instPart) instPart->Stop();
  voiceIsPlaying = false;
}

void TYEVoiceAmp::OnBeforeSave() {
  voiceIsPlaying = false;
  if (auto sparkles = instPart ? instPart->ParticleSystem() : nullptr) {
    sparkles->Stop();
    sparkles->Clear();
  }
}

}
