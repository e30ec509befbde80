#pragma once
#include "core/pool/references.h"
#include "core/sound/own_sound.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/household/tube.h"

namespace Tillory {
class Animator;
}
namespace Tillory::Core {
class TYClickableObject;
}

// What drives to the plane. Places are measured from the component's own object.
namespace Tillory::Custom::Airport {

// A car with a sloping belt. To the right it brings luggage out of the plane and drops it at its lower end, to the left
// it takes luggage in. What lies on it during a save is in the plane afterwards, and each start finds it at rest.
class TYCAirportConveyorCar : public TYBehaviour {
 public:
  Vector3 spawnHere;        // where things come out of the plane
  Vector3 rotation;         // how they lie on the belt, in the world
  Vector3 goLeft, goRight;  // 7.5 times as far they go in a second, along their own axes
  float spawnWhenHere = 0;  // only stored
  float minPosY = 0;        // below it they are dropped
  float maxPosY = 0;        // above it they are in the plane
  [[needed]] Ref<SceneObject> arrowLightR, arrowLightL;
  [[needed]] Ref<TYClickableObject> arrowR, arrowL;
  [[needed]] Ref<TYSocket> socket;
  RComponent rpoolSocket [[needed]];  // in the plane. While it is off there is no plane, and the belt waits
  Ref<AudioClip> movingBaggagesSound;
  bool holdingL = false, holdingR = false;

  void Rest();  // the belt stops, and all that lies on it goes into the plane

 private:
  void OnStarted();
  void PressedRight() { Run(!holdingR ? 1 : 0); }
  void PressedLeft() { Run(!holdingL ? -1 : 0); }
  void Run(int direction);
  void OnFrame();
  void SpawnLuggage(TYSocket& pool);
  void ReturnLuggageInPool(const Ref<TYDraggableObject>& luggage);
  void SocketReceive(TYSocket&, TYDraggableObject& luggage);
  void OnBeforeSave();

  float untilNext = 0;  // seconds
  size_t delivered = 0;
  OwnSound ac{*this, movingBaggagesSound, {.loop = true}};
};

// A hose between two places that something else moves.
class TYCAirportFuelHose : public Extensions::TubeHolder {
 public:
  [[needed]] Ref<Transform> end;  // it begins here

 private:
  void OnStarted() { HangTube(transform, *end, {.length = 1, .links = 12, .unrolls = true}); }
};

// Its lever sends the hose to the plane and back. The first time after it has come, the plane drinks: one lamp after
// the other goes out. After a start the hose is in, and the tank full.
class TYCAirportFuelTruck : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> lever;
  [[needed]] Ref<Animator> animator;  // with the triggers "Play" and "PlayReversed"
  [[needed]] Ref<SpriteRenderer> fuelGaugeBig;
  std::vector<Ref<Sprite>> fuelGaugeSprites;     // full, half, empty
  std::vector<Ref<SceneObject>> fuelGaugeSmall;  // five lamps
  [[needed]] Ref<BoxCollider> coll;              // of the lever
  Ref<AudioClip> depleteFuelSound, hoseGoOutSound, emptyDingSound, fuelPumpingSound;

  void HoseGoIn();
  void ResetGauge();

 private:
  void OnStarted();
  void PulledLever();
  Routine GoOut();
  Routine GoIn();
  Routine DepleteFuel();
  void ShowBig(size_t picture);

  bool goOut = true;    // with the next pull
  int timesFilled = 0;  // since the gauge was full
  OwnSound depleteSound{*this, depleteFuelSound}, hoseSound{*this, hoseGoOutSound, {.loop = true}},
      emptySound{*this, emptyDingSound}, pumpingSound{*this, fuelPumpingSound, {.loop = true}};
};

// Two arrows choose one of the two, and the green button sends it to the plane, or away if it stands there; the other
// one makes room. A save finds both where they were going.
class TYCAirportCarChanger : public TYBehaviour {
 public:
  RSceneObject rCar1 [[needed]], rCar1Dynamic;  // a car's first two children are its wheels; and what drives along
  RSceneObject rCar2 [[needed]], rCar2Dynamic;
  [[needed]] Ref<SceneObject> carScreen1, carScreen2;
  [[needed]] Ref<TYClickableObject> greenButton, leftArrow, rightArrow;
  Vector3 carGoToHere, carGoToThere;  // at the plane, and away
  RSceneObject rAirplaneInside;       // there while the conveyor car is
  RSceneObject rGreenButton;          // only stored
  RComponent rFuelTruckScript, rConveyorCarScript;
  Vector3 rotateVector;  // turns of a wheel during a drive
  Ref<Transform> audioTarget;
  Ref<AudioClip> conveyorCarConnectToPlaneSound, carLoopSound, carStopSound;

 private:
  void OnStarted();
  void ClickedLeftArrow() { ChangeCar(); }
  void ClickedRightArrow() { ChangeCar(); }
  void ChangeCar();
  void ClickedGreenButton();
  Routine Change(int leaving, int coming);
  Routine CarLeave(int index);
  void ClearCar(int index);
  Routine CarCome(int index);
  Routine Drive(int index, bool arriving);
  void RotateWheels(int index, bool arriving);
  void Put(int index, bool isAtPlane);
  void OpenPlane(bool isOpen);
  void LockButton(bool isLocked);
  void OnBeforeSave();
  const RSceneObject& Car(int index) const { return index == 1 ? rCar1 : rCar2; }
  const RSceneObject& Companion(int index) const { return index == 1 ? rCar1Dynamic : rCar2Dynamic; }

  int currentScreenIndex = 1;
  int currentCarIndex = 0;  // at the plane, or on its way there; 0 is none
  bool isDriving = false;
  OwnSound ac{*this, carLoopSound, {.loop = true}};
};

}
