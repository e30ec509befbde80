/*
 * Hands a shared cabin from lift to lift and folds their gates. A button only closes the gate; it
 * is the camera's change of room that makes the lift there fetch the cabin from whichever shaft
 * holds it, and then open. `ride` keeps the running routine so that it can be stopped before
 * something else moves the gate, and `openness` lets a motion go on from where the last one ended.
 */
#include "locations/hospital/lift.h"

#include "core/motions.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"

namespace Tillory::Custom {

constexpr float gateSeconds = 0.35f;

void TYCHospitalLift::OnStarted() {
  for (auto& button : buttons) {
    if (Needs(button, "a button")) button->OnPointerDown.Add(*this, &TYCHospitalLift::HandleButton);
  }
  auto& camera = *TYCameraManager::Instance();
  camera.onRoomChanged.Add(*this, &TYCHospitalLift::HandleRoom);
  Fold(Cabin() ? 1 : 0);
  if (auto* room = camera.CurrentRoom()) HandleRoom(*room);
}

void TYCHospitalLift::HandleButton() {
  if (!Cabin()) return;
  StopRoutine(ride);
  ride = StartRoutine(Leave());
}

Routine TYCHospitalLift::Leave() {
  Cabin()->floor.Carry(Cabin()->object);
  PlaySound(closingSound, {.is3D = true, .target = transform});
  // The time fits the way that is left: a gate that stands at 0.5 closes in 0.175 s instead of
  // 0.35 s.
  co_await Over(gateSeconds * openness, [this, from = openness](float share) { Fold(Lerp(from, 0, share)); });
  co_await Seconds(1);
  if (Cabin()) ride = StartRoutine(Arrive());  // the child has stayed, after all
}

void TYCHospitalLift::HandleRoom(TYGeneralGameManager::RoomInformations& room) {
  auto ownRoom = GetComponentAbove<TYRoom>();
  // A lift that has the cabin already needn't fetch it, so the search below can't find this lift
  // itself.
  if (!ownRoom || ownRoom->RoomTag.RoomName != room.RoomName || Cabin()) return;
  for (auto& other : Scene::Current().FindAll<TYCHospitalLift>(true)) {
    auto cabin = other->Cabin();
    if (!cabin) continue;
    // The other lift may still be closing or waiting. Its routine has to end first, or it would go
    // on folding a gate that is set shut here.
    other->StopRoutine(other->ride);
    other->Fold(0);
    // Done again here, since the room can change without a press on that lift's button.
    cabin->floor.Carry(cabin->object);
    cabin->transform.SetParent(shaft);
    cabin->transform.SetLocalPosition({0, 0});
    ride = StartRoutine(Arrive());
    return;
  }
}

Routine TYCHospitalLift::Arrive() {
  PlaySound(arrivalSound, {.is3D = true, .target = transform});
  co_await Over(gateSeconds, [this, from = openness](float share) { Fold(Lerp(from, 1, share)); });
  if (auto cabin = Cabin()) cabin->floor.Open();
}

void TYCHospitalLift::Fold(float share) {
  openness = share;
  for (auto& leaf : leaves) {
    if (!leaf) continue;
    Vector3 scale = leaf->LocalScale();
    // A leaf goes from full width to 0.16 of it, and is 0.58 wide when half open. The sign is kept
    // for leaves that are mirrored.
    leaf->SetLocalScale({std::copysign(Lerp(1, 0.16f, share), scale.x), scale.y, scale.z});
  }
}

Ref<TYCHospitalCabin> TYCHospitalLift::Cabin() const {
  return shaft ? shaft->GetComponentBelow<TYCHospitalCabin>(true) : nullptr;
}

}
