#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/cup.h"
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

// A tap pours one glass of juice. Without a glass it runs for a while. It pours so many glasses, and is full again
// later.
class TYCBakeryJuiceMachine : public TYInteractive {
 public:
  Delegate OnIsFull;   // also when it stops for another reason while a glass is there, and when that is taken away
  Delegate OnFilling;  // a glass
  Color liquidColor;
  Ref<SceneObject> liquidLevel;  // pivoted at its foot
  Ref<AudioClip> sound, soundWithNoGlass;
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> partInst;
  int32_t refills = 10;
  float refillInterval = 30;
  bool isOn = false;
  bool refillWhenEmpty = true;
  Ref<SceneObject> leverOn, leverOff;
  [[needed]] Ref<TYSocket> _socket;
  [[property(CurrentLevel, CurrentLevel, SetCurrentLevel)]] int32_t CurrentLevel() const { return _currentLevel; }
  void SetCurrentLevel(int32_t value);

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void TurnOn();
  void TurnOff();
  void Run(const Ref<AudioClip>& clip);
  void Stop();
  void StopPouring();
  void RefillLater();
  void Refill() { SetCurrentLevel(refills); }
  void FillGlass(Extensions::TYECup& glass);
  Ref<Extensions::TYECup> Glass() const;
  void Socket_OnReceivedObject(Sender, TYDraggableObject& toy);
  void Socket_OnRemovedObject(Sender, TYDraggableObject& toy);
  void Controller_OnIsFull();
  bool IgnoreInteractionWithDraggable(TYDraggableObject& toy, Vector2 position);

  OwnSound _audio{*this};
  int32_t _currentLevel = 0;
};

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
  void Show(bool isLeftOn, bool isRightOn) { isLeftOn || isRightOn ? psInst->Play() : psInst->Stop(); }
};

}
