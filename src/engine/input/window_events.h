#pragma once
#include <cstdint>
#include <vector>

namespace Tillory {

// What the system says about the window as a whole.
enum class WindowNotice : uint8_t { Quit, Focused, Unfocused, Minimised, Restored, Resized, Uncovered };

// Empties the system's queue of events, once a frame before Touches::BeginFrame(). Fingers, mouse and keys go to the
// touches; the rest is returned in the order in which it came.
std::vector<WindowNotice> ReadWindowEvents();

}
