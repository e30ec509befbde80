/*
 * Computes single notes as samples of one channel, from a table that describes an orchestra mostly
 * by partials. Play() takes an entry by its position, turns the pitch into hertz and lets the
 * entry's kind decide: struck notes are fading sines added up, blown ones go round and round one
 * wave, and noises are filtered randomness. All three take their noise from a Breath that starts
 * with the same seed for each note, so equal arguments give equal samples. Nothing here limits the
 * sum to the range from -1 to 1.
 */
#include "tools/bake/instruments.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <cstdint>
#include <numbers>

namespace Tillory {

namespace {

constexpr double turn = 2 * std::numbers::pi;

// A part of the tone: how many times as high, how loud, and how soon it is gone at A4.
struct Partial {
  double ratio, level, seconds;
};

// The table fills this by position, so a member added in between shifts the values behind it.
// Strike() leaves vibrato, chorus and release unread, and Rustle() reads only attack, release and
// knockHertz.
struct Instrument {
  enum Kind { Struck, Blown, Noise };
  const char* name;
  Kind kind;
  std::vector<Partial> partials;
  double attack;     // seconds
  double knock = 0;  // of the mallet, the finger or the breath
  double knockHertz = 1000;
  double vibrato = 0;  // half tones
  double chorus = 0;   // half tones between its two reeds
  double release = 0.08;
};

// Those of a string: the first ones loudest, and the high ones gone first.
std::vector<Partial> String(int count, double dark, double seconds, double pluckedAt = 0.23) {
  std::vector<Partial> partials;
  for (int k = 1; k <= count; ++k) {
    // A partial that rests where the string is plucked stays silent: the harp, plucked at 0.4,
    // gets sin(5 * 0.4 * pi) = 0 for its fifth.
    double level = std::abs(std::sin(k * std::numbers::pi * pluckedAt)) / std::pow(k, dark);
    // Stiffness makes high partials sharp: the tenth is 10 * 1.02 = 10.2 times as high, and is
    // gone in a quarter of the time, as 10^0.6 = 3.98.
    partials.push_back({k * (1 + 0.0002 * k * k), level, seconds / std::pow(k, 0.6)});
  }
  return partials;
}

std::vector<Partial> Pipe(std::initializer_list<double> levels) {
  std::vector<Partial> partials;
  // The ratio is the count so far plus one, so a silent partial must be given as 0 to hold its
  // place, like the organ's seventh.
  for (double level : levels) partials.push_back({partials.size() + 1., level, 0});
  return partials;
}

const std::vector<Instrument>& All() {
  using enum Instrument::Kind;
  // The position in this list is the number that Play() takes, so an entry put in the middle
  // renumbers those after it.
  static const std::vector<Instrument> all{
      {"xylophone", Struck, {{1, 1, 0.9}, {3.95, 0.2, 0.22}, {9.2, 0.05, 0.06}}, 0.002, 0.16, 1500},
      {"marimba", Struck, {{1, 1, 1.3}, {3.98, 0.13, 0.3}, {9.6, 0.02, 0.08}}, 0.004, 0.08, 700},
      {"kalimba", Struck, {{1, 1, 1.5}, {2.01, 0.1, 0.8}, {5.9, 0.1, 0.14}}, 0.003, 0.12, 800},
      {"music-box", Struck, {{1, 1, 2.2}, {2.003, 0.1, 1.4}, {5.4, 0.07, 0.4}}, 0.002, 0.05, 2200},
      {"glockenspiel", Struck, {{1, 1, 2.1}, {2.76, 0.16, 0.7}, {5.4, 0.05, 0.25}}, 0.002, 0.05, 2500},
      {"toy-piano", Struck, {{1, 1, 1.1}, {2.02, 0.35, 0.7}, {3.1, 0.18, 0.45}, {4.3, 0.1, 0.3}}, 0.002, 0.14, 1100},
      {"guitar", Struck, String(10, 1.1, 1.7), 0.003, 0.05, 900},
      {"ukulele", Struck, String(9, 0.9, 0.85, 0.31), 0.002, 0.08, 1300},
      {"harp", Struck, String(8, 1.7, 2.4, 0.4), 0.004},
      {"pizzicato", Struck, String(8, 1.1, 0.42), 0.003, 0.12, 600},
      {"bass", Struck, String(12, 0.7, 1.2, 0.13), 0.005, 0.08, 500},
      {"whistle", Blown, Pipe({1, 0.05, 0.03}), 0.035, 0.035, 1800, 0.14},
      {"recorder", Blown, Pipe({1, 0.14, 0.2, 0.04, 0.05}), 0.022, 0.03, 1500, 0.05},
      {"flute", Blown, Pipe({1, 0.38, 0.14, 0.06, 0.02}), 0.045, 0.03, 1300, 0.12},
      {"clarinet", Blown, Pipe({1, 0.03, 0.5, 0.04, 0.26, 0.03, 0.12, 0.02, 0.05}), 0.03, 0.01, 900, 0.04},
      {"bassoon", Blown, Pipe({0.6, 1, 0.85, 0.6, 0.32, 0.2, 0.12, 0.06}), 0.025, 0.02, 600, 0.05},
      {"horn", Blown, Pipe({0.9, 1, 0.7, 0.42, 0.22, 0.12, 0.05}), 0.04, 0.01, 700, 0.06},
      {"accordion", Blown, Pipe({1, 0.7, 0.5, 0.38, 0.24, 0.18, 0.1, 0.08}), 0.035, 0.01, 900, 0, 0.13},
      {"organ", Blown, Pipe({1, 0.6, 0.12, 0.3, 0.02, 0.05, 0, 0.1}), 0.015, 0.05, 1600, 0, 0.04},
      {"fiddle", Blown, Pipe({1, 0.62, 0.5, 0.3, 0.26, 0.14, 0.1, 0.07}), 0.055, 0.015, 1500, 0.16},
      {"hum", Blown, Pipe({1, 0.45, 0.12, 0.04}), 0.11, 0.012, 700, 0.1, 0.11, 0.22},
      {"shaker", Noise, {}, 0.012, 1, 3400, 0, 0, 0.035},
      {"brush", Noise, {}, 0.02, 1, 1900, 0, 0, 0.08},
      {"wood-block", Struck, {{1.6, 1, 0.1}, {2.63, 0.5, 0.06}}, 0.001, 0.2, 1400},
      {"drum", Struck, {{0.5, 1, 0.28}, {0.8, 0.5, 0.2}, {1.3, 0.35, 0.12}}, 0.002, 0.5, 700},
  };
  return all;
}

// The same noise every time.
class Breath {
 public:
  Breath(double hertz, int frequency) : step(2 * std::sin(std::numbers::pi * hertz / frequency)) {}
  double operator()() {
    state = state * 6364136223846793005u + 1442695040888963407u;
    double noise = static_cast<double>(state >> 40) / (1 << 23) - 1;
    low += step * band;
    band += step * (noise - low - 0.8 * band);
    return band;
  }

