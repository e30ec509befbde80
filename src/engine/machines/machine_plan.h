#pragma once
#include "engine/content/asset.h"
#include "engine/content/made_object.h"
#include "engine/machines/machine_variable.h"

namespace Tillory {

struct MachineTransition {
  std::string state;
  std::string event;     // none: as soon as the condition holds
  std::string variable;  // none: without a condition
  MachineValue value;    // a number or a text
};

struct MachineState {
  std::string name;
  std::string next;  // when all its actions are done
  std::vector<MadeObject> actions;
  std::vector<MachineTransition> transitions;
};

// What a machine of some kind remembers and does. Content describes it; any number of machines work by it.
class MachinePlan : public Asset {
 public:
  std::vector<MachineVariable> variables;
  std::vector<MachineState> states;            // it begins in the first one
  std::vector<MachineTransition> transitions;  // from every state

  int FindState(std::string_view name) const;  // or -1
};

}
