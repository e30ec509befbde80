#pragma once
#include "core/toys/draggable.h"
#include "extensions/household/tools.h"

namespace Tillory::Custom {

// What a tool of the garage is held over: the component on what lies there or above that, or none. At its tip, or else
// below the rest of it. The layers are "CarBody" for a car's whole outline, "CarTest" for what can be examined, and
// "CarFunnel".
//
//   if (auto car = FindBelowTool<TYCGarageCarTire>(*Draggable(), nozzle->Position(), "CarBody")) ...
template <class T>
Ref<T> FindBelowTool(const TYDraggableObject& tool, Vector2 tip, std::string_view layer) {
  for (auto& found : {Extensions::AllUnderTip(tip, layer), Extensions::AllUnderTool(tool, tip, layer)}) {
    for (auto& collider : found) {
      if (auto part = collider->GetComponentAbove<T>()) return part;
    }
  }
  return nullptr;
}

}
