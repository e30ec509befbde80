/*
 * Passes toys along a row of sockets: what lands on this cube goes on to the first free place, and
 * a place that becomes free can draw in the cube itself.
 */
#include "locations/preschool/cubes.h"

#include "core/sockets/socket.h"

namespace Tillory::Custom {

void TYCPreschoolPlaceCube::OnStarted() {
  auto own = GetComponentBelow<TYSocket>();
  if (!Needs(own, "a socket of its own")) return;
  own->OnReceivedObject.Add(*this, &TYCPreschoolPlaceCube::HandleOnRecieved);
  for (auto& place : sockets) {
    if (place) place->OnRemovedObject.Add(*this, &TYCPreschoolPlaceCube::HandleOnRemove);
  }
}

Ref<TYSocket> TYCPreschoolPlaceCube::FirstFreePlace() const {
  constexpr float farthest = 10;  // elsewhere it would fly out of sight
  auto free = std::ranges::find_if(sockets, [&](auto& place) {
    return place && place->Toys().empty() && Distance(place->WorldPosition(), WorldPosition()) < farthest;
  });
  return free == sockets.end() ? nullptr : *free;
}

void TYCPreschoolPlaceCube::HandleOnRecieved(TYSocket& own, TYDraggableObject& toy) {
  if (!own.IsPlayingSoundThisReceive()) return;  // it lay there when the game was left
  auto place = FirstFreePlace();
  // The removal comes last, so a toy leaves this cube only after the place has agreed to take it.
  if (!place || !place->CanRecieve(toy) || !own.Remove(toy)) return;
  place->Receive(toy);
}

void TYCPreschoolPlaceCube::HandleOnRemove() {
  auto own = GetComponentBelow<TYSocket>();
  auto cube = GetComponent<TYDraggableObject>();
  auto place = FirstFreePlace();
  // Only a loaded cube moves up, and not while it is in motion or already stands in a socket.
  if (!own || own->Toys().empty() || !cube || !place || cube->IsMoving() || cube->HoldingSocket()) return;
  place->Receive(cube);
}

}
