#pragma once
#include <string>
#include <vector>

namespace Tillory {

// Whole numbers from one bound to the other.
class NumberRange {
 public:
  enum class ComparisonMethod { EQ_MIN_ONLY, EQ_MAX_ONLY, EQ_NONE, EQ };  // which bounds belong to it

  std::string name = "unnamed";

  NumberRange() = default;
  NumberRange(int min, int max, std::string name = "unnamed");  // an error when they are equal
  int Min() const { return nrMin; }
  int Max() const { return nrMax; }
  bool verify(int nr, ComparisonMethod method = ComparisonMethod::EQ) const;
  std::vector<int> getArray() const;  // upwards, both bounds included
  std::string ToString() const;

 private:
  int nrMin = 0, nrMax = 1;
};

// Draws whole numbers between two bounds, both included, without repeating one. The bounds themselves come half as
// often.
class Randomizer {
 public:
  Randomizer(int min, int max) : min(min), max(max) { reset(); }
  explicit Randomizer(const NumberRange& range) : Randomizer(range.Min(), range.Max()) {}

  int Minimum() const { return min; }
  int NrLeft() const { return left; }

  int getRandom();             // an error when all have been drawn
  int getRandom(bool repeat);  // when it may repeat, the draw doesn't count
  int getSemi();               // any but the last one
  void reset();

  static int randomNr(int min, int max);
  // The digits of a number with so many places after the point: 150 for 1.5 and 2.
  static int normalizeFloat(float value, int decimals);

 private:
  int min, max;
  int left = 0;
  int lastNumber = -999999;
  std::vector<int> asked;
};

}
