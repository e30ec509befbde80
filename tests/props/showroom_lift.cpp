/*
 * One routine carries the lift up from its stop, over to the next room while out of view, and down
 * again. Taps during a ride are ignored; saving or disabling ends it at the stop that here names.
 */
#include "tests/props/showroom_lift.h"

#include "core/motions.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/touch/clickable.h"
#include "save/sharing.h"

namespace Tillory::Test {

void ShowroomLift::OnStarted() {
  if (!Needs(stops, "stops") || !Needs(knob, "knob")) return;
  // If no stop names this room, the last one is taken.
  auto room = GetComponentAbove<TYRoom>();
  while (here + 1 < stops.size() && room && stops[here].room != room->RoomTag.RoomName) ++here;
  knob->OnPointerDown.Add(*this, &ShowroomLift::Press);
  TYSharing::Instance().onBeforeSave.Add(*this, &ShowroomLift::EndRide);
}

void ShowroomLift::Press() {
  if (!ride.IsRunning()) ride = StartRoutine(Ride());
}

Routine ShowroomLift::Ride() {
  auto& table = *TYGeneralGameManager::Instance();
  size_t next = (here + 1) % stops.size();
  auto *from = table.ReturnReferencedRoom(stops[here].room), *to = table.ReturnReferencedRoom(stops[next].room);
  if (!from || !to || !to->room) co_return ComplainOnce("a stop lies in no room");
  floor.Carry(object);
  co_await MoveTo(*this, stops[here].place + Vector2{0, height}, seconds);
  // From now on a ride cut short ends at the new stop. No wait comes before the new parent is set,
  // so stop and room change together.
  here = next;
  transform.SetParent(&to->room->SaveHierarchy->transform);
  SetWorldPosition(stops[here].place + Vector2{0, height});
  TYCameraManager::Instance()->TakeAlong(*from, *to, TYCameraManager::PlaceInRoom(*to, stops[here].place.x));
  co_await MoveTo(*this, stops[here].place, seconds);
  floor.Open();
}

void ShowroomLift::EndRide() {
  if (!ride.IsRunning()) return;
  StopRoutine(ride);
  SetWorldPosition(stops[here].place);
  floor.Open();
}

}
