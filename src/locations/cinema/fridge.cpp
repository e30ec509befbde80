/*
 * Each door has its own opening, which gets the door's animator and the sockets below it, and the
 * taps on both go through Swing. While one door moves, neither takes a tap.
 */
#include "locations/cinema/fridge.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"

namespace Tillory::Custom::Cinema {

void TYCCinemaFridgeDoors::OnEnabled() {
  left.Stand(leftDoorOpen);
  right.Stand(rightDoorOpen);
}

void TYCCinemaFridgeDoors::OnStarted() {
  auto hang = [](Extensions::AnimatedOpening& leaf, TYClickableObject& door) {
    leaf.Use(door.GetComponent<Animator>());
    for (auto& board : door.GetComponentsBelow<TYSocket>(true)) leaf.AddContents(board->object);
  };
  hang(left, *leftDoor);
  hang(right, *rightDoor);
  // Stands the doors once more, now that the openings have their animators and contents.
  OnEnabled();
  leftDoor->OnPointerDown.Add(*this, &TYCCinemaFridgeDoors::LeftDoor_OnPointerDown);
  rightDoor->OnPointerDown.Add(*this, &TYCCinemaFridgeDoors::RightDoor_OnPointerDown);
}

void TYCCinemaFridgeDoors::Swing(Extensions::AnimatedOpening& leaf, const Ref<TYClickableObject>& door, bool& isOpen,
                                 float seconds) {
  if (left.IsMoving() || right.IsMoving()) return;
  leaf.Move(isOpen = !isOpen, seconds);
  PlaySound(isOpen ? openSound : closeSound);
  // A change to the order it has, not a fixed one: 5 becomes 7 on opening and 5 again on shutting.
  door->SetSortingOrder(door->SortingOrder() + (isOpen ? 2 : -2));
}

}
