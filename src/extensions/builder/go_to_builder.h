#pragma once
#include <memory>

#include "engine/interface/control.h"

namespace Tillory {
class SceneLoad;
}

namespace Tillory::Extensions {

// Beside a button: saves the game and leaves for the character builder.
class [[not_saved]] TYGoToCharacterBuilder : public Behaviour {
 public:
  void Clicked();

 private:
  void OnCreated();

  Ref<Button> button;
  std::shared_ptr<SceneLoad> loading;
};

}
