#pragma once
#include "core/interactive.h"

namespace Tillory::Custom {

// Lets a finger push something large about behind a window: the town map, the list beside it. It glides on when the
// finger lifts, and never uncovers the window.
class GPSMapSlider : public TYInteractive {
 public:
  Tillory::Bounds _bounds;       // the window
  Ref<Transform> localBoundsTo;  // what the window's centre counts from; without one, the world's origin
  Vector2 contentSize;
  [[needed]] Ref<Transform> content;  // its pivot is its centre

  // Both in the world.
  Tillory::Bounds Bounds() const;
  Tillory::Bounds ContentBounds() const;
  void SetBounds(const Tillory::Bounds& value) { _bounds = value; }

  // Puts the content as near to that place in the world as the window allows.
  void TryToMove(Vector2 position);

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnFrame();
  bool IsFingerOnIt();

  Vector2 lastPosition;
  Vector2 delta;
  bool pointerDown = false;
  int finger = -1;  // the one that came first, and no other moves it; -1 is none
};

}
