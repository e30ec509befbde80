#pragma once
#include "core/touch/clickable.h"
#include "engine/animation/animator.h"

namespace Tillory::Core {

// Shows the title of a menu room, one part after the other, and only then the play button.
class RoomMainMenu : public TYBehaviour {
 public:
  std::vector<Ref<Animator>> titleAnimations;  // the first three are played
  Ref<TYClickableObject> btnPlay;

 private:
  Routine OnStarted();
};

}
