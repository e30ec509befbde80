#pragma once
#include "core/pool/click_spawner.h"

// What pets leave on a lawn.
namespace Tillory::Extensions {

// A toy belongs to a ground as if it had been put down there.
void PutOnGround(TYDraggableObject& toy, const Ref<Transform>& ground);

// Lays a heap where a pet stands. Fingers can't pick it up. None when the spawner has no other.
Ref<TYDraggableObject> LeaveHeap(TYClickSpawner& heaps, TYDraggableObject& pet, const Ref<Transform>& ground,
                                 Vector2 offset = {});

}
