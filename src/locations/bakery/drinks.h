#pragma once
#include "core/interactive.h"
#include "core/optional_parts.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/juice_machine.h"
#include "extensions/food/water_filler.h"

namespace Tillory::Custom {

// A tank whose juice sinks as it is poured. It fills up again when the cup that has nearly emptied it is taken away.
class TYCBakeryJuiceDispenserWithLevel : public Extensions::TYEWaterFiller {
 public:
  [[needed]] Ref<SpriteRenderer> juiceLevel;  // pivoted at its foot

 protected:
  void OnStarted() override;
  void HandleClickOnEmpty() override {}  // not a drop is lost
  void HandleStep() override;
  void EndPress() override {}

 private:
  void HandleCup() { StopRoutine(refilling); }
  void HandleCupTaken();
  Routine FillDispenser();
  float Level() const { return juiceLevel->transform.LocalScale().y; }
  void SetLevel(float level);

  RoutineHandle refilling;
};

}

namespace Tillory::Custom::Bakery {

// Two spouts with one cloud of steam, which rises while either of them fills a cup.
class TYCBakeryCoffeeMachineParticleSystem : public TYBehaviour {
 public:
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> psInst;
  [[needed]] Ref<TYCBakeryJuiceMachine> left, right;
  bool leftIsOn = false, rightIsOn = false;

 private:
  void OnStarted();
  void ClickLeft_OnPointerDown() { Show(leftIsOn = true, rightIsOn); }
  void ClickRight_OnPointerDown() { Show(leftIsOn, rightIsOn = true); }
  void Left_OnIsFull();
  void Right_OnIsFull() { Show(leftIsOn, rightIsOn = false); }
  void Show(bool isLeftOn, bool isRightOn) { PlayOrStop(psInst, isLeftOn || isRightOn); }
};

}
