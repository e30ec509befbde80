#include "locations/bakery/socket_filters.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom::Bakery {

void TYCSocketAcceptByString::OnCreated() { Guard(GetComponent<TYSocket>()); }

bool TYCSocketAcceptByString::IgnoreThis(TYDraggableObject& toy, Vector2) {
  std::string name = ToLower(toy.object.name);
  return std::ranges::none_of(types, [&](auto& word) { return name.find(ToLower(word)) != std::string::npos; });
}

void TYCDestroyDraggableOnReceive::OnStarted() {
  if (!socket) Fill(socket);
  SwallowAllOf(socket);
}

}
