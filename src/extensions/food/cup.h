#pragma once
#include "extensions/food/liquid_item.h"

namespace Tillory::Extensions {

// A cup or a glass: taps and bottles fill it, people drink it.
class TYECup : public TYEVessel {
 public:
  Ref<TYSocket> strawSocket;     // it is touched by its straw, too
  Color defaultColor = noColor;  // it has that again when it is empty; or else that with which it first begins

  using TYELiquidItem::Fill;
  bool Fill(float speed, Color incoming) override;  // each step that finds it full raises OnIsFull
  bool Pour(float speed) override;

 protected:
  float Top() const override { return maxScale; }
  std::string PourTag() const override { return Text("glasspour", InstanceId()); }
  void ShowRunningOut() override;

 private:
  void OnStarted();
  void Rinse();
  void FitToStraw();
};

}
