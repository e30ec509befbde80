#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Custom {

// A radar: its hand goes round once in 5 seconds, and then another dot lights up.
class TYCFireStationRadar : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> radarhand, reddotgroup;  // each child of the group has a picture
  int32_t lastDotEnabled = 0;

  void GenerateRandomDot();

 private:
  Routine OnStarted();
};

// Shows beside a socket whether a thing, such as a phone, is out of it.
class TYCFireStationPhoneIndicators : public TYBehaviour {
 public:
  RSceneObject indicatorOn, indicatorOff;  // while it is out, and while it is there

 private:
  void OnStarted();
  void HandleObjectReceived() { Show(false); }
  void HandleObjectRemoved() { Show(true); }
  void Show(bool isOut);
};

}
