#include "extensions/behaviours/sockets/discard.h"

#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

std::vector<Ref<TYSocket>> TYCHomeDiscard::SocketsOf(TYDraggableObject& toy) const {
  auto found = toy.GetComponentsBelow<TYSocket>();
  std::erase_if(found, [&](auto& inner) { return !std::ranges::count(sockets, inner->socketTag); });
  return found;
}

void TYCHomeDiscardHoldObjects::OnPointerDown(Sender, Vector2) { TYCameraManager::Instance()->DropAllObjects(); }

}
