/*
 * Shows or hides a referenced object, and does nothing if none was found.
 */
#pragma once
#include "core/pool/references.h"

namespace Tillory::Custom {

inline void ShowThing(const RSceneObject& thing, bool isShown) {
  if (thing.found) thing.found->SetActive(isShown);
}

}
