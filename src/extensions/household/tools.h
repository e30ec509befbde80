#pragma once
#include "engine/engine.h"
#include "engine/physics/collider.h"

// What tools have in common.
namespace Tillory::Extensions {

// The front-most of all that can be touched at a point of the world, or none. What a finger holds is never found.
Ref<Collider> ColliderUnderTip(Vector2 tip);

// The same, if its object has a T: if (auto fire = UnderTip<TYEFire>(nozzle)) fire->Extinguish();
template <class T>
Ref<T> UnderTip(Vector2 tip) {
  auto collider = ColliderUnderTip(tip);
  return collider ? collider->GetComponent<T>() : nullptr;
}

// Only a room's ground counts: no point lies on a line.
bool IsFloorAt(Vector2 point);

// A progress that begins slowly and about doubles with each step. It is done at 1, and may end beyond it.
inline float DoubleProgress(float progress, float seconds = 1) {
  return progress + Clamp01(progress + Clock::FrameSeconds() / seconds);
}

}
