/*
 * Checks the game's two clocks and its random numbers, which are global state. The clock test
 * therefore measures from where it finds the clock and advances it by hand, with the scale at one
 * and at zero. The random test draws often enough to meet both ends of its ranges.
 */
#include "engine/time/clock.h"

#include <gtest/gtest.h>

namespace Tillory::Test {

TEST(Clocks, CountGameTimeAndRealTimeApart) {
  double now = Clock::Now(), real = Clock::RealNow();
  int64_t frame = Clock::Frame();
  Clock::Advance(0.1);
  EXPECT_NEAR(Clock::Now() - now, 0.1, 1e-9);
  EXPECT_FLOAT_EQ(Clock::FrameSeconds(), 0.1f);
  Clock::SetScale(0);
  Clock::Advance(0.1);
  Clock::SetScale(1);
  EXPECT_NEAR(Clock::Now() - now, 0.1, 1e-9);
  // The length of a frame is fixed when it is advanced, so setting the scale back to 1 has not
  // changed it.
  EXPECT_EQ(Clock::FrameSeconds(), 0);
  EXPECT_FLOAT_EQ(Clock::RealFrameSeconds(), 0.1f);
  Clock::Advance(20);
  EXPECT_NEAR(Clock::Now() - now, 0.1 + 1 / 3.0, 1e-9) << "a long block counts as a third of a second";
  EXPECT_NEAR(Clock::RealNow() - real, 20.2, 1e-9);
  EXPECT_EQ(Clock::Frame(), frame + 3);
}

TEST(Randoms, KeepTheirBounds) {
  // Whole numbers stop short of the upper end: 0 to 3 gives 0, 1 or 2. Equal or reversed ends give
  // the first.
  for (auto [from, to, least, most] : {std::array{0, 3, 0, 2}, {-2, 2, -2, 1}, {5, 5, 5, 5}, {5, 2, 5, 5}}) {
    int low = 100, high = -100;
    for (int i = 0; i < 1000; ++i) {
      int drawn = Random::Range(from, to);
      low = std::min(low, drawn);
      high = std::max(high, drawn);
    }
    EXPECT_EQ(low, least);
    EXPECT_EQ(high, most);
  }
  EXPECT_GE(Random::Range(INT32_MIN, INT32_MAX), INT32_MIN);
  float low = 1, high = 0;
  for (int i = 0; i < 1000; ++i) {
    float drawn = Random::Range(0.2f, 0.7f);
    low = std::min(low, drawn);
    high = std::max(high, drawn);
  }
  EXPECT_GE(low, 0.2f);
  EXPECT_LE(high, 0.7f);
  EXPECT_LT(low, 0.21f);
  EXPECT_GT(high, 0.69f);

  auto draw = [] {
    Random::Seed(7);
    // Braces fix the order of the three draws.
    return std::array{Random::Range(0, 1000), Random::Range(0, 1000), Random::Range(0, 1000)};
  };
  auto first = draw();
  EXPECT_EQ(draw(), first) << "a seed repeats the game";
  EXPECT_NE(first[0], first[1]);
}

}
