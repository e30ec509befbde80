#pragma once
#include "save/rooms/static_savers.h"

namespace Tillory {
class StateMachine;
}

namespace Tillory::Custom {

// What the machine on its object remembers, of the kinds that are switched on, and the state that it is in.
class StateMachineSaver : public StaticSaverBase {
 public:
  bool saveState = false;
  bool saveInt = false;
  bool saveBool = false;
  bool saveFloat = false;
  bool saveString = false;
  bool saveVector2 = false;
  bool saveVector3 = false;
  bool saveColor = false;

  std::string GetData() override;
  void SetData(std::string_view data) override;

 private:
  void OnCreated() override;
  Ref<StateMachine> _stateMachine;
};

}
