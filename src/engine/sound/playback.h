#pragma once
#include <cmath>

namespace Tillory {

// Where a sound stands, by the game's own clock: the same with a sound card, without one and when a test steps the
// time.
class Playback {
 public:
  // From the beginning, also when it is playing.
  void Start() { Set(State::Playing, 0); }
  void Stop() { Set(State::Stopped, 0); }
  void Pause() {
    if (state == State::Playing) state = State::Paused;
  }
  void Resume() {
    if (state == State::Paused) state = State::Playing;
  }
  bool IsPlaying() const { return state == State::Playing; }

  double Position() const { return position; }
  void MoveTo(double seconds) { Set(state, seconds); }
  // Changes with every jump in time, so that whoever makes the sound audible can follow.
  int Jumps() const { return jumps; }

  void Advance(double seconds, double pitch, double length, bool loops) {
    if (!IsPlaying() || !(pitch > 0)) return;
    position += seconds * pitch;
    // Who waits for the length of a sound must find it ended, whatever the rounding.
    if (position < length - 1e-4) return;
    if (loops) {
      position = length > 0 ? std::fmod(position, length) : 0;
    } else {
      Stop();
    }
  }

 private:
  enum class State { Stopped, Paused, Playing };
  void Set(State next, double seconds) {
    state = next;
    position = seconds;
    ++jumps;
  }

  State state = State::Stopped;
  double position = 0;
  int jumps = 0;
};

}
