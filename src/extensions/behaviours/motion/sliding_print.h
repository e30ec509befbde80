#pragma once
#include <functional>

#include "core/motions.h"

namespace Tillory::Extensions {

// The sheet that comes out of a camera or a printer. Who takes it on its way keeps it, and every save finds it at its
// goal. A private member of the prop:
//
//   SlidingPrint print;
//
//   StartRoutine(print.SlideOut(sheet, {.goal = moveTo, .delay = 1, .seconds = duration}));
//   print.Finish();  // before a save, and before the next one
class SlidingPrint {
 public:
  struct Way {
    Vector2 goal;  // in the world
    float delay = 0, seconds = 1;
    Ease ease = Ease::linear;
    std::function<void()> begins;  // when the delay is over, unless it has been taken
  };

  Motion SlideOut(TYDraggableObject& print, const Way& way);
  void Finish();
  Ref<TYDraggableObject> Sheet() const;  // none at rest, and when it has been taken

 private:
  Ref<TYDraggableObject> sheet;
  int handovers = 0;
  int run = 0;  // of this many
  Vector2 goal;
};

}
