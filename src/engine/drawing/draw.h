#pragma once

namespace Tillory {

// The frame's drawing: finds out what each camera sees, draws it if somebody looks, and tells those that came into
// view or left it.
void DrawFrame();
void DrawFrame(bool isWanted);

// Draws what the last frame would have shown, if nobody looked then.
void DrawMissing();

}
