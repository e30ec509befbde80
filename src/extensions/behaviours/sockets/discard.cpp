#include "extensions/behaviours/sockets/discard.h"

#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

std::vector<Ref<TYSocket>> TYCHomeDiscard::SocketsOf(TYDraggableObject& toy) const {
  auto found = toy.GetComponentsBelow<TYSocket>();
  std::erase_if(found, [&](auto& inner) { return !std::ranges::count(sockets, inner->socketTag); });
  return found;
}

// Its own finger stays on it: that may still want to slide the room.
void TYCHomeDiscardHoldObjects::OnPointerDown(Sender, Vector2) {
  for (auto& held : TYCameraManager::Instance()->GetCurrentObjects()) {
    auto toy = held.As<TYDraggableObject>();
    if (toy) TYCameraManager::Instance()->DropDraggable(*toy);
    if (toy && !toy->transform.Parent()) toy->BeginDrop();
  }
}

}
