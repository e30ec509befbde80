/*
 * Makes characters sit or stand as they get into and out of seats, empties their hands, and marks
 * riders as visible or not. Nearly all of it goes through PeopleBelow, which gathers the
 * characters under an object, so whom it leaves out is neither seated nor marked.
 * TYCFrosk1CharacterSit repeats its work at the start, when switched on and after a load.
 */
#include "locations/park/seating.h"

#include "core/listen_once.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/visibility.h"
#include "extensions/behaviours/sockets/detect_socket_positions.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// Inactive characters count too. The result is a list of its own, filtered before anybody's state
// is changed.
static std::vector<Ref<TYECharacterController>> PeopleBelow(const SceneObject& place) {
  auto people = place.GetComponentsBelow<TYECharacterController>(true);
  std::erase_if(people, [](auto& person) { return !person || person->IsInMenu(); });
  return people;
}

void SeatPeopleBelow(const SceneObject& place) {
  for (auto& person : PeopleBelow(place)) person->ChangeToSit();
}

// ---- One seat

void TYCFrosk1CharacterDiscard::OnDiscardObject(TYSocket&, TYDraggableObject& rider) {
  if (auto person = rider.GetComponent<TYECharacterController>()) person->ChangeToStanding();
}

void TYCFrosk1HandDisabler::HandleReceivedItem(const Ref<TYBehaviour>& target) {
  // The socket to close is the rider's own, not one beside this component, so it works for a seat
  // elsewhere.
  auto rider = target ? target->GetComponent<TYDraggableObject>() : nullptr;
  if (rider && rider->HoldingSocket()) EmptyAndClose(*rider->HoldingSocket(), *rider);
}

void TYCFrosk1HandDisabler::HandleRemovedItem(const Ref<TYBehaviour>& target) {
  if (auto rider = target ? target->GetComponent<TYDraggableObject>() : nullptr) Open(*rider);
}

void TYCFrosk1CharacterSit::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1CharacterSit::SeatAll);
  SeatAll();
}

void TYCFrosk1CharacterSit::SeatAll() {
  // The hand disabler is optional: without one they sit down and keep what they hold.
  auto hands = GetComponent<TYCFrosk1HandDisabler>();
  for (auto& person : PeopleBelow(object)) {
    person->ChangeToSit();
    if (hands) hands->HandleReceivedItem(person);
  }
}

// ---- Several

void TYCFrosk1CharacterSitter::SitAllTarget() {
  for (auto& target : targets) {
    if (auto place = target.Target()) SeatPeopleBelow(*place);
  }
}

static void Mark(TYECharacterController& person, bool isVisible) {
  using enum TYEVisibility::VisibleStatus;
  auto marker = person.Visibility();
  if (!marker) return;
  marker->isVisibleStatus = isVisible ? Visible : Invisible;
  if (!isVisible) marker->CancelCalls("ReportInvisible");  // they may have been noticed already
}

void TYCFrosk1CharacterVisibilityHandler::HandleAllTargetVisibilityByY() {
  if (!limit_y) return;
  for (auto& target : targets) {
    if (!target.Target()) continue;
    // The limit itself still counts as visible: with a limit of 3, somebody at 3 is visible and
    // somebody at 3.1 is not.
    for (auto& person : PeopleBelow(*target.Target())) Mark(*person, person->WorldPositionY() <= limit_y->Position().y);
  }
}

void TYCFrosk1CharacterVisibilityHandler::MarkRiders(int32_t targetIndex, bool isVisible) {
  // A negative index must be turned away before the cast to size_t, which would make it huge.
  if (targetIndex < 0 || targetIndex >= std::ssize(targets)) return;
  auto target = targets[static_cast<size_t>(targetIndex)].Target();
  if (!target) return;
  for (auto& person : PeopleBelow(*target)) Mark(*person, isVisible);
  // Seats may hang outside the target, so the people below each detected position get the same
  // mark.
  auto places = target->GetComponent<TYCHomeDetectSocketPositions>();
  if (!places) return;
  for (auto& place : places->positions) {
    if (!place.transformObject) continue;
    for (auto& person : PeopleBelow(place.transformObject->object)) Mark(*person, isVisible);
  }
}

}
