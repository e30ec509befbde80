#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"

namespace Tillory {
class BoxCollider;
}

// Boards behind doors of several pictures: they take and give things only while these are open.
namespace Tillory::Custom::Bakery {

// On the doors themselves.
class TYCBakeryShelves : public TYInteractive {
 public:
  std::vector<Ref<TYSocket>> socketList;
  bool isOpen = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Follow();
};

// Beside the doors, for the colliders of their boards.
class TYCBakeryDisableSocketObjectAnim : public TYBehaviour {
 public:
  RSceneObject door;
  std::vector<Ref<BoxCollider>> socketsBxcl;

 private:
  void OnStarted();
  void Door_onStartAnimReached() { Open(false); }
  void Door_onEndAnimReached() { Open(true); }
  void Open(bool isOpen);
};

}
