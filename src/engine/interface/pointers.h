#pragma once
#include "engine/math.h"

namespace Tillory {

class SceneObject;

// A finger on an element of the interface, or the mouse. The nearest object on or above the touched one hears it by
// methods of these names, of any of its enabled components:
//   OnPointerDown(const Pointer&)
//   OnPointerUp     lifted, wherever that is
//   OnPointerClick  lifted over the element that was pressed
//   OnPointerExit   has left it
//   OnPointerDrag   every frame from the press on; `moved` is nothing until it is clear that this is no tap
struct Pointer {
  int id = 0;        // of the finger; -1 is the mouse
  Vector2 position;  // in pixels of the screen
  Vector2 world;     // on the canvas
  Vector2 moved;     // on the canvas, since the last frame
};

// Once a frame, before any game code.
void HandleInterfacePointers();

// The one that a touch would find now, or nullptr.
SceneObject* FindInterfaceElement(Vector2 pixel);
// As it was found out when the frame began.
bool IsOverInterfaceElement(int fingerId, Vector2 position);

}
