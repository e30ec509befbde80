#pragma once
#include "core/behaviour.h"
#include "core/toys/tags.h"
#include "engine/physics/collider.h"

// What tools have in common.
namespace Tillory::Extensions {

// All that lies on a layer at a point of the world, the front-most first.
std::vector<Ref<Collider>> AllUnderTip(Vector2 tip, std::string_view layer = "L_INTERACTIVE");
// The same below a whole tool in the hand, also between its grip and its tip: children hold it anywhere.
std::vector<Ref<Collider>> AllUnderTool(const TYDraggableObject& tool, Vector2 tip,
                                        std::string_view layer = "L_INTERACTIVE");

template <class T>
Ref<T> FirstWith(const std::vector<Ref<Collider>>& found) {
  for (auto& collider : found) {
    if (auto part = collider->GetComponent<T>()) return part;
  }
  return nullptr;
}

// The T that a tool works on: at its tip, or else below the rest of it. What lies before that and is none, such as a
// wire before flames, is looked past:
//   if (auto fire = UnderTool<TYEFire>(*Draggable(), nozzle)) fire->Extinguish();
template <class T>
Ref<T> UnderTool(const TYDraggableObject& tool, Vector2 tip) {
  auto part = FirstWith<T>(AllUnderTip(tip));
  return part ? part : FirstWith<T>(AllUnderTool(tool, tip));
}

// The front-most of these sockets that has the tag, or none.
Ref<TYSocket> SocketFor(const TYTagsDefinitions::SensitiveType& tag, const std::vector<Ref<Collider>>& found);

// Only a room's ground counts: no point lies on a line.
bool IsFloorAt(Vector2 point);

// A progress that begins slowly and about doubles with each step. It is done at 1, and may end beyond it.
inline float DoubleProgress(float progress, float seconds = 1) {
  return progress + Clamp01(progress + Clock::FrameSeconds() / seconds);
}

}
