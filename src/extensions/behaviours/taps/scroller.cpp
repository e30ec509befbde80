/*
 * Slides one page out and its neighbour in. A press reaches Turn, which picks the target, locks
 * input and starts Scroll; Scroll moves both pages through Place once a frame and then hands over
 * to FinishSlide. It is FinishSlide that commits the new activeSet and current, so disabling or
 * saving in mid-slide calls it to jump to the end.
 */
#include "extensions/behaviours/taps/scroller.h"

#include "core/optional_parts.h"
#include "core/touch/clickable.h"

namespace Tillory::Extensions {

Routine TYEScroller::OnStarted() {
  co_await EndOfFrame();
  co_await EndOfFrame();
  if (slideTime == 0) slideTime = 0.1f;
  rightButton->OnPointerDown.Add(*this, &TYEScroller::HandleRightClick);
  leftButton->OnPointerDown.Add(*this, &TYEScroller::HandleLeftClick);
  for (auto& page : objects) {
    ShowThing(page, false);
  }
  activeSet = Clamp(activeSet, 0, static_cast<int>(objects.size()) - 1);
  current = objects[activeSet];
  ShowThing(current, true);
}

void TYEScroller::Turn(int step) {
  int wanted = LoopCheck(activeSet + step);
  if (disableInput || !object.IsActive() || wanted < 0 || wanted >= std::ssize(objects)) return;
  if (!Needs(current, "one of its objects") || !Needs(objects[wanted], "one of its objects")) return;
  if (objects[wanted] == current) return;  // it would slide itself away
  PlaySound(scrollSound, scrollVolume);
  next = objects[wanted];
  direction = step;
  middle = current->transform.Position();
  disableInput = true;
  Place(0);
  next->SetActive(true);
  sliding = StartRoutine(Scroll());
}

Routine TYEScroller::Scroll() {
  for (double began = Clock::Now(); Clock::Now() <= began + slideTime;) {
    Place(static_cast<float>(Clock::Now() - began) / slideTime);
    co_await NextFrame();
  }
  // Cleared first, or FinishSlide would stop the very routine that is calling it.
  sliding = {};
  FinishSlide();
}

void TYEScroller::Place(float share) {
  Vector3 way{slideDistance * static_cast<float>(direction), 0, 0};
  if (current) current->transform.SetPosition(middle - way * share);
  if (next) next->transform.SetPosition(middle + way * (1 - share));
}

void TYEScroller::FinishSlide() {
  if (!std::exchange(disableInput, false)) return;
  StopRoutine(sliding);
  Place(1);
  ShowThing(current, false);
  activeSet = LoopCheck(activeSet + direction);
  current = std::exchange(next, nullptr);
}

int TYEScroller::LoopCheck(int nr) const {
  int count = static_cast<int>(objects.size());
  if (!loop) return nr;
  // With loop and three pages, 3 becomes 0 and -1 becomes 2; without loop the number stays out of
  // range and Turn refuses it.
  return nr >= count ? 0 : nr < 0 ? count - 1 : nr;
}

}
