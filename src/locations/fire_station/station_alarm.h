#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Custom {

// The alarm of the whole station: four buttons switch it on and off.
class TYCFireStationAllAlarmButton : public TYBehaviour {
 public:
  RComponent alarmButton1, alarmButton2, alarmButton3, alarmButton4;
  std::vector<RComponent> Beds;        // sockets: who sleeps there wakes up
  std::vector<RComponent> alarmAnims;  // each beside its siren
  std::vector<RSceneObject> switchOn, switchOff;
  std::vector<RSceneObject> lightsOn;
  RSceneObject letGoToMssionButton;  // swells and shrinks while it sounds
  bool isOn = false;

  void StartAlarm() { isOn = true; }
  void StopAlarm() { isOn = false; }
};

}
