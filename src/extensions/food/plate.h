#pragma once
#include "core/sockets/socket.h"

namespace Tillory::Extensions {

// Makes the socket on its object a plate. The toy that is carried lies two objects above it.
class TYEPlate : public TYBehaviour {
 public:
  Ref<TYSocket> PlateSocket() const { return GetComponent<TYSocket>(); }
};

}
