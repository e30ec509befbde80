#pragma once
#include "engine/objects/component.h"

namespace Tillory {

// A machine of states that content describes and events drive. So far there are no states: nothing comes of an event.
class StateMachine : public Behaviour {
 public:
  void Send(std::string_view /*event*/) {}
};

}
