#pragma once
#include <map>
#include <string_view>

namespace Tillory {

struct ClassInfo;

// The classes that belong to one location, each with its folder below src/locations. They come with all classes, out of
// the generated tables.
const std::map<const ClassInfo*, std::string_view>& ClassesOfLocations();

}
