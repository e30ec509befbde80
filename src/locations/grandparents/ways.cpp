/*
 * Works three things that open or block a way: sliding doors, a ladder and a safe behind a
 * portrait. Each hooks up its parts or events in OnStarted, and then switches colliders to decide
 * what can be used at the moment. The doors take no taps while they slide, the ladder's foot takes
 * nobody while its top is taken, and the portrait is held while the safe is open.
 */
#include "locations/grandparents/ways.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/sorting_group.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/carried.h"
#include "extensions/characters/occupant.h"

namespace Tillory::Custom {

namespace Grandparents {

// ---- The sliding doors

void TYCGrandparentsSlidingDoors::OnStarted() {
  auto add = [&](SceneObject& leaf, float shut, float way) {
    // Only x differs between shut and open: with a defaultLeft of -0.5 and a slideAmount of 1, the
    // left leaf goes to -1.5.
    float y = leaf.transform.LocalPosition().y;
    leaves.Add(leaf, {shut, y}, {shut + way, y});
  };
  add(*leftDoor, defaultLeft, -slideAmount);
  add(*rightDoor, defaultRight, slideAmount);
  if (auto boards = REdgeCollider.Target()) leaves.AddContents(boards);
  leaves.Stand(isOpen);
  EnableDoors();
}

void TYCGrandparentsSlidingDoors::OnPointerUp(Sender, Vector2) {
  if (leaves.AreSliding()) return;  // a second finger
  isOpen = !isOpen;
  PlaySound(isOpen ? openSound : closeSound);
  float seconds = isOpen ? 0.9f : 0.7f;
  leaves.Slide(isOpen, {.time = seconds, .easetype = Ease::linear});
  // Both sorts of box stay off for as long as the slide takes; then EnableDoors picks the one box
  // or the two by isOpen.
  LetBeTapped(false, false);
  CallLater("EnableDoors", seconds);
}

void TYCGrandparentsSlidingDoors::LetBeTapped(bool asOne, bool eachLeaf) {
  SwitchOnOrOff(GetComponent<Collider>(), asOne);
  for (auto& leaf : {leftDoor, rightDoor}) SwitchOnOrOff(leaf->GetComponent<Collider>(), eachLeaf);
}

// ---- The ladder

void TYCGrandparentsLadder::OnStarted() {
  bottomSocket->OnReceivedObject.Add(*this, &TYCGrandparentsLadder::HandleOnReceive);
  HearComingAndGoing(*topSocket, *this, &TYCGrandparentsLadder::HandleOnArrive, &TYCGrandparentsLadder::HandleOnRemove);
}

void TYCGrandparentsLadder::LetClimb(bool isFree) {
  SwitchOnOrOff(bottomSocket->Collider(), isFree);
  // Closing the foot leaves the top's animation settings alone, or an arrival up there would undo
  // those that MoveToTopSocket has just made. They go back when the top is free again.
  if (!isFree) return;
  topSocket->MoveAnimation = false;
  topSocket->AnimSpeed = 1;
}

void TYCGrandparentsLadder::HandleOnReceive(Sender, TYDraggableObject& climber) {
  StartRoutine(MoveToTopSocket(climber));
}

Routine TYCGrandparentsLadder::MoveToTopSocket(Ref<TYDraggableObject> climber) {
  Extensions::Carried ride(*climber);  // nobody is parked in the middle of it
  auto grip = climber->Physics()->DraggableCollider();
  if (grip) SwitchOff(*grip);
  co_await Seconds(1);
  if (grip) SwitchOn(*grip);
  // During the wait the climber may have gone or been taken elsewhere, and then there is nothing
  // left to move.
  if (!climber || climber->HoldingSocket() != bottomSocket) co_return;
  if (Extensions::Occupant(topSocket)) {  // somebody was put there meanwhile
    bottomSocket->Discard(climber);
    co_return;
  }
  LetClimb(false);
  bottomSocket->RemoveAll();
  PlaySound(ladderSound);
  topSocket->MoveAnimation = true;
  topSocket->AnimSpeed = 5;
  // If the top refuses, the climber is in neither socket by now, so the foot opens again and the
  // climber drops.
  if (topSocket->Receive(climber)) co_return;
  LetClimb(true);
  climber->BeginDrop();
}

}

// ---- The safe

void TYCGrandparentsSafe::OnStarted() {
  auto safeDoor = safeAnimation->GetComponent<TYClickableObject>();
  if (!Needs(safeDoor, "a safe door that can be tapped")) return;
  safeDoor->OnPointerDown.Add(*this, &TYCGrandparentsSafe::HandleSafeDoor);
  fakeDoor->OnPointerUp.Add(*this, &TYCGrandparentsSafe::HandleFakeDoor);
  portraitAnimation->onStartAnimReached.Add(*this, &TYCGrandparentsSafe::HandlePortraitShut);
  safeAnimation->onEndAnimReached.Add(*this, &TYCGrandparentsSafe::HandleSafeOpen);
  safeAnimation->onStartAnimReached.Add(*this, &TYCGrandparentsSafe::HandleSafeShut);
  // A door that was left on its way goes on, and tells when it is there.
  Stand(safeAnimation->IsOpen() != safeAnimation->isPlaying);
}

void TYCGrandparentsSafe::HandleFakeDoor() {
  PlaySound(beepSound);
  // The first tap only counts, and the second takes the cover away. Shutting the portrait in
  // between starts the count anew.
  if (++clickCounter < 2) return;
  clickCounter = 0;
  fakeDoor->SetActive(false);
}

void TYCGrandparentsSafe::HandleSafeDoor() {
  // Stand(true) comes only once the door has reached its open end, so the portrait is held from
  // the tap on. A tap on an open door changes nothing here.
  if (safeState) return;
  PlaySound(beepSound);
  HoldPortrait(true);
}

// Open, or on its way, its door lies before the portrait, which can't be shut then.
void TYCGrandparentsSafe::Stand(bool isOpen) {
  safeState = isOpen;
  clickCounter = 0;
  fakeDoor->SetActive(!isOpen);
  auto portrait = portraitAnimation->GetComponent<SortingGroup>(), safe = safeAnimation->GetComponent<SortingGroup>();
  // With the portrait at 10, the safe lies at 11 when open and at 8 when shut.
  if (portrait && safe) safe->sortingOrder = portrait->sortingOrder + (isOpen ? 1 : -2);
  HoldPortrait(isOpen);
  for (auto& shelf : safeAnimation->GetComponentsBelow<TYSocket>(true)) SetWithinReach(shelf->object, isOpen);
}

void TYCGrandparentsSafe::HoldPortrait(bool isHeld) {
  auto leaf = portraitAnimation->objects.empty() ? nullptr : portraitAnimation->objects.back();
  if (auto area = leaf ? leaf->GetComponent<Collider>() : nullptr) SwitchOnOrOff(area, !isHeld);
}

}
