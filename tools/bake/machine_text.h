#pragma once
#include "engine/objects/registry.h"
#include "tools/bake/text.h"

namespace Tillory {

class Faults;

// Turns the text of a machine into that of the settings that it stands for: a MachinePlan. content/README.md describes
// it.
void ReadMachine(TextFile& file, Faults& faults);

// The objects and assets that a machine's variables begin with. ReadMachine() must be done with the text.
struct MachineReference {
  const ClassInfo* type;
  const TextValue* value;  // in the file
};
std::vector<MachineReference> FindMachineReferences(const TextFile& file);

}
