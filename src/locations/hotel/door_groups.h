#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEDoor;
}

namespace Tillory::Custom {

// When a child shuts the leading door, the others shut after it.
class TYCCloseDoors : public TYBehaviour {
 public:
  RComponent door;
  std::vector<RComponent> doors;

  void CloseDoors();

 private:
  void OnStarted();
  void HandleClosing();
};

}

namespace Tillory::Custom::Hotel {

// On one of two doors that are shown frame by frame: where it shuts, the other one does, too.
class TYCCloseOtherDoor : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> otherDoor;

 private:
  void OnStarted();
  void HandleClick();
  void SnapShut();

  Ref<Extensions::TYEClickObjectAnimation> anim1, anim2;  // its own, and that of the other door
};

}
