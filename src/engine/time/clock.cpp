/*
 * Keeps game time and real time, and draws the game's random numbers. Advance() sets all times of
 * a frame at once, and they stand still until its next call. All draws share one state, so their
 * order decides what each of them gets.
 */
#include "engine/time/clock.h"

#include <algorithm>

namespace Tillory {

namespace {
struct Clocks {
  double now = 0, realNow = 0;
  float frameSeconds = 0, realFrameSeconds = 0;
  int64_t frame = 0;
  float scale = 1;
  int targetFrameRate = 30;
} clocks;

constexpr double longestFrame = 1.0 / 3;
}

double Clock::Now() { return clocks.now; }
float Clock::FrameSeconds() { return clocks.frameSeconds; }
double Clock::RealNow() { return clocks.realNow; }
float Clock::RealFrameSeconds() { return clocks.realFrameSeconds; }
int64_t Clock::Frame() { return clocks.frame; }
float Clock::Scale() { return clocks.scale; }
void Clock::SetScale(float scale) { clocks.scale = std::max(scale, 0.f); }
int Clock::TargetFrameRate() { return clocks.targetFrameRate; }
void Clock::SetTargetFrameRate(int framesPerSecond) { clocks.targetFrameRate = std::max(framesPerSecond, 1); }

void Clock::Advance(double realSeconds) {
  // After a stall of 2 seconds game time goes on by a third of a second at scale 1, but RealNow()
  // by the full 2.
  double counted = std::clamp(realSeconds, 0.0, longestFrame);
  ++clocks.frame;
  clocks.realNow += std::max(realSeconds, 0.0);
  clocks.realFrameSeconds = static_cast<float>(counted);
  clocks.now += counted * clocks.scale;
  clocks.frameSeconds = static_cast<float>(counted * clocks.scale);
}

// The same numbers on every machine, which the standard library's distributions don't promise.
static uint64_t randomState = 1;

static uint32_t NextRandom() {
  // The state only moves on by a fixed step and the mixing is done on a copy, so a seed of 0 works
  // too.
  uint64_t bits = randomState += 0x9E3779B97F4A7C15;
  bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
  bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
  return static_cast<uint32_t>((bits ^ (bits >> 31)) >> 32);
}

void Random::Seed(uint64_t seed) { randomState = seed; }

int Random::Range(int from, int to) {
  if (to <= from) return from;
  uint64_t count = static_cast<uint64_t>(int64_t{to} - from);
  // The upper half of the product is the draw: with 6 values, 2^31 gives 3. Two factors of 32 bits
  // can't overflow it.
  return static_cast<int>(from + static_cast<int64_t>((NextRandom() * count) >> 32));
}

float Random::Range(float from, float to) {
  constexpr uint32_t last = (1 << 24) - 1;
  // A float holds 24 bits exactly, and dividing by the largest of them lets the share reach 1.
  float share = static_cast<float>(NextRandom() >> 8) / last;
  return from * (1 - share) + to * share;
}

}
