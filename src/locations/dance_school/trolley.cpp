/*
 * Rolls a trolley between two rooms. Ride takes it to the door of its room, RoomChanger moves it
 * and the camera to the other room, and Ride then rolls it to its place there. Which room it is in
 * is worked out from its world position by Here, so that holds wherever a tap breaks off the ride.
 * Finished or broken off, a ride ends in ResetThings, which brings back what HideInterface took
 * away.
 */
#include "locations/dance_school/trolley.h"

#include "core/optional_parts.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "engine/drawing/sorting_group.h"
#include "engine/time/tween.h"

namespace Tillory::Custom {

void TYCDanceSchoolTrolley::OnStarted() {
  isOn = false;
  ShowCovers(false);
  lever->transform.SetLocalAngle(Here().leverAngle);
  RestsHere(transform);
}

// Its ride ends with it.
void TYCDanceSchoolTrolley::OnDisabled() {
  if (isOn) ResetThings();
}

// The app's rooms lie so.
bool TYCDanceSchoolTrolley::IsInPropsRoom() const {
  constexpr float border = 300;
  return WorldPositionX() > border;
}

void TYCDanceSchoolTrolley::OnPointerDown(Sender, Vector2) {
  if (!Needs(propsParent.found && auditParent.found, "both its parents")) return;
  if (!isOn) {
    ride = StartRoutine(Ride());
    return;
  }
  StopRoutine(ride);
  // A ride stopped before the door turns the lever back; after the door it points to the new room.
  PointLever(Here());
  ResetThings();
}

Routine TYCDanceSchoolTrolley::Ride() {
  const bool leavesProps = IsInPropsRoom();
  // Both sides are fixed before it rolls, since Here gives the other room after RoomChanger.
  const Side from = Here(), to = leavesProps ? Auditorium() : PropsRoom();
  isOn = true;
  audContr.Play();
  HideInterface();
  ShowCovers(true);
  floor.Carry(object);
  PointLever(to);
  co_await RollTo(from.door);
  RoomChanger(from, to);
  co_await RollTo(to.rest);
  ResetThings();
}

Motion TYCDanceSchoolTrolley::RollTo(float x) {
  constexpr float secondsPerUnit = 0.5f;
  // The speed is the same for any distance: 4 units take 2 seconds.
  return MoveLocalTo(*this, {x, LocalPositionY()}, secondsPerUnit * std::abs(x - LocalPositionX()));
}

void TYCDanceSchoolTrolley::RoomChanger(const Side& from, const Side& to) {
  transform.SetParent(to.parent.found->transform);
  // RestsHere has to find it at its place of rest, so it goes there first and to the door only
  // afterwards, with no frame in between.
  SetLocalPosition({to.rest, LocalPositionY()});
  RestsHere(transform);
  SetLocalPositionX(to.door);
  if (auto group = to.cover.found ? to.cover.found->GetComponent<SortingGroup>() : nullptr) group->sortingOrder = 32767;

  auto* room = TYGeneralGameManager::Instance()->ReturnReferencedRoom(to.room);
  if (!Needs(room, "the other room")) return;
  // It stands at the door now, so this is halfway to its rest: with the door at 2 and the rest at
  // 10, 4 is added.
  float middle = WorldPositionX() + (to.rest - to.door) / 2;
  TYCameraManager::Instance()->TakeAlong(from.room, *room, TYCameraManager::PlaceInRoom(*room, middle));
}

void TYCDanceSchoolTrolley::ResetThings() {
  isOn = false;
  audContr.Stop();
  floor.Open();
  ShowCovers(false);
  for (auto& thing : std::exchange(hidden, {})) {
    ShowThing(thing, true);
  }
}

void TYCDanceSchoolTrolley::PointLever(const Side& side) {
  Tween::RotateTo(*lever, {.z = side.leverAngle, .time = 0.3f, .easetype = Ease::linear, .islocal = true});
}

void TYCDanceSchoolTrolley::HideInterface() {
  auto hide = [this](const Ref<SceneObject>& thing) {
    // What was inactive already is not noted, or ResetThings would show it after the ride.
    if (!thing || !thing->IsActiveSelf()) return;
    thing->SetActive(false);
    hidden.push_back(thing);
  };
  for (auto name : {"OverlayCanvas", "HeartMenu"}) {
    auto all = SceneObject::Find(name);
    if (all && all->transform.ChildCount()) hide(all->transform.Child(0).object);
  }
  hide(SceneObject::Find("DayRewards"));
}

void TYCDanceSchoolTrolley::ShowCovers(bool areShown) {
  for (auto& cover : {dummyAudit.found, dummyProps.found}) {
    if (!cover) continue;
    if (auto group = cover->GetComponent<SortingGroup>()) group->sortingOrder = 0;
    cover->SetActive(areShown);
  }
}

}
