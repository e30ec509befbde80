#pragma once

namespace Tillory {

class Component;

// The frame's step for Component::CallLater and CallRepeatedly.
void RunDelayedCalls();

}
