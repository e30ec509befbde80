/*
 * Plays rows of sprites as timed routines and makes a lid blink; the routines hold their own
 * copies of the row and look after each wait whether the renderer still exists.
 */
#include "extensions/behaviours/pictures/picture_row.h"

namespace Tillory::Extensions {

// Both ends are shown: from 2 to 0 gives 2, 1, 0 and three waits. An index outside the row changes
// nothing but still takes its time.
Routine ShowRow(Ref<SpriteRenderer> picture, std::vector<Ref<Sprite>> row, int from, int to, float seconds) {
  for (int i = from;; i += to < from ? -1 : 1) {
    if (!picture) co_return;
    if (i >= 0 && i < std::ssize(row)) picture->sprite = row[static_cast<size_t>(i)];
    co_await Seconds(seconds);
    if (i == to) co_return;
  }
}

Routine ShowToAndFro(Ref<SpriteRenderer> picture, std::vector<Ref<Sprite>> row, float seconds) {
  int last = static_cast<int>(row.size()) - 1;
  co_await ShowRow(picture, row, 0, last, seconds);
  co_await ShowRow(picture, row, last, 0, seconds);
}

int ShownOf(const Ref<SpriteRenderer>& picture, const std::vector<Ref<Sprite>>& row) {
  auto shown = picture ? std::ranges::find(row, picture->sprite) : row.end();
  return shown == row.end() ? 0 : static_cast<int>(shown - row.begin());
}

static Routine ShowNowAndThen(Ref<SpriteRenderer> lid) {
  while (true) {
    co_await Seconds(Random::Range(2.f, 6.f));
    if (!lid) co_return;
    lid->SetEnabled(true);
    co_await Seconds(0.2f);
    if (!lid) co_return;
    lid->SetEnabled(false);
  }
}

// Stopping first hides the former lid and keeps two routines from blinking at once.
void BlinkingEye::Start(const Ref<SpriteRenderer>& newLid) {
  Stop();
  lid = newLid;
  if (!lid) return;
  lid->SetEnabled(false);
  blinking = owner.StartRoutine(ShowNowAndThen(lid));
}

void BlinkingEye::StartOfFirstChild() {
  if (owner.transform.ChildCount() > 0) Start(owner.transform.Child(0).GetComponent<SpriteRenderer>());
}

void BlinkingEye::Stop() {
  owner.StopRoutine(blinking);
  if (lid) lid->SetEnabled(false);
}

}
