/*
 * Turns taps into door movements: a click handler leads to NextState, which refuses the tap,
 * counts it or hands it to Swing, and Swing sets the flag and starts animation and sound. A door
 * with two leaves forwards taps to them and derives its own flag from theirs. The smaller classes
 * work on doors from outside: one passes on the tap of a handle, one keeps reach in step with the
 * door, one stills toys that land on an edge.
 */
#include "extensions/household/door.h"

#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/animation/animator.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/contact.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Extensions {

Ref<TYClickableObject> TYEDoor::Click() const { return HasLeaves() ? nullptr : GetComponent<TYClickableObject>(); }

Ref<Animator> TYEDoor::Anim() const { return HasLeaves() ? nullptr : GetComponent<Animator>(); }

float TYEDoor::CloseTime() const { return Anim() ? Anim()->Length() : 0; }

void TYEDoor::OnStarted() {
  if (!HasLeaves()) {
    if (Needs(Click(), "its button")) Click()->OnPointerUp.Add(*this, &TYEDoor::HandleClick);
    return Swing(open, false);
  }
  // The leaf's own HandleClick hears the same button; isControlled makes that one return, so that
  // only this handler moves the leaf.
  if (auto click = door1->Click()) click->OnPointerUp.Add(*this, &TYEDoor::HandleDoor1);
  if (auto click = door2->Click()) click->OnPointerUp.Add(*this, &TYEDoor::HandleDoor2);
  if (door1->open != door2->open) return;  // each comes back by itself
  door1->Swing(open, false);
  door2->Swing(open, false);
}

void TYEDoor::HandleClick() {
  if (isControlled || isPassingOn) return;  // doors may name one another
  // If A and B name each other, a tap on A calls B, B calls A, and A returns here at once; then B
  // moves, then A, each a single time.
  isPassingOn = true;
  if (openWhenThis) openWhenThis->HandleClick();
  isPassingOn = false;
  NextState();
}

void TYEDoor::HandleDoor1() {
  if (door1) door1->NextState();
  if (door2 && doubleOpen) door2->NextState();
  open = HasLeaves() && (door1->open || door2->open);
}

void TYEDoor::HandleDoor2() {
  if (door1 && doubleOpen) door1->NextState();
  if (door2) door2->NextState();
  open = HasLeaves() && (door1->open || door2->open);
}

void TYEDoor::NextState() {
  auto animator = Anim();
  // Compares seconds with plays: a state of 0.5 seconds takes a tap again once its normalized time
  // is 0.5, halfway through.
  if (!Needs(animator, "its animator") || animator->Length() > animator->NormalizedTime()) return;
  if (!open) {
    PlaySound(clickSound);
    // With clickNum 3, the first two taps play "stuck" and the third, where 3 < 3 fails, opens the
    // door.
    if (++curClick < clickNum) return animator->Play("stuck", 0);
  }
  curClick = 0;
  // Swing changes open first, so the delegate below is chosen by the new state and its listeners
  // already see it.
  Swing(!open, true);
  (open ? onOpening : onClosing)(*this);
}

void TYEDoor::Swing(bool toOpen, bool sound) {
  open = toOpen;
  if (auto animator = Anim()) animator->Play(open ? "open1" : "close1");
  if (sound) PlaySound(open ? openSound : closeSound);
}

void TYEDoor::ResetCollider() {
  auto box = GetComponent<BoxCollider>();
  if (!box || size.size() < 2 || offset.size() < 2) return ComplainOnce("it needs a box, two sizes and two offsets");
  // The flag is the index, 0 shut and 1 open, which is why both lists need two entries.
  box->SetOffset(offset[open]);
  box->SetSize(size[open]);
}

void TYEClickableOpensDoor::OnPointerDown(Sender, Vector2) {
  if (isFSM) {
    if (auto machine = doorToOpen->GetComponent<StateMachine>(); Needs(machine, "the door's machine"))
      machine->Send(fsmEventToSend);
    return;
  }
  auto pictures = doorToOpen->GetComponent<TYEClickObjectAnimation>();
  if (Needs(pictures, "the door's animation") && !(justOpen && pictures->index == animationMaxIndex))
    pictures->PlayAnimation(true);
}

void TYEBehindDoor::OnFrame() {
  if (!door && !pictures) return ComplainOnce("it needs a door");
  bool isOpen = door ? door->isOpen() : pictures->IsOpen();
  // Compares with the actual reach, not a remembered one, so it writes only on a difference and
  // also corrects a change made elsewhere.
  if (isOpen != IsWithinReach(object)) SetWithinReach(object, isOpen);
}

void TYEFixEdgeColliderBehindDoor::OnContactBegan(const Contact& contact) {
  auto toy = contact.otherObject ? contact.otherObject->GetComponent<TYDraggableObject>() : nullptr;
  if (!toy) return;
  StopAllRoutines();
  StartRoutine(Settle(toy));
}

Routine TYEFixEdgeColliderBehindDoor::Settle(Ref<TYDraggableObject> toy) {
  int handovers = toy->Handovers();
  co_await Seconds(0.2f);
  // The toy may be gone after the wait, or its count may have moved on; in both cases its physics
  // is left alone.
  if (toy && toy->Handovers() == handovers) toy->Physics()->SetKinematic(true);
}

}
