#pragma once
#include "engine/physics/queries.h"

namespace Tillory::Custom {

// What a tool of the garage is held over: the component on what lies in front there, or above that, or none. The layers
// are "CarBody" for a car's whole outline, "CarTest" for what can be examined, and "CarFunnel".
//
//   if (auto car = FindBelowTool<TYCGarageCarTire>(nozzle->Position(), "CarBody")) ...
template <class T>
Ref<T> FindBelowTool(Vector2 place, std::string_view layer) {
  auto found = Physics::OverlapPoint(place, Layers::Mask(layer));
  return found ? found->GetComponentAbove<T>() : nullptr;
}

}
