/*
 * Filters toys by name for a socket, hurries a dispenser's display while a toy comes back, and
 * gives a wig its support collider again.
 */
#include "locations/fashion_show/socket_helpers.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "extensions/behaviours/sockets/content_display.h"

namespace Tillory::Custom {

void TYCFashionShowAllowSocketWithName::OnStarted() { Guard(GetComponent<TYSocket>()); }

bool TYCFashionShowAllowSocketWithName::IgnoreThis(TYDraggableObject& toy, Vector2) {
  // The word may stand anywhere in the name, but its capitals must match.
  return toy.object.name.find(allowDraggableWithName) == std::string::npos;
}

void TYCAllowSocketWithName::OnStarted() {
  TYCFashionShowAllowSocketWithName::OnStarted();
  auto socket = GetComponent<TYSocket>();
  if (socket && FillFromParent(contentDisplay))
    socket->OnBeforeReceivedObject.Add(*this, &TYCAllowSocketWithName::HandleBeforeReceived);
}

void TYCAllowSocketWithName::HandleBeforeReceived() {
  if (!contentDisplay) return;
  // The old delay is saved only by the first toy. A second one within 0.15 seconds would otherwise
  // save 0.05, and the display would stay hurried for good.
  if (!std::exchange(isHurrying, true)) contentOldDelay = std::exchange(contentDisplay->delay, 0.05f);
  // Each toy starts the wait anew, so the delay returns 0.15 seconds after the last one.
  CancelCalls("ResetDelay");
  CallLater("ResetDelay", 0.15f);
}

void TYCAllowSocketWithName::ResetDelay() {
  isHurrying = false;
  if (contentDisplay) contentDisplay->delay = contentOldDelay;
}

void TYCFashionActivateWigSupportcoll::OnRemovedObject(TYSocket&, TYDraggableObject& wig) {
  if (auto foot = wig.Physics()->SupportCollider()) foot->SetEnabled(true);
}

}
