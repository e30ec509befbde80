#pragma once
#include "core/sockets/socket.h"

namespace Tillory::Extensions {

// Who sits or lies in a place, also before it has its contents back, and while they are parked since nobody looks
// there; or none. Whoever hides a seat, or takes it along, asks this: a place that lets go of them has them back.
inline Ref<TYDraggableObject> Occupant(const Ref<TYSocket>& place) {
  auto toy = place ? place->FirstToy() : nullptr;
  return toy || !place ? toy : place->FirstChild();
}

}
