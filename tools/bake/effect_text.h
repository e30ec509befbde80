#pragma once
#include <optional>

#include "engine/objects/registry.h"
#include "tools/bake/text.h"

namespace Tillory {

// What changes over time is written short: 2, (1 3), {0=0 0.2=1 1=0}, white, [red blue]. This is the whole record that
// such a value stands for; nothing when it is written whole already, or makes no sense.
std::optional<TextValue> ExpandShortValue(const ClassInfo& type, const TextValue& value);

}
