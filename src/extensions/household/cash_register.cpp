/*
 * Opens and closes a till's drawer by taps, and spawns an item at each opening. The mall's till
 * adds a socket as its drawer: its money has colliders only while the drawer is open, and money
 * put in can open it. Both ways lead through the virtual SetOpen, so the derived one switches the
 * colliders before the base does the rest.
 */
#include "extensions/household/cash_register.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"

namespace Tillory::Extensions {

void TYCMuseumCashRegister::OnStarted() {
  if (auto animator = GetComponent<Animator>()) animator->Play(isOpen ? open : close, 1);
}

void TYCMuseumCashRegister::OnPointerDown(Sender, Vector2) {
  // With clickTimeNeeded 3 the third tap opens it, while a single tap closes it. The count starts
  // anew at each opening.
  if (isOpen || ++numberTimesClicked >= clickTimeNeeded) SetOpen(!isOpen);
}

void TYCMuseumCashRegister::SetOpen(bool value) {
  isOpen = value;
  if (auto animator = GetComponent<Animator>()) animator->Play(isOpen ? open : close);
  PlaySound(isOpen ? openSound : closeSound);
  if (!isOpen) return;
  numberTimesClicked = 0;
  spawner->GenerateNewItem();
}

}

namespace Tillory::Custom {

void TYCMallCashRegister::OnStarted() {
  TYCMuseumCashRegister::OnStarted();
  if (!socket) return;
  HearComingAndGoing(*socket, *this, &TYCMallCashRegister::HandleReceived, &TYCMallCashRegister::HandleRemoved);
}

void TYCMallCashRegister::HandleReceived(TYSocket& drawer, TYDraggableObject& money) {
  // A receive without sound leaves the drawer as it is and just fits the money's colliders to it.
  drawer.IsPlayingSoundThisReceive() ? SetOpen(true) : money.SetColliders(isOpen);
}

// Code can take it out of the closed drawer, too.
void TYCMallCashRegister::HandleRemoved(TYSocket&, TYDraggableObject& money) {
  if (!isOpen) money.SetColliders(true);
}

void TYCMallCashRegister::SetOpen(bool value) {
  if (socket) {
    for (auto& money : socket->Toys()) money->SetColliders(value);
  }
  TYCMuseumCashRegister::SetOpen(value);
}

void TYCMallCashRegister::StartPushObjects() {
  // One push at a time, or two routines would each move the toys in the same frame.
  if (!pushPlacement.empty() && !pushing.IsRunning()) pushing = StartRoutine(Push());
}

Routine TYCMallCashRegister::Push() {
  for (double end = Clock::Now() + 1; Clock::Now() < end;) {
    co_await EndOfFrame();
    auto drawer = socket ? socket->Collider() : nullptr;
    // Checked each frame, as the drawer can close or go away before the second is over.
    if (!drawer || !isOpen) co_return;
    float edge = (pushLeft ? drawer->Bounds().Min().x : drawer->Bounds().Max().x) - drawer->Offset().x;
    // Toys are gathered before they are moved, each once: one hit through two colliders would
    // otherwise go 0.2 in a frame instead of 0.1.
    std::vector<Ref<TYDraggableObject>> inTheWay;
    for (auto& hit : Physics::RaycastAll({edge, socket->WorldPositionY()}, {0, -1}, 1, Layers::Mask("L_INTERACTIVE"))) {
      auto toy = hit.collider->GetComponent<TYDraggableObject>();
      auto ground = toy ? toy->CurrentPlacementParent() : nullptr;
      // Only what stands on a listed placement is pushed; a toy with no placement, such as one
      // without ground, stays.
      if (ground && std::ranges::count(pushPlacement, ground) && !std::ranges::count(inTheWay, toy))
        inTheWay.push_back(toy);
    }
    for (auto& toy : inTheWay) toy->SetWorldPositionX(toy->WorldPositionX() + (pushLeft ? -0.1f : 0.1f));
  }
}

}
