/*
 * Gives everything in the socket a new drawing order whenever something comes or goes: 0 for
 * dishes, and for the rest the height times 100, so 1.25 becomes 125.
 */
#include "locations/preschool/placing.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

void TYCPreschoolSortingInSocket::OnReceivedObject(TYSocket& sender, TYDraggableObject&) { Sort(sender); }
void TYCPreschoolSortingInSocket::OnRemovedObject(TYSocket& sender, TYDraggableObject&) { Sort(sender); }

void TYCPreschoolSortingInSocket::Sort(TYSocket& socket) {
  for (auto& toy : socket.Toys()) {
    bool isDish = HasWord(toy->object.name, "dish");
    StartRoutine(YSetOrder(toy, isDish ? 0 : static_cast<int>(toy->WorldPositionY() * 100)));
  }
}

// The socket itself sorts first.
Routine TYCPreschoolSortingInSocket::YSetOrder(Ref<TYDraggableObject> toy, int sorting) {
  co_await EndOfFrame();
  // By the end of the frame the toy may be gone or in another socket, whose order must stand.
  if (toy && toy->HoldingSocket() == Socket()) toy->SetSortingOrder(sorting);
}

}
