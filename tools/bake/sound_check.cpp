/*
 * Measures a baked sound and puts its faults into words. FindSoundFault takes peak, strength and
 * loudness from the samples, decides from them whether the sound lies behind others, and holds it
 * to the limits of that kind. DescribeSound sets the measures in front of the same findings.
 */
#include "tools/bake/sound_check.h"

#include <numeric>

#include "tools/bake/loudness.h"

namespace Tillory {

// The floor of 1e-6 makes silence -120 dB instead of minus infinity.
static double Decibels(double share) { return 20 * std::log10(std::max(share, 1e-6)); }

static double Peak(std::span<const float> samples) {
  double peak = 0;
  for (float sample : samples) peak = std::max<double>(peak, std::abs(sample));
  return peak;
}

static double Strength(std::span<const float> part) {
  double power = std::transform_reduce(part.begin(), part.end(), 0., std::plus(), [](double x) { return x * x; });
  return std::sqrt(power / static_cast<double>(part.size()));
}

std::string FindSoundFault(const SoundFile& sound, bool isAnswer) {
  const std::vector<float> samples = sound.Samples();
  const int frequency = sound.Format().frequency;
  // The 20 ms at either end: 882 samples at 44,100 Hz, so less than 1,764 is too short. Strength
  // divides by the number of samples, so this is settled before it is called.
  const size_t edge = frequency / 50;
  if (sound.Format().channels != 1) return "has two channels: one is enough";
  if (samples.size() < 2 * edge) return "is too short to be heard";
  const std::span<const float> all = samples;
  const double peak = Peak(all), whole = Strength(all), first = Strength(all.first(edge)),
               last = Strength(all.last(edge));
  // Without a fade at either end a sound is taken for one that repeats.
  const bool goesRound = first > whole / 5 && last > whole / 5;
  const bool isBehind = !isAnswer && (goesRound || sound.Format().Seconds() > 3);
  // Rounded first, so that the limits agree with the numbers shown: -31.4 counts as -31 and
  // passes.
  const double heard = std::round(Loudness(all, frequency)), full = std::round(Loudness(all, frequency, false));
  const double quietest = isBehind ? -40 : -31, loudest = isBehind ? -30 : -21;

  // How sharply the wave bends where the end meets the beginning, and elsewhere.
  auto at = [&](size_t i) { return samples[i % samples.size()]; };
  // Zero on a straight line: 0.1, 0.2, 0.3 gives 0, but 0.1, 0.2, -0.3 gives 0.6. The index wraps,
  // so the last two places reach across the seam.
  auto bend = [&](size_t i) { return std::abs(at(i) - 2 * at(i + 1) + at(i + 2)); };
  float seam = std::max(bend(samples.size() - 1), bend(samples.size() - 2)), sharpest = 0;
  for (size_t i = edge; i < samples.size() - edge; ++i) sharpest = std::max(sharpest, bend(i));

  std::string faults;
  auto add = [&](const std::string& fault) { faults += (faults.empty() ? "" : "; ") + fault; };
  auto decibels = [](double number) { return std::to_string(std::lround(number)) + " dB"; };
  if (peak > 0.51) add("its peak is " + decibels(Decibels(peak)) + ", more than -6: two at once would distort");
  if (full - heard > 9) add("a tablet swallows " + decibels(full - heard) + " of it: give it overtones above 400 Hz");
  if (heard < quietest) add("is too quiet: heard at " + decibels(heard) + ", not " + decibels(quietest) + " or more");
  if (heard > loudest) add("is too loud: heard at " + decibels(heard) + ", not " + decibels(loudest) + " or less");
  // The second condition spares smooth sounds: with a peak of 0.3 and a sharpest bend of 0.001,
  // the seam must exceed 0.021, not just 0.0015.
  if (isBehind && seam > 1.5f * sharpest && seam > sharpest + peak / 15)
    add("clicks where it begins anew: make it twice as long, keep the second half");
  if (!isBehind && std::max(std::abs(samples.front()), std::abs(samples.back())) > 0.03 * peak)
    add("is cut off: let it fade");
  return faults;
}

std::string DescribeSound(const SoundFile& sound) {
  const std::vector<float> samples = sound.Samples();
  char text[80];
  std::snprintf(text, sizeof text, "%5.2f s, heard at %3.0f dB, peak %3.0f dB", sound.Format().Seconds(),
                samples.empty() ? -120. : Loudness(samples, sound.Format().frequency), Decibels(Peak(samples)));
  std::string faults = FindSoundFault(sound);
  return faults.empty() ? text : text + (": " + faults);
}

}
