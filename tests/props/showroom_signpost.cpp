/*
 * Sets both arrows from the room's index in the table, whose ends are joined.
 */
#include "tests/props/showroom_signpost.h"

#include "core/rooms/room.h"

namespace Tillory::Test {

void ShowroomSignpost::OnStarted() {
  auto& table = *TYGeneralGameManager::Instance();
  auto rooms = std::span(table.rooms).subspan(1);  // without the title
  auto here = static_cast<size_t>(table.ReturnReferencedRoom(GetComponentAbove<TYRoom>()->RoomTag) - rooms.data());
  // Adding the size first keeps the unsigned index from going below zero: (0 + 5 - 1) % 5 = 4.
  back->goToRoom.RoomName = rooms[(here + rooms.size() - 1) % rooms.size()].RoomName;
  onward->goToRoom.RoomName = rooms[(here + 1) % rooms.size()].RoomName;
}

}
