/*
 * Rolls by scaling y from the pivot. isUp turns false as soon as the way down begins, but true
 * only when the way up has ended.
 */
#include "extensions/household/roll_up.h"

#include "core/motions.h"

namespace Tillory::Extensions {

void RollUp::OnStarted() {
  // The border lies halfway: with HeightWhenUp 0.2 it is 0.6, so a scale of 0.5 counts as up and
  // is then set to 0.2.
  SetUp(Scale().y < (1 + HeightWhenUp()) / 2);
  SetScale({Scale().x, isUp ? HeightWhenUp() : 1});
}

void RollUp::OnPointerDown(Sender, Vector2) {
  if (rolling.IsRunning()) return;
  ac.Play();
  Roll(!isUp, 1);
}

void RollUp::Roll(bool up, float seconds) {
  StopRoutine(rolling);
  rolling = StartRoutine(YRoll(up, seconds));
}

Routine RollUp::YRoll(bool up, float seconds) {
  if (!up) SetUp(false);
  co_await ScaleTo(*this, {Scale().x, up ? HeightWhenUp() : 1}, seconds, Ease::easeInOutQuad);
  if (up) SetUp(true);
}

void RollUp::SetUp(bool value) {
  isUp = value;
  HandleChange();
}

}
