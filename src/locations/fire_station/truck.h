#pragma once
#include "core/behaviour.h"

namespace Tillory {
class StateMachine;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

class TYCFireStationCarLights;
class TYCFireStationCarScaleDoors;
class TYCFireStationTruckHose;
class TYCHospitalMask;

// The fire truck or the ambulance. It doesn't drive by itself: whoever moves it shuts its doors, switches its lights
// and puts its hose back.
class TYCFireStationFireAmbulanceTruck : public TYBehaviour {
 public:
  Ref<SceneObject> line;                     // the hose or the mask is on it or below it
  std::vector<Ref<TYSocket>> charSockets;    // where people sit and lie
  std::vector<Ref<TYSocket>> discardSocket;  // what Discard throws out
  Ref<SceneObject> lights;                   // a machine that knows "ev2" and "ev0", or else TYCFireStationCarLights
  std::vector<Ref<StateMachine>> doorsFsm;   // "ev0" shuts them
  std::vector<Ref<Extensions::TYEClickObjectAnimation>> door1;
  std::vector<Ref<TYCFireStationCarScaleDoors>> door2;
  Ref<SceneObject> mud;  // each object below it is a patch

  void CloseDoors();
  void SetLight(bool on);
  void ShowMud() { SetMud(true); }
  void HideMud() { SetMud(false); }
  bool HasMud() const;
  void DropLine();   // out of the finger that holds it
  void ResetLine();  // but not from somebody's face
  void Discard();    // what lies there falls out, and nothing is taken until Unlock
  void Lock() {}     // for scenes that call it
  void Unlock();

 private:
  void OnStarted();
  Routine YCloseDoors();
  void SetMud(bool isShown);

  Ref<TYCFireStationTruckHose> hose;
  Ref<TYCHospitalMask> mask;
};

}
