#pragma once

namespace Tillory {
class Collider;
}

namespace Tillory::Core {

class TYDraggableObject;

// Whatever puts a toy down by itself calls this: as soon as the toy lies still, it goes beside what it would hide. Toys
// that BeginDrop lets fall, or that a socket discards, do so already.
void StepAside(TYDraggableObject& toy);

// Where a toy that lies on something hides no other one, and can be touched itself: its own x in the world, or that of
// the nearest such place on the same ground, or else beside a full board, within the room. Its own, too, if there
// is none.
float FindFreePlace(TYDraggableObject& toy);
// The same between the sides of an area, for what floats or lies in it.
float FindFreePlace(TYDraggableObject& toy, const Collider& area);

}
