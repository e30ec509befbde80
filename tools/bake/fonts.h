#pragma once
#include <string>
#include <vector>

#include "tools/bake/cache.h"
#include "tools/bake/work.h"

namespace Tillory {

// A font of the game: where it is described, and the installed files that it consists of, the preferred one first.
struct FontSource {
  std::string file;
  int line = 0;
  std::vector<std::string> faces;
};

// Cuts the files to the characters that occur in the given texts: rooms, prefabs, settings and tables of languages.
// Those of European alphabets always stay, since numbers and names are also made while the game runs.
std::vector<BakingError> BakeFonts(const std::string& out, const std::vector<FontSource>& fonts,
                                   const std::vector<std::string>& texts, const BakeCache& cache);

}
