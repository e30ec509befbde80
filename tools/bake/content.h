#pragma once
#include <string>
#include <vector>

#include "tools/bake/work.h"

namespace Tillory {

// Bakes all that lies in the given folders, each a content/ of its own, and returns everything that is wrong with it.
// With any error the game keeps the rooms, prefabs and settings that it had.
std::vector<BakingError> BakeContent(const std::string& out, const std::vector<std::string>& folders);

}
