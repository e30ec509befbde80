#include "locations/home/destroy_socket.h"

#include "core/sockets/socket.h"

namespace Tillory::Custom {

void TYCHomeDestroySocket::OnStarted() { SwallowAllOf(GetComponent<TYSocket>()); }

}
