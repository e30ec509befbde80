#pragma once
#include "core/behaviour.h"
#include "core/touch/clickable.h"

namespace Tillory::Custom::Hospital {

// The base of machines with two arrows, which drive something to and fro while one is pressed, and for a third of a
// second at least: a tap is seen, too.
class ArrowDriven : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> leftBut, rightBut;

 protected:
  ArrowDriven() = default;
  void ListenToArrows();
  virtual void BeginDrive() = 0;
  virtual void Drive(int way) = 0;  // in each frame: 1 to the right, -1 to the left
  virtual void EndDrive() = 0;

 private:
  struct Arrow {
    bool isHeld = false;
    double until = 0;
  };

  void HandleArrowDown(Sender arrow, Vector2);
  void HandleArrowHold(Sender arrow, Vector2) { Pressed(arrow).isHeld = true; }
  void OnFrame();
  Arrow& Pressed(Sender arrow) { return arrow.As<TYClickableObject>() == leftBut ? left : right; }

  Arrow left, right;
  bool isDriving = false;
};

}
