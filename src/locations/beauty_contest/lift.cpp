/*
 * Carries a platform and what stands on it between two rooms, by moving the car of the room that
 * calls and setting the other car straight to its end. Both buttons go through Call to
 * MoveElevator, a routine that finishes in DoneMoving, where isUp flips and Stand arranges the
 * rest. Because Stand works from isUp alone, it serves the start, the end of a ride and a save in
 * the middle of one.
 */
#include "locations/beauty_contest/lift.h"

#include "core/motions.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::BeautyContest {

Routine TYCBeautyContestElevator::OnStarted() {
  co_await EndOfStart();  // its floors have whoever stood there
  auto transformOf = [](const RComponent& reference) { return reference.GetTarget<Transform>(); };
  stage = {elevatorStage.Target(), transformOf(rElevatorPositionUpStage), transformOf(rElevatorPositionDownStage),
           transformOf(rElevatorContentsPlaceholderStage), elevatorMoveDurationStage};
  propRoom = {elevatorProproom.Target(), transformOf(rElevatorPositionUpProp), transformOf(rElevatorPositionDownProp),
              transformOf(rElevatorContentsPlaceholderProp), elevatorMoveDurationProp};
  elevatorContents = transformOf(rElevatorContents);
  for (auto& room : {stage, propRoom}) {
    // One missing part leaves the lift without working buttons, so the code for the ride needs no
    // tests for cars and places.
    if (!Needs(room.car && room.up && room.down && room.place, "its cars and their places")) co_return;
  }
  auto stageButton = rButtonStage.GetTarget<TYClickableObject>();
  auto propButton = rButtonProproom.GetTarget<TYClickableObject>();
  if (!Needs(elevatorContents, "rElevatorContents") || !Needs(stageButton && propButton, "its buttons")) co_return;
  // Read before Stand, which writes this value back to the gate.
  if (auto gate = rHoleMask.GetTarget<SpriteRenderer>()) maskOriginalSortingOrder = gate->sortingOrder;
  Stand();
  stageButton->OnPointerDown.Add(*this, &TYCBeautyContestElevator::HandlePointerDownStage);
  propButton->OnPointerDown.Add(*this, &TYCBeautyContestElevator::HandlePointerDownProp);
}

void TYCBeautyContestElevator::Call(const Room& from) {
  // A press during a ride is ignored; a second ride would move the cars against the first and flip
  // isUp twice.
  if (!ride.IsRunning()) ride = StartRoutine(MoveElevator(from));
}

Routine TYCBeautyContestElevator::MoveElevator(Room from) {
  bool isFromStage = from.car == stage.car;
  auto& other = isFromStage ? propRoom : stage;
  PushItemsInIfTheyAreOutOfBounds();
  floor.Carry(elevatorContents->object);
  // The platform joins the calling room's car even if it stood in the other room. Called from
  // below while isUp is true, it rides down from propRoom.up and so arrives there.
  MoveContents(from.place);
  if (goToProp.Target()) goToProp.Target()->SetActive(false);
  if (goToStage.Target()) goToStage.Target()->SetActive(isFromStage);
  PlaySound(sound);
  ShowGate(maskMaxSortingOrder);
  other.car->transform.SetPosition((isUp ? other.down : other.up)->Position());
  co_await MoveTo(from.car, (isUp ? from.down : from.up)->Position(), from.seconds);
  DoneMoving();
}

void TYCBeautyContestElevator::DoneMoving() {
  isUp = !isUp;
  Stand();
}

void TYCBeautyContestElevator::OnBeforeSave() {
  if (!ride.IsRunning()) return;
  // The ride is cut short but counted as done, so the lift is saved at its goal and not halfway.
  StopRoutine(ride);
  DoneMoving();
}

void TYCBeautyContestElevator::Stand() {
  // Both cars take the same end: up with the platform at the stage, or down with it in the other
  // room.
  for (auto& room : {stage, propRoom}) room.car->transform.SetPosition((isUp ? room.up : room.down)->Position());
  MoveContents(isUp ? stage.place : propRoom.place);
  if (goToStage.Target()) goToStage.Target()->SetActive(true);
  if (goToProp.Target()) goToProp.Target()->SetActive(!isUp);
  ShowGate(maskOriginalSortingOrder);
  floor.Open();
}

void TYCBeautyContestElevator::MoveContents(const Ref<Transform>& targetParent) {
  elevatorContents->SetParent(targetParent);
  elevatorContents->SetPosition(targetParent->Position());
}

void TYCBeautyContestElevator::ShowGate(int order) {
  if (auto gate = rHoleMask.GetTarget<SpriteRenderer>()) gate->sortingOrder = order;
}

// People stand in the middle of their floor, and so does what sticks out.
void TYCBeautyContestElevator::PushItemsInIfTheyAreOutOfBounds() {
  for (auto& line : elevatorContents->GetComponentsBelow<EdgeCollider>()) {
    Bounds width = line->Bounds();
    for (Transform* child : line->transform.Children()) {
      auto toy = child->GetComponent<TYDraggableObject>();
      auto touch = toy ? toy->Physics()->DraggableCollider() : nullptr;
      if (!touch) continue;
      Bounds box = touch->Bounds();
      // On a floor from -2 to 2, a toy reaching from 1.5 to 2.3 sticks out and is moved to the x
      // of the floor's own transform. Characters go there even if they fit.
      bool sticksOut = box.Min().x < width.Min().x || box.Max().x > width.Max().x;
      if (sticksOut || toy->GetComponent<Extensions::TYECharacterController>())
        toy->SetWorldPositionX(line->transform.Position().x);
    }
  }
}

}
