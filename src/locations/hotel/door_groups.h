#pragma once
#include "core/interactive.h"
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
class TYCCloseOtherDoor : public TYInteractive {
 public:
  [[needed]] Ref<TYClickableObject> otherDoor;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void SnapShut();

  Ref<Extensions::TYEClickObjectAnimation> anim1, anim2;  // its own, and that of the other door
};

}
