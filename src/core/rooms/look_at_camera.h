#pragma once
#include "engine/engine.h"

namespace Tillory {

class Camera;

// Tilts things towards the camera as it passes above or below them.
class LookAtCamera : public Behaviour {
 public:
  bool hasChildren = false;  // turns all below it in place of itself
  bool lookAtCamera = true;
  float directionInfluence = 1;  // 0 to 1

 private:
  void OnStarted();
  void OnFrame();
  void SetView(Transform& turned) const;

  Ref<Camera> camera;
};

}
