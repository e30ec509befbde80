#pragma once
#include "engine/objects/scene_object.h"

namespace Tillory::Core {

// Of a part that a prop may lack: a lamp's light, a button's other look.
inline void ShowThing(const Ref<SceneObject>& thing, bool isShown) {
  if (thing) thing->SetActive(isShown);
}

}
