#pragma once
#include "engine/engine.h"

namespace Tillory {
class TargetJoint;
}

namespace Tillory::Test {

class JointEar : public Component {
 public:
  int broken = 0;

 private:
  void OnJointBroken() { ++broken; }
};

// A finger pulls at its body as on a rubber band.
class Pulled : public Behaviour {
 public:
  Vector2 push;  // at the start

 private:
  void OnStarted();
  void OnPointerPressed(Vector2 place);
  void OnFrame();
  void OnPointerReleased();

  Ref<TargetJoint> band;
};

}
