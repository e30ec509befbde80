/*
 * Takes a character from the pole's socket through two slides, to the hole in the upper room and
 * then from ceiling to ground in the hallway. The camera changes rooms between the two, and at the
 * end the socket discards the character.
 */
#include "locations/fire_station/pole.h"

#include "core/motions.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"
#include "core/toys/draggable.h"
#include "extensions/characters/carried.h"

namespace Tillory::Custom {

void TYCFireStationPole::OnStarted() {
  socket->OnReceivedObject.Add(*this, &TYCFireStationPole::SocketOnReceivedObject);
}

void TYCFireStationPole::SocketOnReceivedObject(TYSocket&, TYDraggableObject& slider) {
  StartRoutine(GoToYControlRoom(slider));
}

Routine TYCFireStationPole::GoToYControlRoom(Ref<TYDraggableObject> character) {
  Extensions::Carried ride(*character, minYHallway->Position());
  Vector2 hole = minYControlRoom->Position();
  // Halfway to the hole at once: from height 4 with the hole at 0, the slide begins at 2.
  character->SetWorldPosition((character->WorldPosition() + hole) / 2);  // a quick start
  if (!co_await MoveTo(character, hole, 0.5f)) co_return;

  character->SetWorldPosition(maxYHallway->Position());
  if (auto room = GetComponentAbove<TYRoom>())
    TYCameraManager::Instance()->TakeAlong(room->RoomTag, downButton->goToRoom, downButton->startLocation);
  if (co_await MoveTo(character, minYHallway->Position(), 1)) socket->Discard(character);
}

}
