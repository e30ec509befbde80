#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/baked.h"

// What a name in content or in code means: one rule for the baker and the game.
namespace Tillory {

// "apps/home/" for all that lies in an app's folder; empty for what all apps share.
std::string_view AppFolderOf(std::string_view path);

// The paths that a name can stand for in an app's folder, or among what is shared: "toys/duck" for
// "pictures/toys/duck". A name that begins with "/" is a whole path in content/.
std::vector<std::string> PathsOfName(std::string_view name, AssetKind kind, std::string_view appFolder = "");

}
