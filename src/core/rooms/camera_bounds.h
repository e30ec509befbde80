#pragma once
#include "core/shapes/rectangle.h"
#include "core/start/manager.h"

namespace Tillory {
class Camera;
}

namespace Tillory::Core {

// On the game's camera: tells what part of the world it shows, and shakes it.
class TYCameraBounds : public SceneSingleton<TYCameraBounds> {
 public:
  // The same all frame long, wherever the camera goes meanwhile.
  const Rectangle& Rect();
  Camera& GameCamera();
  void Shake();

 private:
  void OnStarted() { Rect(); }
  Routine YShake();

  Ref<Camera> gameCamera;
  Rectangle rect;
  Tillory::Rect viewport;  // that it was worked out for
  int64_t frameIndex = -1;
  RoutineHandle shaking;
};

}
