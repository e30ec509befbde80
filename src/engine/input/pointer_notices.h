#pragma once

namespace Tillory {

// Tells a few objects directly that their collider was pressed or let go: OnPointerPressed(Vector2 place) goes to the
// front-most object under the pointer that listens, OnPointerReleased(Vector2 place) to the same one wherever the
// finger lifts. The last thing that Touches::BeginFrame() does.
void SendPointerNotices();

}
