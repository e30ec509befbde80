#pragma once
#include <string>
#include <vector>

namespace Tillory {

// The toymaker's orchestra: what a tune can be played on.
class Instruments {
 public:
  static std::vector<std::string> Names();
  // One note. What is struck or plucked fades by itself, and the length only counts for what is blown or bowed.
  static std::vector<float> Play(size_t instrument, int pitch, double seconds, int frequency);
};

}
