/*
 * Props turn what is done to them into events through the base's SendEvent, while the helper times
 * the stay in a room. The helper first lists the rooms that count, once for entries and once for
 * stays, and then follows the camera. On a change it reports the stay in the old room, then the
 * entry into the new one, and finally remembers the new room.
 */
#include "services/reports/room_events.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/time/calendar.h"

namespace Tillory::FB {

void FB_RoomsEventBase::SendEvent() { Report(NameOf(eventName), parameterName.RoomName, parameterValue); }

void FB_RoomClickableEvent::Subscribe() {
  Hear(Resolve(clickableReference, clickable), &Core::TYClickableObject::OnPointerUp,
       &FB_RoomClickableEvent::SendEvent);
}

void FB_RoomDraggableEvent::Subscribe() { HearDrags(Resolve(draggableReference, draggable)); }

// ---- Entries and stays

static std::vector<RoomEventObject> ListRoomsFor(RoomsEvents eventName) {
  std::vector<RoomEventObject> entries;
  for (auto& room : Core::TYRoom::rooms) {
    if (!Core::TYGeneralGameManager::Instance()->IsStartRoom(room->RoomTag))
      entries.push_back({room, eventName, room->RoomTag});
  }
  return entries;
}

static void ReportRoom(const std::vector<RoomEventObject>& entries, const RoomInformations& room,
                       std::string_view value) {
  // A room that isn't in the list, such as a start room, is passed over silently.
  auto entry = std::ranges::find(entries, room.RoomName, [](auto& each) { return each.parameterName.RoomName; });
  if (entry != entries.end()) Report(NameOf(entry->eventName), room.RoomName, value);
}

void FB_RoomsEventsHelper::SetRoomInsideObjects() { roomInsideObjectsList = ListRoomsFor(RoomsEvents::room); }

void FB_RoomsEventsHelper::SetRoomSessionObjects() {
  roomSessionObjectsList = ListRoomsFor(RoomsEvents::room_sessions);
}

void FB_RoomsEventsHelper::OnStarted() {
  dateTime = Calendar::Now();
  SetRoomInsideObjects();
  SetRoomSessionObjects();
  Core::TYCameraManager::Instance()->onRoomChanged.Add(*this, &FB_RoomsEventsHelper::HandleOnRoomChanged);
  OnAppFocus(true);  // the first notice has gone to the loading scene
}

void FB_RoomsEventsHelper::OnAppFocus(bool focused) {
  auto camera = Core::TYCameraManager::Instance();
  // Without a camera or a current room the last known room stays, and the time since dateTime runs
  // on.
  if (focused && camera && camera->CurrentRoom()) room = *camera->CurrentRoom();
}

void FB_RoomsEventsHelper::HandleOnRoomChanged(RoomInformations& Info) {
  // This has to come before room is overwritten. GetParameterValue is called even where the old
  // room isn't listed, so the time begins anew on leaving a start room too.
  ReportRoom(roomSessionObjectsList, room, GetParameterValue());
  ReportRoom(roomInsideObjectsList, Info, "_inside");
  room = Info;
}

std::string FB_RoomsEventsHelper::GetParameterValue() {
  // Rounds to the nearest ten: 74 gives 79 / 10 * 10 = 70, told as "1_10", and 75 gives 80, told
  // as "1_20".
  roomTime = (GetTime() + 5) / 10 * 10;
  dateTime = Calendar::Now();
  return FormatTimer(roomTime);
}

// The absolute value keeps the stay from being negative when the clock has been set back.
int32_t FB_RoomsEventsHelper::GetTime() const { return static_cast<int32_t>(std::abs(Calendar::Now() - dateTime)); }

}
