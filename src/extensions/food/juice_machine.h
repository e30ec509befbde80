#pragma once
#include "extensions/food/drink_machine.h"

namespace Tillory::Custom::Bakery {

// A tap pours one glass of juice. Without a glass it runs for a while.
class TYCBakeryJuiceMachine : public Extensions::DrinkMachine {
 public:
  Color liquidColor;
  Ref<SceneObject> leverOn, leverOff;

 protected:
  Color Drink() const override { return liquidColor; }
  float SecondsOfPouring(bool intoCup) const override { return intoCup ? 0 : 2; }
  void ShowPouring(bool pours) override;
};

}
