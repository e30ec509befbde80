#pragma once
#include <functional>

#include "engine/objects/registry.h"
#include "tools/bake/text.h"

namespace Tillory {

// Calls found with what each RSceneObject and RComponent of a member's value names.
void ForEachKeptReference(const TypeInfo& type, const TextValue& value,
                          const std::function<void(const TextValue&)>& found);

}
