#pragma once
#include "engine/interface/element.h"

namespace Tillory {
struct Pointer;
}

namespace Tillory::Core {

// A stick on the screen: its knob follows a finger, and glides back when that lifts.
class TYJoystick : public InterfaceElement {
 public:
  Event<Vector3> dragged;                  // every frame while it is held: 1 long at the rim, a quarter half way there
  [[needed]] Ref<RectTransform> joystick;  // the knob
  float radius = 100;                      // in the world

 private:
  static constexpr int nobody = -99;

  void OnStarted();
  void OnPointerDown(const Pointer& pointer);
  void OnPointerDrag(const Pointer& pointer);
  void OnPointerUp() { pointerID = nobody; }
  void OnDisabled() { pointerID = nobody; }
  void OnFrame();

  Vector2 target, finger;  // in the world
  int pointerID = nobody;
};

}
