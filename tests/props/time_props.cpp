/*
 * Behaviours that leave traces of when and how often they were called, as counts or as notes. The
 * hour in a note is shared by all, since Watchman keeps it in a static.
 */
#include "tests/props/time_props.h"

#include "engine/time/tween.h"

namespace Tillory::Test {

std::string_view Watchman::hour;

void Notebook::Open() {
  notes.clear();
  asked = 0;
  begin = Clock::Frame();
  // Stays until a Watchman has its next turn.
  Watchman::hour = "call";
}

void Notebook::Note(std::string_view what) {
  notes += Text(notes.empty() ? "" : ", ", what, " ", Clock::Frame() - begin, " ", Watchman::hour);
}

Routine Counter::CountFrames() {
  for (;;) {
    ++count;
    co_await NextFrame();
  }
}

Routine Counter::AddSlowly(int amount) {
  co_await NextFrame();
  count += amount;
}

void Counter::AddOnce() {
  ++count;
  CancelCalls("AddOnce");
}

void Counter::AddAgain() {
  ++count;
  CallLater("AddAgain", 0);
}

void Counter::AddAndFail() {
  ++count;
  // The count has risen before the empty Ref fails.
  Ref<Counter>()->Add();
}

Routine LateRiser::OnStarted() {
  co_await Seconds(0.1f);
  isUp = true;
}

void Listener::MoveOn() {
  ++completed;
  // Names itself as the follower, so each finished tween starts another.
  Tween::MoveTo(object, {.x = 1, .time = 0.1f, .oncomplete = "MoveOn"});
}

}
