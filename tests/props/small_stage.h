#pragma once
#include "engine/engine.h"

namespace Tillory::Test {

// What a video unlocks for a day.
class SmallStage : public Behaviour {
 public:
  Ref<SceneObject> platform;

  void ResetPlatform() { platform->SetActive(false); }
  void ShowPlatform() { platform->SetActive(true); }
};

}
