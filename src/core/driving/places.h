#pragma once
#include "engine/engine.h"

// Where things are, for those who drive the game from outside.
namespace Tillory::Core {

class TYDraggableObject;

// ---- Rooms and the camera

std::string CurrentRoomName();
// To the middle of the room of that name, or else to where that object is in view. Both throw when there is no such.
void GoToNamed(std::string_view name);
void GoToThing(SceneObject& thing);
// Who is parked from this room stands in it again, for a second at least. It may also be something that they have.
void BringBack(SceneObject& thing);
// As far as the room lets the camera go.
void LookAt(float x);
// The camera can show it without leaving the room.
bool IsWithinReach(Vector2 point);
// So far from the edges of the screen that a finger there doesn't move the camera.
bool IsWellInView(float x, float margin);
// The room from limit to limit, as a PNG file.
std::string TakePanorama();

// ---- Things

// As FindNamed, but what is in the camera's room comes first. Throws when there is none.
SceneObject& FindNear(std::string_view path);
// Its own trigger or rectangle, else its pictures, else its colliders, else its pivot.
Bounds MeasureThing(SceneObject& thing);
// Points all over an area, from its middle outwards.
std::vector<Vector2> SpreadOver(const Bounds& area);
// Where the pivot of a toy in the hand has to be for a target. The grip leads from the finger to that pivot.
Vector2 FindPlaceAt(SceneObject& target, TYDraggableObject& toy, Vector2 grip, bool prefersRegions);

}
