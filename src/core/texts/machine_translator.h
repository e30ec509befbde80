#pragma once
#include "core/behaviour.h"
#include "engine/machines/state_machine.h"

namespace Tillory {

// Puts a text of the language tables into a variable of the machine beside it.
class UserInterfaceTranslatorStateMachine : public Core::TYBehaviour {
 public:
  std::string key;
  std::string variableName;
  [[not_saved]] Ref<StateMachine> comp;

 private:
  void OnCreated() { Fill(comp); }
  void OnStarted();
};

}
