/*
 * Keeps a lid's two pictures in step with isOpen and shuts it by a delayed call. A toy held over
 * the socket opens it, and its leaving or landing starts half a second of grace. A tap toggles the
 * lid and allows a full second.
 */
#include "locations/beach/trash_can.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"

namespace Tillory::Custom::Beach {

constexpr float volume = 0.8f;

void TYCBeachTrashCanWithLid::OnStarted() {
  openController.SetVolume(volume);
  closeController.SetVolume(volume);
  ShowLid(false);
  socket->OnDraggableEnterOverMe.Add(*this, &TYCBeachTrashCanWithLid::HandleOnDraggableEnterOverMe);
  socket->OnDraggableExitOverMe.Add(*this, &TYCBeachTrashCanWithLid::HandleOnDraggableExitOverMe);
  socket->OnReceivedObject.Add(*this, &TYCBeachTrashCanWithLid::HandleOnReceivedObject);
  clickable->OnPointerUp.Add(*this, &TYCBeachTrashCanWithLid::HandleOnPointerUp);
}

void TYCBeachTrashCanWithLid::HandleOnDraggableEnterOverMe() {
  // Cancelling comes before the check, so that a toy brought back in time keeps an open lid from
  // falling.
  CancelCalls();
  if (isOpen) return;
  ShowLid(true);
  openController.KeepPlaying();
}

void TYCBeachTrashCanWithLid::CloseSoon() {
  CancelCalls();
  if (isOpen) CallLater("CloseLid", 0.5f);
}

// A lid that a tap has shut falls audibly when its time has come.
void TYCBeachTrashCanWithLid::HandleOnPointerUp() {
  ShowLid(!isOpen);
  if (!isOpen) return;
  CancelCalls();
  CallLater("CloseLid", 1);
  openController.KeepPlaying();
}

void TYCBeachTrashCanWithLid::CloseLid() {
  ShowLid(false);
  closeController.KeepPlaying();
}

void TYCBeachTrashCanWithLid::ShowLid(bool open) {
  isOpen = open;
  closedState->object.SetActive(!open);
  opennedState->object.SetActive(open);
}

}
