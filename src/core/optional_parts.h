#pragma once
#include "engine/objects/scene_object.h"

// For parts that a prop may lack: a lamp's light, a button's other look, steam. Without one they do nothing.
namespace Tillory::Core {

inline void ShowThing(const Ref<SceneObject>& thing, bool isShown) {
  if (thing) thing->SetActive(isShown);
}

// An effect, or a sound.
template <class Effect>
void PlayOrStop(const Ref<Effect>& effect, bool plays) {
  if (effect) plays ? effect->Play() : effect->Stop();
}

}
