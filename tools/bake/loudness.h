#pragma once
#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <span>
#include <vector>

namespace Tillory {

// A filter of second order, as in every textbook.
class Biquad {
 public:
  enum Kind { HighPass, HighShelf };
  Biquad(Kind kind, double hertz, double quality, double frequency, double decibels = 0) {
    double k = std::tan(std::numbers::pi * hertz / frequency), all = 1 + k / quality + k * k;
    double high = std::pow(10, decibels / 20), middle = std::pow(high, 0.4996667741545416);
    if (kind == HighPass) {
      b0 = b2 = 1 / all, b1 = -2 / all;
    } else {
      b0 = (high + middle * k / quality + k * k) / all;
      b1 = 2 * (k * k - high) / all;
      b2 = (high - middle * k / quality + k * k) / all;
    }
    a1 = 2 * (k * k - 1) / all;
    a2 = (1 - k / quality + k * k) / all;
  }
  double operator()(double x) {
    double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    x2 = x1, x1 = x, y2 = y1, y1 = y;
    return y;
  }

 private:
  double b0, b1, b2, a1, a2, x1 = 0, x2 = 0, y1 = 0, y2 = 0;
};

// How loud each fifth of a second is heard, a hundredth of a second apart, in decibels below a full-scale tone: after
// ITU-R BS.1770. A tablet's speaker leaves 12 decibels less of the low notes for each octave below 500 Hz.
inline std::vector<double> LoudnessOverTime(std::span<const float> samples, int frequency, bool onTablet = true) {
  Biquad head(Biquad::HighShelf, 1681.974450955533, 0.7071752369554196, frequency, 3.999843853973347);
  Biquad ear(Biquad::HighPass, 38.13547087602444, 0.5003270373238773, frequency);
  Biquad tablet(Biquad::HighPass, 500, std::numbers::sqrt2 / 2, frequency);
  const size_t step = frequency / 100, window = 20;
  std::vector<double> powers(window), loudness;  // of each step
  for (size_t i = 0; i < samples.size() + window * step; ++i) {
    if (i % step == 0) powers.push_back(0);
    double sample = i < samples.size() ? samples[i] : 0;
    sample = ear(head(onTablet ? tablet(sample) : sample));
    powers.back() += sample * sample;
    if ((i + 1) % step != 0) continue;
    double mean = std::accumulate(powers.end() - window, powers.end(), 0.) / static_cast<double>(window * step);
    loudness.push_back(10 * std::log10(std::max(mean, 1e-12)) - 0.691);
  }
  return loudness;
}

// That of its loudest moment.
inline double Loudness(std::span<const float> samples, int frequency, bool onTablet = true) {
  return std::ranges::max(LoudnessOverTime(samples, frequency, onTablet));
}

}
