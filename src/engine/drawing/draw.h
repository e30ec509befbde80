#pragma once

namespace Tillory {

class SceneObject;

// The frame's drawing: finds out what each camera sees, draws it if somebody looks, and tells those that came into
// view or left it.
void DrawFrame();
void DrawFrame(bool isWanted);

// Draws what the last frame would have shown, if nobody looked then.
void DrawMissing();

// Above 0 when the first object is drawn in front of the second, below 0 when behind it, 0 when neither is so.
int CompareDrawn(const SceneObject& object, const SceneObject& other);

}
