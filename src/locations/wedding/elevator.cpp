/*
 * Moves one cabin between two ends. The end whose parentObj is the cabin's parent has it, and
 * opening the other end shuts this one first and fetches the cabin. A ride is a chain of delayed
 * calls: the doors shut, camera and cabin change rooms, the arrows turn, and the twin opens.
 * EndRide cancels what is pending at an end, so it has to run before new calls are set.
 */
#include "locations/wedding/elevator.h"

#include "core/listen_once.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "extensions/characters/carried.h"
#include "save/save_manager.h"
#include "save/sharing.h"

namespace Tillory::Custom {

using Extensions::CarryingFloor;

static constexpr float secondsOpen = 5;
static const std::string upperRoom = "Party";

Routine TYCWeddingElevator::OnStarted() {
  co_await EndOfStart();  // the cabin has whoever stood there
  if (!Needs(elevatorColliders.found, "elevatorColliders")) co_return;
  door->OnPointerDown.Add(*this, &TYCWeddingElevator::HandleDoor);
  button->OnPointerDown.Add(*this, &TYCWeddingElevator::HandleButton);
  EndRide();
  OnAfterLoad();
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCWeddingElevator::OnAfterLoad);

  // It is what it looks like, also when it was left on its way.
  auto [shut, open] = tweenMoveLimits;
  // The nearer limit decides, and a tie counts as shut. With limits 1 and 3, a leaf at -1.5 is
  // shut and one at -2.5 is open.
  float x = std::abs(leftDoor->LocalPosition().x);
  isOpen = HasCabin() && std::abs(x - open) < std::abs(x - shut);
  leaves.Add(leftDoor->object, {-shut, leftDoor->LocalPosition().y}, {-open, leftDoor->LocalPosition().y});
  leaves.Add(rightDoor->object, {shut, rightDoor->LocalPosition().y}, {open, rightDoor->LocalPosition().y});
  leaves.Stand(isOpen);
  if (isOpen) {
    CallLater("CloseDoors", secondsOpen);
  } else if (HasCabin()) {
    CarryingFloor::Of(*elevatorColliders.found).Close(*elevatorColliders.found);
    SetWithinReach(*elevatorColliders.found, false);
  }
}

void TYCWeddingElevator::OnAfterLoad() {
  isUp = TYSaveManager::Instance() && TYSaveManager::Instance()->roomInformations.lastRoom == upperRoom;
  // Started at its end, the animation shows the arrow already turned.
  constexpr float atItsEnd = 1;
  arrow->Play(isUp ? animStart : animEnd, atItsEnd);
}

// ---- Its doors

void TYCWeddingElevator::HandleDoor() {
  if (!leaves.AreSliding()) isOpen ? CloseDoors() : OpenDoors();
}

void TYCWeddingElevator::OpenDoors() {
  if (isOpen) return;
  EndRide();
  // The twin has to shut its floor and doors while the cabin is still there.
  if (!HasCabin()) {
    if (auto other = Twin()) other->CloseDoors();
    TakeCabin();
    PointArrows();
  }
  CarryingFloor::Of(*elevatorColliders.found).Open();
  SetWithinReach(*elevatorColliders.found, true);
  MoveDoors(true);
}

void TYCWeddingElevator::CloseDoors() {
  // This also comes before the check, so that shut doors drop their waiting calls too.
  EndRide();
  if (!isOpen) return;
  CarryingFloor::Of(*elevatorColliders.found).Close(*elevatorColliders.found);
  SetWithinReach(*elevatorColliders.found, false);
  MoveDoors(false);
}

void TYCWeddingElevator::MoveDoors(bool toOpen) {
  // Set as the slide begins: it tells where the doors go, not where they are. Taps therefore ask
  // AreSliding as well.
  isOpen = toOpen;
  leaves.Slide(
      isOpen,
      {.time = tweenTime, .easetype = Ease::linear, .oncomplete = "ReenableBoxcolliders", .oncompletetarget = object});
}

void TYCWeddingElevator::ReenableBoxcolliders() {
  // Reached after shutting too, where nothing is left to do.
  if (!isOpen) return;
  _audioController.Play();
  CallLater("CloseDoors", secondsOpen);
}

// ---- A ride

void TYCWeddingElevator::HandleButton() {
  if (leaves.AreSliding()) return;
  if (!isOpen) return OpenDoors();
  // This must come before the gift box is hidden and the next call is set, because its EndRide
  // would show the one and cancel the other.
  CloseDoors();
  CarryingFloor::Of(*elevatorColliders.found).Carry(*elevatorColliders.found);
  auto hearts = SceneObject::Find("HeartMenu");
  if (hearts && hearts->transform.ChildCount() && hearts->transform.Child(0).object.IsActiveSelf()) {
    giftBox = hearts->transform.Child(0).object;
    giftBox->SetActive(false);
  }
  // By then the leaves have slid shut.
  CallLater("SetRoomArrow", tweenTime);
}

void TYCWeddingElevator::SetRoomArrow() {
  EndRide();
  auto other = Twin();
  if (!Needs(other, "its twin")) return;
  TYCameraManager::Instance()->TakeAlong(RoomTag, other->RoomTag, other->roomStartPos, 0);
  // It goes off again in the EndRide of the twin's OpenDoors.
  if (other->dummyClick) other->dummyClick->SetEnabled(true);
  other->TakeCabin();
  other->PointArrows();
  constexpr float arrowSeconds = 1;
  CallLater("OpenDoorsOnAnimFinish", arrowSeconds);
}

void TYCWeddingElevator::OpenDoorsOnAnimFinish() {
  if (auto other = Twin()) other->OpenDoors();
}

void TYCWeddingElevator::TakeCabin() {
  Transform& cabin = elevatorColliders.found->transform;
  // The new parent makes HasCabin true here and false at the twin at once.
  CarryingFloor::Of(cabin.object).Carry(cabin.object);
  cabin.SetParent(parentObj->transform);
  cabin.SetLocalPosition({});
}

bool TYCWeddingElevator::HasCabin() const {
  return elevatorColliders.found->transform.Parent() == parentObj->transform;
}

// To here, at both ends.
void TYCWeddingElevator::PointArrows() {
  bool toParty = RoomTag.RoomName == upperRoom;
  for (auto& end : {Handle<TYCWeddingElevator>(), Twin()}) {
    // An end that already points the right way must not play, since AnimPlay flips it.
    if (end && end->isUp != toParty) end->AnimPlay();
  }
}

void TYCWeddingElevator::AnimPlay() {
  arrow->Play(isUp ? animEnd : animStart);
  isUp = !isUp;
}

// Or the wait until the doors shut by themselves.
void TYCWeddingElevator::EndRide() {
  CancelCalls();
  // Emptied as it is shown, so a later call does not show it again.
  if (giftBox) std::exchange(giftBox, nullptr)->SetActive(true);
  if (dummyClick) dummyClick->SetEnabled(false);
}

}
