#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/food/drink_machine.h"

namespace Tillory {
class Animator;
}
namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Custom::Cinema {

// A drinks dispenser. Its animator has the states "on" and "off".
class TYCCinemaWaterFiller : public Extensions::DrinkMachine {
 public:
  Ref<Animator> anim;
  Color32 liquidColor;

 protected:
  Color Drink() const override { return Color(liquidColor); }
  float SecondsOfPouring(bool) const override { return 1; }
  void ShowPouring(bool pours) override;
};

}

namespace Tillory::Extensions {

// Beside a spawner of straws: as many of them can be seen as it has left.
class TYCCinemaStrawHolder : public TYInteractive {
 public:
  std::vector<RComponent> strawSprites;
  int16_t strawToDisable = 5;  // the next one to go, or -1

 private:
  void OnStarted();
  void HandleDraggableSpawned() { ShowStraws(); }
  void HandleDraggableAdded() { CallLater("ShowStraws", 0); }  // it is on its way into the pool
  void ShowStraws();

  Ref<TYClickSpawner> strawSpawner;
};

}
