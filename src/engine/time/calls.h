#pragma once

namespace Tillory {

class Component;

// The frame's step for Component::CallLater and CallRepeatedly.
void RunDelayedCalls();
// Nothing to do: a call whose component is gone is dropped when it is due.
inline void ForgetCallsOf(Component&) {}

}
