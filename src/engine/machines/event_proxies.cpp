/*
 * Passes an event to the machines listed, or to all those beside the proxy when none are, skipping
 * references that are empty.
 */
#include "engine/machines/event_proxies.h"

namespace Tillory {

void StateMachineProxy::Forward(const Component& proxy, const std::vector<Ref<StateMachine>>& machines,
                                std::string_view event) {
  if (!proxy.IsEnabled()) return;  // contacts are told to disabled ones too
  for (auto& machine : machines.empty() ? proxy.GetComponents<StateMachine>() : machines) {
    if (machine) machine->Send(event);
  }
}

}
