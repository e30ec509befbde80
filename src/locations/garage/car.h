#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/camera.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

class TYCGarageCarMud;
class TYCGarageCarWheel;
class TYCGarageCharged;
class TYCGarageGasFillUp;
class TYCGarageOilFunellSocket;

// A car of the garage, which TYEDrivable drives. It knows in which room's place for cars it stands, loses a tyre or
// gets muddy at the hazard on the road, smokes without oil and blinks with a flat battery.
//
// Its children, by number: 0 the wheels (the front one's socket, the back one's, then the places of decorations), 4 how
// it drips, 5 how it shines, 6 how it bubbles.
class TYCGarageCarTire : public TYInteractive {
 public:
  bool inCarWash = false, inGarage = false;
  RSceneObject normalNavCarWas;  // the gate while it isn't there
  RSceneObject noCarNavCarWas;   // and the one while it is: no other car gets in
  RSceneObject normalNavGarage, noCarNavGarage;
  Ref<TYCGarageCarMud> carMud;
  Ref<SceneObject> callTruck;               // the tow truck's telephone
  Ref<SceneObject> tireBlock1, tireBlock2;  // over the wheels, unless it is lifted
  RSceneObject potHole, nails, mudSplash;   // what it meets at the hazard, where they show
  RSceneObject podHole, nail, mud;          // one of them shows after each change of rooms
  Ref<Camera> mainC;                        // only stored
  float scrolSpeed = 1;                     // only stored
  Ref<TYCGarageGasFillUp> gas;
  Ref<TYCGarageOilFunellSocket> oil;
  Ref<TYCGarageCharged> charge;
  Ref<Extensions::TYEInstantiateParticleSystem> smokeParticle;
  Ref<SceneObject> blinker;                    // the battery's lamp
  RSceneObject previewGarage, previewCarWash;  // show outside that it is in there

  void HandleAfterLoad();                       // enters the zone that it stands in
  void PutAt(Transform& floor, Vector2 place);  // into any room, facing right
  Ref<Transform> Road() const;                  // on which it is called

  void SetCarForRepair();  // no fuel, no oil, a flat battery
  void RepairOil();
  void RepairBatery();

  void Lift();  // its wheels can be taken off then
  void Unlift();
  bool IsLifted() const;

  bool IsFree() const;  // neither in the garage nor in the wash, and no truck has to fetch it
  Ref<TYCGarageCarWheel> Wheel(int number) const;  // 0 is in front; none while it is off
  void HandleInflated(TYCGarageCarWheel& wheel);

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;

 private:
  struct Zone;
  static const Zone zones[2];

  void OnStarted();
  void OnFrame();
  void On_After_Load() { CallLater("HandleAfterLoad", 1.5f); }
  void WheelSocket_OnReceivedObject(TYSocket& socket, TYDraggableObject& wheel);
  void WheelSocket_OnRemovedObject();
  void UpdateZones(bool alsoLeft);
  void SortAt(float height);  // as if it stood there
  void ShowAnyHazard();
  void MeetHazard(Vector2 finger);
  void BreakDown(TYCGarageCarWheel& wheel, Vector2 finger);
  void ShowFaults();
  Routine LowBatery();
  Ref<TYSocket> WheelSocket(int number) const;
  void SetWheelsLoose(bool areLoose);
  void SetTouchable(bool isTouchable);  // or else it only coughs
  void Release(Vector2 finger);

  std::string curentRoom;
  Vector2 prevPos;
};

}
