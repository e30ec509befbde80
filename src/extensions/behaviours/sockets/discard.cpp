#include "extensions/behaviours/sockets/discard.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

void TYCHomeDiscard::OnStarted() {
  Release();  // the socket tells who is still there
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "the socket beside it")) return;
  HearComingAndGoing(*socket, *this, &TYCHomeDiscard::EmptyAndClose, &TYCHomeDiscard::Release);
}

void TYCHomeDiscard::EmptyAndClose(TYSocket&, TYDraggableObject& toy) {
  // What is dropped takes its own sockets along, and those stay as they are.
  for (auto& inner : toy.GetComponentsBelow<TYSocket>()) {
    if (!inner || !inner->transform.IsBelow(toy.transform) || !std::ranges::count(sockets, inner->socketTag)) continue;
    inner->DiscardAll();
    draggableSockets.push_back(inner);
  }
  Close();
}

void TYCHomeDiscard::Release() {
  SwitchColliders(true);
  draggableSockets.clear();
}

// What is saved of somebody travels to other apps, where no bed would open their hands again.
void TYCHomeDiscard::OnBeforeSave() {
  SwitchColliders(true);
  CallLater("Close", 0);
}

void TYCHomeDiscard::SwitchColliders(bool on) {
  for (auto& inner : draggableSockets) {
    if (inner) inner->SetCollider(on);
  }
}

void TYCHomeDiscardHoldObjects::OnPointerDown(Sender, Vector2) { TYCameraManager::Instance()->DropAllObjects(); }

}
