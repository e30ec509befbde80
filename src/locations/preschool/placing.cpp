#include "locations/preschool/placing.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

void TYCPreschoolSortingInSocket::OnReceivedObject(TYSocket& sender, TYDraggableObject&) { Sort(sender); }
void TYCPreschoolSortingInSocket::OnRemovedObject(TYSocket& sender, TYDraggableObject&) { Sort(sender); }

void TYCPreschoolSortingInSocket::Sort(TYSocket& socket) {
  for (auto& toy : socket.Toys()) {
    std::string name = toy->object.name;
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    StartRoutine(
        YSetOrder(toy, name.find("dish") != std::string::npos ? 0 : static_cast<int>(toy->WorldPositionY() * 100)));
  }
}

// The socket itself sorts first.
Routine TYCPreschoolSortingInSocket::YSetOrder(Ref<TYDraggableObject> toy, int sorting) {
  co_await EndOfFrame();
  if (toy && toy->HoldingSocket() == Socket()) toy->SetSortingOrder(sorting);
}

}
