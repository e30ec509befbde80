#pragma once
#include "core/behaviour.h"

// What bags, suitcases and gift boxes have in common.
namespace Tillory::Extensions {

// Not people, pets, piles, big cakes, and nothing that things are packed into.
bool CanBePacked(const TYDraggableObject& toy);

// A container may be thrown away only when all this is so.
bool CanAllBeDestroyed(const TYSocket& socket);

// Takes what the socket holds out of play, and all that those toys carry.
void DestroyContents(TYSocket& socket);

// Lets a toy that has left a container fall, and not come to rest hidden behind it.
void DropInFront(TYDraggableObject& toy, TYDraggableObject& container);

}
