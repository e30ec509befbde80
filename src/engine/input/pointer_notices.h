#pragma once

namespace Tillory {

class SceneObject;
struct Touch;

// Tells a few objects directly that their collider was pressed or let go: OnPointerPressed(Vector2 place) goes to the
// front-most object under a finger that listens, OnPointerReleased(Vector2 place) to the same one wherever that finger
// lifts. Each finger presses for itself, also two on one object. The last thing that Touches::BeginFrame() does.
void SendPointerNotices();

// What such an object follows while it is dragged: the finger that pressed it last, of those that still do, or nullptr.
const Touch* FindPressing(const SceneObject& object);

}