 private:
  double step, low = 0, band = 0;
  uint64_t state = 7;
};

std::vector<float> Strike(const Instrument& instrument, double hertz, int frequency) {
  const double slower = std::pow(440 / hertz, 0.45);  // low notes ring for longer
  double longest = 0;
  for (auto& partial : instrument.partials) longest = std::max(longest, partial.seconds * slower);
  std::vector<float> samples(static_cast<size_t>(longest * frequency));
  for (auto& partial : instrument.partials) {
    const double pitch = partial.ratio * hertz;
    // Above half the sample rate a partial would fold back as a wrong, lower tone; 0.42 keeps some
    // distance from there.
    if (pitch > frequency * 0.42) continue;
    const double seconds = partial.seconds * slower;
    // Multiplying by this turns and fades the tone by one sample, without a sine for each. After
    // the partial's seconds exp(-6.9) = 0.001 of it is left.
    const auto turnAndFade = std::polar(std::exp(-6.9 / (seconds * frequency)), turn * pitch / frequency);
    std::complex<double> tone = partial.level;
    const size_t length = std::min(samples.size(), static_cast<size_t>(seconds * frequency));
    for (size_t i = 0; i < length; ++i, tone *= turnAndFade) samples[i] += static_cast<float>(tone.imag());
  }
  Breath finger(instrument.knockHertz, frequency);
  for (size_t i = 0; i < samples.size(); ++i) {
    double seconds = static_cast<double>(i) / frequency;
    if (seconds < 0.06) samples[i] += static_cast<float>(instrument.knock * 2 * finger() * std::exp(-seconds / 0.008));
    samples[i] *= static_cast<float>(std::min(1., seconds / instrument.attack));
  }
  return samples;
}

std::vector<float> Blow(const Instrument& instrument, double hertz, double seconds, int frequency) {
  seconds *= 0.92;  // a new breath for each note
  constexpr size_t size = 1024;
  // One turn of the wave, its beginning repeated as the last entry because the reading below also
  // takes the entry after. The ends meet only with whole ratios, as Pipe() makes them.
  std::vector<float> wave(size + 1);
  for (auto& partial : instrument.partials) {
    const double pitch = partial.ratio * hertz;
    if (pitch > 4500) continue;
    const double level = partial.level / (1 + std::pow(pitch / 2200, 2));  // small instruments, made of wood
    for (size_t i = 0; i <= size; ++i)
      wave[i] += static_cast<float>(level * std::sin(turn * partial.ratio * static_cast<double>(i) / size));
  }
  // A little longer than asked for when notes are short: half a second gives 0.46 + 0.08 = 0.54
  // with the default release.
  std::vector<float> samples(static_cast<size_t>((seconds + instrument.release) * frequency));
  const int reeds = instrument.chorus > 0 ? 2 : 1;
  double places[2] = {0, 0.37};
  Breath breath(instrument.knockHertz, frequency);
  for (size_t i = 0; i < samples.size(); ++i) {
    const double now = static_cast<double>(i) / frequency;
    const double sway = instrument.vibrato * std::min(1., now / 0.5) * std::sin(turn * 5.1 * now);
    double sum = 0;
    for (int reed = 0; reed < reeds; ++reed) {
      // The two reeds lie evenly around the pitch, for the accordion 0.065 half tones below and
      // above, so the note as a whole stays in tune.
      double bend = sway + (reeds > 1 ? instrument.chorus * (reed - 0.5) : 0);
      // The place is summed up step by step, not worked out from the time, since the wave would
      // jump whenever the pitch bends.
      places[reed] += hertz * std::exp2(bend / 12) / frequency;
      places[reed] -= std::floor(places[reed]);
      const double place = places[reed] * size;
      const auto before = static_cast<size_t>(place);
      sum += std::lerp(wave[before], wave[before + 1], static_cast<float>(place - static_cast<double>(before)));
    }
    const double chiff = instrument.knock * (1 + 4 * std::exp(-now / 0.03));
    const double swell = std::min(1., now / instrument.attack) * (0.55 + 0.45 * std::exp(-now / 0.5));
    // Stays 1 until the breath ends and falls to 0 during the release. It is squared below, so
    // halfway a quarter is left.
    const double end = std::clamp((seconds + instrument.release - now) / instrument.release, 0., 1.);
    samples[i] = static_cast<float>((sum / reeds * 0.6 + chiff * breath()) * swell * end * end);
  }
  return samples;
}

std::vector<float> Rustle(const Instrument& instrument, int frequency) {
  std::vector<float> samples(static_cast<size_t>((instrument.attack + instrument.release * 5) * frequency));
  Breath grains(instrument.knockHertz, frequency);
  for (size_t i = 0; i < samples.size(); ++i) {
    // Zero is the loudest moment, so times are negative during the attack.
    const double now = static_cast<double>(i) / frequency - instrument.attack;
    const double loudness = now < 0 ? 1 + now / instrument.attack : std::exp(-now / instrument.release);
    samples[i] = static_cast<float>(grains() * loudness);
  }
  return samples;
}

}

std::vector<std::string> Instruments::Names() {
  std::vector<std::string> names;
  for (auto& instrument : All()) names.push_back(instrument.name);
  return names;
}

std::vector<float> Instruments::Play(size_t instrument, int pitch, double seconds, int frequency) {
  // The number isn't checked here: it must be below the size of Names().
  const Instrument& played = All()[instrument];
  // Pitches count half tones, with 69 for A4: 81 gives 880 Hz and 60 gives 261.6 Hz.
  const double hertz = 440 * std::exp2((pitch - 69) / 12.);
  switch (played.kind) {
    case Instrument::Struck:
      return Strike(played, hertz, frequency);
    case Instrument::Blown:
      return Blow(played, hertz, seconds, frequency);
    case Instrument::Noise:
      return Rustle(played, frequency);
  }
  return {};
}

}
