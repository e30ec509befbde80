#pragma once
#include "engine/math.h"

namespace Tillory::Core {

// What a finger can act on. All places are in the world.
class IInput {
 public:
  virtual ~IInput() = default;
  virtual void PointerDown(Vector2 position) = 0;
  virtual void PointerUp(Vector2 position) = 0;
  // Every frame while it is held. True when it wants the finger for itself; else the movement slides the camera.
  virtual bool PointerHold(Vector2 position, int pointerIndex) = 0;
  virtual void PointerDrag(Vector2 position, Vector2 delta) = 0;
};

}
