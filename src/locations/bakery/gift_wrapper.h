#pragma once
#include "core/interactive.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Custom::Bakery {

// The button of a wrapping table: what lies there goes into a gift box, which comes out of the spawner below it.
class TYCBakeryGiftWrapper : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> socket;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void HandleDraggableSpawned(Sender, TYDraggableObject& giftBox);

  Ref<TYClickSpawner> spawner;
  Ref<TYDraggableObject> draggable;  // that is being wrapped
};

}
