#pragma once
#include "core/behaviour.h"
#include "engine/time/tween.h"

// What both disc players do with the disc in their socket. Places are in the socket's own space, and its toys don't
// glide. A disc is inside as long as no finger can take it; saves keep that with its collider.
namespace Tillory::Custom::Apartment::DiscSlot {

// What isn't called "CD" falls out again.
bool ThrowsOut(TYSocket& slot, TYDraggableObject& toy);
// Draws in a disc that the socket has received. One that it only tells of again is put where it was. True when inside.
bool Takes(TYSocket& slot, TYDraggableObject& disc, const Vector3& inside, const Vector3& outside);
// Whoever calls it says when the disc can be taken again, with Unlock.
void SlideOut(TYDraggableObject& disc, const Vector3& outside, TweenSettings how);
void Unlock(TYDraggableObject& disc);
// It slides no further, and can be taken. For a disc that leaves the socket.
void Release(TYDraggableObject& disc);

}
