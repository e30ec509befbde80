#pragma once
#include "core/behaviour.h"

// What people and pets do alike. Each is a member of their controller.
namespace Tillory::Extensions {

// An outline for the finger in place of a toy's box. No save holds it, so who is restored has none at all.
void MakeTouchOutline(TYDraggableObject& toy);

// Calls "CloseEyes" and "OpenEyes" of its owner in turn. Each of the two says when it has run.
struct Blinking {
  static void AfterOpening(Component& owner);
  static void AfterClosing(Component& owner);
  static void Stop(Component& owner);
};

// Knows a double tap and a finger that stays where it was pressed, however they sit up under it.
class Gestures {
 public:
  static constexpr float clickInterval = 0.3f, holdNotMoveTime = 0.75f;

  void Press(Vector2 place);
  bool IsHeldStill(Vector2 place);  // asked each frame; true once a press at most
  bool IsDoubleTap(bool isHeard);   // asked at each release
  void CountRelease();              // in place of that, for one that can't be the second tap

 private:
  static constexpr double longAgo = -9999;

  double lastClick = longAgo;
  float holdNotMoved = 0;
  Vector2 startPosition;
};

// Those in the open drawer move apart for whoever is held over it.
class DrawerGap {
 public:
  void Follow(TYDraggableObject& held);  // opens, moves or closes it
  void Close(TYDraggableObject& held);
  bool IsOpen() const;
  void End();  // its owner is destroyed

 private:
  Ref<SceneObject> empty;  // stands in the row for them
};

}
