/*
 * Moves a sheet to its goal after a delay and lets go of it on arrival. A changed count of
 * handovers tells Sheet() that someone has taken it, and then Finish leaves it where it is. Each
 * Finish raises run, which ends the motion of an earlier SlideOut.
 */
#include "extensions/behaviours/motion/sliding_print.h"

#include "core/toys/draggable.h"

namespace Tillory::Extensions {

Motion SlidingPrint::SlideOut(TYDraggableObject& print, const Way& way) {
  Finish();
  sheet = print;
  handovers = print.Handovers();
  goal = way.goal;
  float length = way.delay + way.seconds;
  auto slide = [this, way, length, from = print.WorldPosition(), hasBegun = false](float share) mutable {
    // With a delay of 1 and 3 seconds of sliding, share 0.5 gives 0.5 * 4 - 1 = 1 second, a third
    // of the time.
    float past = share * length - way.delay;
    if (!sheet || past < 0) return;
    if (!std::exchange(hasBegun, true) && way.begins) way.begins();
    float done = way.seconds > 0 ? ApplyEase(way.ease, std::min(past / way.seconds, 1.f)) : 1;
    sheet->SetWorldPosition(Lerp(from, way.goal, done));
    if (share >= 1) sheet = nullptr;
  };
  return Over(print, length, slide).While([this, mine = run] { return run == mine; });
}

void SlidingPrint::Finish() {
  ++run;
  if (auto print = Sheet()) print->SetWorldPosition(goal);
  sheet = nullptr;
}

Ref<TYDraggableObject> SlidingPrint::Sheet() const {
  return sheet && sheet->Handovers() == handovers ? sheet : nullptr;
}

}
