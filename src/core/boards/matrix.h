#pragma once
#include <array>

#include "engine/engine.h"

namespace Tillory {

// Sets up the board of the sliding circles: a channel along the top and four that hang from it.
class Matrix : public Behaviour {
 public:
  static inline std::array<std::array<bool, 11>, 7> freeMatrix{};  // rows of free cells, with a rim that never is

 private:
  void OnStarted() {
    freeMatrix = {};
    for (size_t column = 1; column < 10; ++column) {
      freeMatrix[1][column] = true;
      freeMatrix[2][column] = column % 2 == 0;
    }
  }
};

}
