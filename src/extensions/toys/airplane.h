#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// A toy airplane that flies a loop when it is tapped. It is drawn facing left.
class TYEAirplane : public TYInteractive {
 public:
  int32_t numberOfFlips = 2;  // half loops
  Ref<Transform> saveParent;  // on which it stood
  Ref<AudioClip> planeSound;

 protected:
  void OnTapped(TYDraggableObject& sender) override;

 private:
  void OnStarted();
  void OnDisabled() { BreakOff(); }
  Routine MakingACircle();
  void OnBeforeSave();
  void BreakOff();
  void Level();

  bool isLooping = false;
  Vector2 start;
};

}
