#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "locations/garage/spot.h"

namespace Tillory {
class Animator;
}
namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

class CarWashStation;
class TYCGarageCarWasherDryer;
class TYCGarageCarWasherScrub;
class TYCGarageCarWasherWater;
class TYCGarageWaterTankCtrl;

// The car wash. While it is idle a knob chooses the first step for the car that stands there. Each step has a station,
// which comes to the car and waits for the start button; after it comes the next step, and at last the dryer. After a
// restart it is idle.
class TYCGarageCarWasher : public TYBehaviour, public ICarSpot {
 public:
  enum class Modules { Wash, Soap, Scrub, Rinse, Dryer, none };

  Modules currentModule = Modules::Wash;
  [[needed]] Ref<TYClickableObject> wash, soap, scrub, rinse, dryer;
  [[needed]] Ref<TYClickableObject> start;
  Ref<Extensions::TYEInstantiateParticleSystem> wet, spark, bubble;  // of the car that stands there
  [[needed]] Ref<TYCGarageWaterTankCtrl> waterCtrl;
  RComponent soapModu;                        // the soap's station
  Ref<TYCGarageCarWasherWater> washerScript;  // washes and rinses
  Ref<TYCGarageCarWasherScrub> scrubScript;
  Ref<TYCGarageCarWasherDryer> dryerScript;
  Ref<SceneObject> washOn, soapOn, scrubOn, rinseOn, dryerOn;  // which step it is
  [[needed]] Ref<SceneObject> startButtonOff;                  // the lid over the start button; blinks without water
  Ref<SceneObject> dummyClick;                                 // shows while a station works
  Ref<Animator> place;                                         // where the car goes; says so when there is none

  bool TakeCar(TYCGarageCarTire& car) override;
  void LetCarGo(TYCGarageCarTire& car) override;

  void SetButton();  // shows the step, and calls its station
  void MoveNext();
  void HandleArrived();  // the station
  void HandleRefilled();

 private:
  using Effect = Ref<Extensions::TYEInstantiateParticleSystem>;
  struct Step;
  static const Step steps[5];

  void OnStarted();
  void Step_OnPointerDown(Sender sender, Vector2 position);
  void Start_OnPointerDown();
  bool LacksWater() const;
  void AskForCar();
  Routine Blink();
  void ShowOnCar(const Effect& shown);
  static Routine ShowFor30Seconds(Effect effect);
  void WashMudOff();
  Ref<TYCGarageCarTire> Car() const;
  Ref<CarWashStation> Station() const;

  bool isReady = false;  // the station waits for the start button
};

// The tank of the car wash holds water for two steps. A tap fills it.
class TYCGarageWaterTankCtrl : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<SceneObject>> wLvls;  // empty, half full, full
  [[needed]] Ref<SceneObject> valve;
  [[needed]] Ref<TYClickableObject> clickable;
  [[needed]] Ref<TYCGarageCarWasher> washerController;

  bool WaterLvl() const { return lvl > 0; }  // there is some
  void LowerWaterLvl() { SetLevel(lvl - 1); }

 private:
  static constexpr int full = 2;

  void OnStarted();
  void Clickable_OnPointerDown();
  void SetLevel(int level);

  int lvl = full;
};

}
