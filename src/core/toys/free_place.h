#pragma once

namespace Tillory {
class Collider;
}

namespace Tillory::Core {

class TYDraggableObject;

enum class PutDown { ByProp, ByHand };

// Whatever puts a toy down by itself calls this: as soon as the toy lies still, it goes beside what it would hide. Toys
// that BeginDrop lets fall, or that a socket discards, do so already, and so do those that a hand has let go: they stay
// where one sees them and what they stand before.
void StepAside(TYDraggableObject& toy, PutDown by = PutDown::ByProp);
void StandAside(TYDraggableObject& toy);  // at once: it lies still, and nobody has seen it there
// Nor does anybody go on standing before who has just sat down. Who has sat there before a restart sends nobody away.
void MakeRoomFor(TYDraggableObject& sitter, bool isNew);

// Where a toy that lies on something hides no other one, and can be touched itself: its own x in the world, or that of
// the nearest such place on the same ground, or else beside a full board, within the room. Its own, too, if there
// is none. What a hand has put down on a board may go behind the others instead, and stay.
float FindFreePlace(TYDraggableObject& toy, PutDown by = PutDown::ByProp);
// The same between the sides of an area, for what floats or lies in it.
float FindFreePlace(TYDraggableObject& toy, const Collider& area, PutDown by = PutDown::ByProp);

}
