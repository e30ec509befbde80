#include "extensions/behaviours/sockets/disc_show.h"

#include "core/toys/draggable.h"
#include "engine/sound/audio_source.h"

namespace Tillory::Extensions {

void DiscShow::OnReceivedObject(TYSocket&, TYDraggableObject& disc) {
  auto source = disc.GetComponentBelow<AudioSource>(true);
  if (source && source->Clip()) music.Play(source->Clip());
  StartShow(disc);
}

void DiscShow::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  music.Stop();
  EndShow();
}

void DiscShow::SwitchEffects(const std::vector<Ref<TYEInstantiateParticleSystem>>& effects, bool areOn) {
  for (auto& effect : effects) {
    if (effect) areOn ? effect->Play() : effect->Stop();
  }
}

}
