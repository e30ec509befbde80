#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "extensions/pets/garden/yard_tools.h"

namespace Tillory::Custom::Grandparents {

// Leaves that a blower blows away, stage by stage. Left alone, the pile grows back.
class TYCGrandparentsLeafPile : public TYBehaviour, public Extensions::ILeafPile {
 public:
  [[needed]] std::vector<Ref<Sprite>> leaves;  // the smallest pile comes first
  int32_t currentState = 0;
  float regenerationRate = 0, blowingRate = 0;  // seconds for a stage
  Ref<SpriteRenderer> spriteRenderer;           // or else its own
  [[property(IsBeingBlown, IsBeingBlown, SetIsBeingBlown)]] bool IsBeingBlown() const { return isBeingBlown; }

  Event<> OnBoolChanged;  // also when it is set to what it was

  void SetIsBeingBlown(bool value) override;

 private:
  void OnStarted();
  void BlowLeaves();
  Routine IncreaseLeaves();
  Routine DecreaseLeaves();
  void Show(int32_t stage);
  int32_t Full() const { return static_cast<int32_t>(leaves.size()) - 1; }
  void OnBeforeSave() { isBeingBlown = false; }  // the blower isn't held any more when the game goes on

  bool isBeingBlown = false;
};

}
