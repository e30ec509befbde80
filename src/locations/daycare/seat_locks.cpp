/*
 * Switches a collider off while any of its sockets holds a toy, and filters toys by name. The
 * derived classes only say which collider and sockets belong together; SeatLock does the rest.
 */
#include "locations/daycare/seat_locks.h"

#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"

namespace Tillory::Custom {

// ---- Seats

void SeatLock::LockWhileUsed(const Ref<Collider>& touched, const std::vector<Ref<TYSocket>>& places) {
  collider = touched;
  seats = places;
  for (auto& seat : seats) {
    if (seat) HearComingAndGoing(*seat, *this, &SeatLock::Follow, &SeatLock::Follow);
  }
  // Whoever sits there from the start brings no event, so the state is set once by hand.
  Follow();
}

void SeatLock::Follow() {
  if (!collider) return;
  // Read from all seats each time: with two riders, one leaving keeps the lock.
  bool isUsed = std::ranges::any_of(seats, [](auto& seat) { return seat && seat->FirstToy(); });
  SwitchOnOrOff(collider, !isUsed);
}

void TYCDaycareSteps::OnStarted() {
  if (stepsDraggable) LockWhileUsed(stepsDraggable->Physics()->DraggableCollider(), {socket1, socket2});
}

void TYCDaycareNotDraggableIfSocket::OnStarted() { LockWhileUsed(bc2d, {GetComponent<TYSocket>()}); }

// ---- The filter

void TYCAllowDraggablesWhitName::OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  std::string name = toy.object.name;
  // An empty list matches nothing, so every toy is discarded.
  bool isAllowed = std::ranges::any_of(list, [&](auto& word) { return name.find(word) != std::string::npos; });
  TYCDebugLogDisplayer::OwnPrinter(isAllowed ? "hi" : "bye");
  if (!isAllowed) socket.Discard(toy);
}

}
