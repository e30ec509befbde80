#pragma once
#include "engine/engine.h"

namespace Tillory::Core {

// The drawer at the bottom of the screen, where things are put away. There is none yet, so nothing lies in it.
struct BottomMenu {
  static bool IsVisible() { return false; }
  static bool ContainsObjectSlowCheck(const SceneObject&) { return false; }
};

}
