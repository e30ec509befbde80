#pragma once
#include <string>
#include <vector>

#include "tools/bake/cache.h"
#include "tools/bake/work.h"

namespace Tillory {

// Bakes all that lies in the given folders, each a content/ of its own, and returns everything that is wrong with it.
// The first is the game's, the others are the tests'. With any error the game keeps the rooms, prefabs and settings
// that it had.
std::vector<BakingError> BakeContent(const std::string& out, const std::vector<std::string>& folders,
                                     const BakeCache& cache = {});

}
