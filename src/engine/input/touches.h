#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/math.h"

namespace Tillory {

enum class TouchPhase : uint8_t { Began, Moved, Stationary, Ended, Cancelled };

// One finger on the screen, or the left mouse button.
struct Touch {
  int fingerId = 0;  // the smallest free number when it began
  TouchPhase phase = TouchPhase::Began;
  Vector2 position, delta;   // pixels from the lower left corner; delta since the last frame
  float deltaTime = 0;       // seconds that the movement took
  int64_t deviceFinger = 0;  // the number that the device gave
};

// All that comes in through the screen, the mouse and the keys. What happens is noted as it comes; the game reads what
// BeginFrame() made of it, which stays the same all frame.
struct Touches {
  // In order of beginning. A touch that has ended stays for one frame more.
  static std::span<const Touch> All();
  static const Touch* Find(int fingerId);

  // The mouse, or the first touch.
  static Vector2 Pointer();
  static float PointerAxis();
  // A hit test of the interface in this very frame; -1 is the mouse.
  static bool IsOverInterface(int fingerId);
  static bool BackPressed();
  // In g; nothing on a desk.
  static Vector3 Acceleration();
  static void SetAcceleration(const Vector3& acceleration);

  // When off, only the finger that came first counts.
  static void SetMultiTouch(bool enabled);

  // From the window or from a script; any number may stand for a finger.
  static constexpr int64_t mouse = -1;
  static void Down(int64_t finger, Vector2 position);
  static void Move(int64_t finger, Vector2 position);  // for the mouse also with no button down
  static void Up(int64_t finger);
  static void PressBack();
  // The fingers that are down are gone for good; they count again when they are put down anew.
  static void CancelAll();
  static void BeginFrame();

  // The interface answers whether it has an element under a touch.
  using InterfaceTest = bool (*)(int fingerId, Vector2 position);
  static void SetInterfaceTest(InterfaceTest test);
};

}
