#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// A curtain that a finger draws, a step with each move. Its width is its scale; its button says actAsBackground=false.
class TYECurtainSliding : public TYInteractive {
 public:
  bool isLeft = true;  // a move to the left widens it; or else one to the right
  float speed = 0.05f;
  float minFloat = 0.2f, maxFloat = 1;
  float yScale = 1;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  // Whoever overrides it calls this one first, and then finds the new width.
  void OnPointerDrag(Sender sender, Vector2 position) override;
  // A tap draws it whole: open, or shut again.
  void OnPointerUp(Sender sender, Vector2 position) override;
  virtual bool IsUpright() const { return false; }  // a blind: down is left, and its height changes

 private:
  Routine DrawTo(float width);
  void OnBeforeSave();  // one that is being drawn has arrived
  float Width() const { return IsUpright() ? Scale().y : Scale().x; }
  Vector2 ScaleFor(float width) const { return IsUpright() ? Vector2{1, width} : Vector2{width, yScale}; }

  Vector2 lastMousePosition;
  float pulled = 0;  // how far the finger went since its press
  int touches = 0;
  RoutineHandle drawing;
  float goal = 0;  // its width after that
};

}
