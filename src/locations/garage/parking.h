#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "locations/garage/spot.h"

namespace Tillory {
class Animator;
}
namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// Beside a car: hands it over to the machine at whose spot it stands. Let go near a spot, the car rolls onto it.
class TYCGarageParking : public TYInteractive {
 public:
  [[not_saved]] bool right = false, left = false;  // the first picker has it, the second one
  RComponent carWash;                              // these four are each an ICarSpot
  RSceneObject garage;                             // holds the cars that stand in the garage
  Ref<Transform> exterior;                         // holds those on the road
  RComponent pullUp;                               // the lift
  RComponent picker1, picker2;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender, Vector2) override { HandOver(); }
  void OnPointerUp(Sender, Vector2) override { StartRoutine(RollOntoSpot()); }

 private:
  struct Spot;
  static const Spot spots[4];

  void OnStarted();
  Routine RollOntoSpot();
  void HandOver();
  void MoveOutOfFullGarage();
  const Spot* NearestSpot() const;

  Ref<TYCGarageCarTire> car;
  bool isOnLift = false, isInWash = false;
};

// The lift. Its lever raises the platform with the car on it, and lowers both.
class TYCGaragePullUpMachine : public TYInteractive, public ICarSpot {
 public:
  [[needed]] Ref<SceneObject> machine;  // the platform
  Ref<TYCGarageCarTire> car;            // that stands on it
  Ref<Extensions::TYEClickObjectAnimation> lewer;
  Ref<Animator> place;  // for the car; says so while one stands beside it

  bool TakeCar(TYCGarageCarTire& newCar) override;
  void LetCarGo(TYCGarageCarTire& oldCar) override;
  void SetLever(bool works);

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine OnStarted();
  void HandleAfterLoad() { CallLater("DoAfterLoad", 1.5f); }
  void DoAfterLoad();
  void Lewer_onEndAnimReached();
  void Lewer_onStartAnimReached();
  void MovePlatform(float height);
};

}
