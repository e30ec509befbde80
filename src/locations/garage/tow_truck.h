#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

class TYCGarageCarTire;

// The telephone that rings for the tow truck. Its lamp blinks while a broken car waits. The truck hangs the car on its
// hook, takes it to the gate and, once nothing stands in the garage, puts it on the lift.
class TYCGarageCallTruck : public TYInteractive {
 public:
  RSceneObject lewer;    // the lift's lever
  RSceneObject garage;   // holds the cars that stand in the garage
  Ref<SceneObject> car;  // is fetched next
  Ref<SceneObject> truck;
  bool buttonOn = false;               // a broken car waits
  Ref<SceneObject> blibker;            // the lamp
  Ref<Transform> exterior;             // only stored
  std::vector<Ref<SceneObject>> cars;  // that broke down, the first one first
  Ref<AudioClip> driving, winding;

  void ActivateButton();  // car and buttonOn say for whom
  Routine ButtonActive();
  bool HasToFetch(const SceneObject& brokenCar) const;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave();
  Routine Tow();
  Routine LiftCar(bool isUp);
  Routine Wait();
  void Deliver();
  void SetWaiting(bool isWaiting);
  void ParkTruck();

  Ref<SceneObject> towed;  // hangs on the hook, or will soon
  Vector2 place;           // of that car, on the road
  bool isUnderway = false;
  RoutineHandle towing, blinking;
  OwnSound motor{*this, driving, {.loop = true}};
};

// The truck's crane.
class TYCGarageTowTruck : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> craneUp, craneDown;  // its pictures

  void CraneUp() { Show(true); }
  void CraneDown() { Show(false); }

 private:
  void Show(bool isUp);
};

// The bell that calls a car for repair, and sends it away again.
class TYCGarageCallCar : public TYInteractive {
 public:
  std::vector<RSceneObject> cars;
  Ref<SceneObject> redButton;  // shows when none is free
  bool carIsUp = false;        // a called one stands on the road
  int32_t carNum = 0;          // which one
  Ref<AudioClip> arriving, leaving;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave();
  void HandleGrip(TYClickableObject& clickable, Vector2 finger);
  void TYCGarageCallCar_OnPointerUp(TYClickableObject& clickable, Vector2 finger);
  bool IsFree(int number) const;
  bool StandsOnRoad(int number) const;
  Ref<TYCGarageCarTire> Car(int number) const;
  Routine Arrive(Ref<TYCGarageCarTire> car);
  Routine Leave(Ref<TYCGarageCarTire> car);
  void Park(TYCGarageCarTire& car);

  Ref<TYCGarageCarTire> moving;      // comes or goes
  Ref<TYCGarageCarTire> leavingCar;  // the same one, while it goes
};

}
