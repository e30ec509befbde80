/*
 * Finds where a floor ends to the right and makes the motion that carries a toy along it at an
 * even speed.
 */
#include "extensions/behaviours/motion/rolling.h"

#include "core/toys/draggable.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

float RightEndOfFloor(const Collider& floor, Vector2 from) {
  if (!dynamic_cast<const PolygonCollider*>(&floor)) return floor.Bounds().Max().x;
  while (floor.Contains(from)) from.x += 0.25f;
  return from.x;
}

Motion RollTo(TYDraggableObject& toy, float x, float speed) {
  // Within 0.1 of the goal a toy keeps its own x and takes no time; from 2 to 5 at speed 1.5 it
  // takes 2 seconds.
  float from = toy.WorldPositionX(), to = std::abs(x - from) > 0.1f ? x : from;
  return Over(toy, std::abs(to - from) / speed,
              [toy = Ref(toy), from, to](float share) { toy->SetWorldPositionX(Lerp(from, to, share)); });
}

}
