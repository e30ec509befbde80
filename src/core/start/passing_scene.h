#pragma once
#include "engine/content/scenes.h"
#include "engine/engine.h"

namespace Tillory::Core {

// A scene that only leads on: it is shown once, and stays on the screen while the next one is built.
class [[not_saved]] PassingScene : public Behaviour {
 public:
  int32_t SceneToLoad = 1;

 private:
  void OnStarted() { Scenes::Load(SceneToLoad); }
};

}
