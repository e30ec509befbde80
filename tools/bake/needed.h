#pragma once
#include "tools/bake/content_objects.h"

namespace Tillory {

// Names what content leaves empty of the members that are marked [[needed]]: none, "", [] or 0.
void CheckNeeded(const ContentComponent& component, std::string_view owner, const std::string& file, int line,
                 Faults& faults);
// The same for an object and all below it, as they stand in a room or are copied into one.
void CheckNeeded(const ContentNode& node, Faults& faults);

}
