/*
 * Checks numbers against a range and draws them at random. Randomizer's draws all come from
 * randomNr: getRandom keeps the drawn numbers in asked and counts left down until reset begins
 * anew, while getSemi and the repeating draw change only lastNumber.
 */
#include "core/random_numbers.h"

#include <charconv>
#include <stdexcept>

#include "engine/engine.h"

namespace Tillory {

NumberRange::NumberRange(int min, int max, std::string name) : name(std::move(name)), nrMin(min), nrMax(max) {
  if (min == max) throw std::invalid_argument("Minimum and maximum cannot be equal!");
}

bool NumberRange::verify(int nr, ComparisonMethod method) const {
  switch (method) {
    case ComparisonMethod::EQ_MIN_ONLY:
      return nrMin <= nr && nr < nrMax;
    case ComparisonMethod::EQ_MAX_ONLY:
      return nrMin < nr && nr <= nrMax;
    case ComparisonMethod::EQ_NONE:
      return nrMin < nr && nr < nrMax;
    case ComparisonMethod::EQ:
      return nrMin <= nr && nr <= nrMax;
  }
  throw std::invalid_argument("Bad comparison method!");
}

std::vector<int> NumberRange::getArray() const {
  std::vector<int> all;
  for (int number = std::min(nrMin, nrMax); number <= std::max(nrMin, nrMax); ++number) all.push_back(number);
  return all;
}

std::string NumberRange::ToString() const { return Text("[", nrMin, "-", nrMax, "]"); }

static const std::string allNumbersDrawn =
    "You have generated all numbers between min and max, call reset if you want to begin again.";

int Randomizer::getRandom() {
  // Without this check the loop below would never end, as every number would already be in asked.
  if (left < 1) throw std::out_of_range(Text(allNumbersDrawn, "(", min, ",", max, ")"));
  do {
    lastNumber = randomNr(min, max);
  } while (std::find(asked.begin(), asked.end(), lastNumber) != asked.end());
  asked.push_back(lastNumber);
  --left;
  return lastNumber;
}

int Randomizer::getRandom(bool repeat) {
  if (repeat) return lastNumber = randomNr(min, max);
  if (left < 1) throw std::out_of_range(allNumbersDrawn);
  return getRandom();
}

int Randomizer::getSemi() {
  int before = lastNumber;
  do {
    // With equal bounds there is no other number, so the repeat is accepted.
    lastNumber = randomNr(min, max);
  } while (lastNumber == before && min != max);
  return lastNumber;
}

void Randomizer::reset() {
  asked.clear();
  // Both bounds count: from 1 to 6 there are 6 draws. lastNumber stays, so getSemi still avoids
  // it.
  left = std::abs(max - min) + 1;
}

int Randomizer::randomNr(int min, int max) {
  // Rounding to the nearest gives each bound half an interval: from 1 to 3, a share of 0.2 gives
  // 1.4 and so 1, and 0.6 gives 2.2 and so 2.
  return static_cast<int>(std::lrint(min + static_cast<double>(Random::Share()) * (max - min)));
}

int Randomizer::normalizeFloat(float value, int decimals) {
  char digits[64];
  std::string text(digits, std::to_chars(digits, std::end(digits), value, std::chars_format::fixed).ptr);
  size_t point = text.find('.');
  std::string after = point == std::string::npos ? "0" : text.substr(point + 1);
  // Pads or cuts, without rounding: for 2 places, 1.5 gives "150" and 1.239 gives "123".
  after.resize(static_cast<size_t>(decimals), '0');
  text = text.substr(0, point) + after;
  int number = 0;
  // When the digits don't fit an int, number stays 0.
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

}
