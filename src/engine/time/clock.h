#pragma once
#include <cstdint>

// The game's clocks. The driver steps them; a frame never counts more than a third of a second.
namespace Tillory {

struct Clock {
  static double Now();         // game time in seconds since start; stands still at time scale 0
  static float FrameSeconds();  // game time that this frame took
  static double RealNow();      // real time since start, or the script's steps
  static float RealFrameSeconds();
  static int64_t Frame();       // number of the frame
  static float Scale();
  static void SetScale(float scale);  // 0 or 1
  static int TargetFrameRate();       // 30
  static void SetTargetFrameRate(int framesPerSecond);

  // The main loop's own: begins the next frame after so much real time.
  static void Advance(double realSeconds);
};

// Random numbers of the game, from the seed that the program was started with.
struct Random {
  static void Seed(uint64_t seed);
  static int Range(int from, int to);        // the upper bound is never drawn; from when there is nothing to draw
  static float Range(float from, float to);  // both bounds can be drawn
  static float Share() { return Range(0.f, 1.f); }
};

}
