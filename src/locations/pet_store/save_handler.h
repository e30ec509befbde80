#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom::Petstore {

// Things that may be hidden when the game is left, such as a place behind a curtain. Each save shows them, so that all
// in them is saved like the rest, and hides them again at once; so does the next start.
class TYCPetstoreSaveHandler : public TYBehaviour {
 public:
  struct Checker {
    bool active = true;  // in view at the last save
    Ref<SceneObject> go;
  };

  std::vector<Checker> sceneObjects;

  void HandleBeforeSave();

 private:
  void OnStarted();
  Routine HideAtStart();
  void Hide();
};

}
