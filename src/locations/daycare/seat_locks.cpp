#include "locations/daycare/seat_locks.h"

#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "extensions/behaviours/motion/jump.h"

namespace Tillory::Custom {

// ---- Seats

void SeatLock::LockWhileUsed(const Ref<Collider>& touched, const std::vector<Ref<TYSocket>>& places) {
  collider = touched;
  seats = places;
  for (auto& seat : seats) {
    if (seat) HearComingAndGoing(*seat, *this, &SeatLock::Follow, &SeatLock::Follow);
  }
  Follow();
}

void SeatLock::Follow() {
  if (!collider) return;
  bool isUsed = std::ranges::any_of(seats, [](auto& seat) { return seat && seat->FirstToy(); });
  isUsed ? SwitchOff(*collider) : SwitchOn(*collider);
}

void TYCDaycareSteps::OnStarted() {
  if (stepsDraggable) LockWhileUsed(stepsDraggable->Physics()->DraggableCollider(), {socket1, socket2});
}

void TYCDaycareNotDraggableIfSocket::OnStarted() { LockWhileUsed(bc2d, {GetComponent<TYSocket>()}); }

// ---- The filter

void TYCAllowDraggablesWhitName::OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  std::string name = toy.object.name;
  bool isAllowed = std::ranges::any_of(list, [&](auto& word) { return name.find(word) != std::string::npos; });
  TYCDebugLogDisplayer::OwnPrinter(isAllowed ? "hi" : "bye");
  if (!isAllowed) socket.Discard(toy);
}

// ---- The trampoline

void TYCDaycareDropFromTrampoline::OnPointerDrag(Sender, Vector2) {
  auto mat = col ? col->GetComponent<EdgeCollider>() : nullptr;
  if (!mat || !mat->IsEnabled()) return;
  SwitchOff(*mat);
  for (auto& toy : col->transform.GetComponentsBelow<TYDraggableObject>()) {
    if (toy->transform.Parent() != col->transform) continue;  // somebody's hat
    if (floor) TYUtilities::SetParent(*toy, floor->transform);
    toy->BeginDrop();
  }
  if (auto jumping = GetComponent<TYCHomeJump>()) jumping->items.clear();
}

void TYCDaycareDropFromTrampoline::OnPointerUp(Sender, Vector2) {
  if (auto mat = col ? col->GetComponent<EdgeCollider>() : nullptr) SwitchOn(*mat);
}

}
