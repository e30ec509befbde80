/*
 * Lets a bought can roll into the tray and blocks the machine until the can is touched or
 * destroyed, shows whether goods are left, and ties a till's drawer to its spawner. A spawned can
 * becomes item, whose events lift the block again. No waiting state is kept over a restart: it is
 * found again from a can's place in the tray.
 */
#include "locations/garage/vending_machine.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pool/click_spawner.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

// ---- The machine

static constexpr Vector2 overTray{63.811f, 2.937f}, inTray{63.811f, 2.823f};  // in the world
static constexpr float rollingSeconds = 0.1f, lyingDegrees = 90;

Routine TYCGarageVendingMachine::OnStarted() {
  ShowThing(block, false);
  if (auto spawner = GetComponent<TYClickSpawner>(); Needs(spawner, "its spawner"))
    spawner->OnDraggableSpawned.Add(*this, &TYCGarageVendingMachine::Spawner_OnDraggableSpawned);
  co_await EndOfStart();
  for (auto& can : transform.Parent()->GetComponentsBelow<TYDraggableObject>()) {
    if (Distance(can->WorldPosition(), inTray) < 0.3f) WaitFor(*can);  // since before a restart
  }
}

void TYCGarageVendingMachine::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& draggable) {
  SoundCtrl.Play();
  WaitFor(draggable);
  StartRoutine(Move(item));
}

// Lets go of the former item first, so its events can't end the wait for the new one.
void TYCGarageVendingMachine::WaitFor(TYDraggableObject& can) {
  Draggable_OnPointerDown();
  SetWaiting(true);
  item = can.Handle<TYDraggableObject>();
  item->OnPointerDown.Add(*this, &TYCGarageVendingMachine::Draggable_OnPointerDown);
  item->OnDestroyEvent.Add(*this, &TYCGarageVendingMachine::Draggable_OnPointerDown);  // or it would wait for ever
}

// Three steps of 0.1 seconds: over the tray, onto its side, then 0.114 down. A step that gives
// false ends the roll without Arrive.
Routine TYCGarageVendingMachine::Move(Ref<TYDraggableObject> draggable) {
  isRolling = true;
  if (!co_await MoveTo(draggable, overTray, rollingSeconds)) co_return;
  if (!co_await TurnBy(draggable->transform.Child(0), lyingDegrees, rollingSeconds).Of(draggable)) co_return;
  if (co_await MoveTo(draggable, inTray, rollingSeconds)) Arrive();
}

void TYCGarageVendingMachine::Arrive() {
  isRolling = false;
  item->SetWorldPosition(inTray);
  // Set outright, not turned by 90, so a roll cut short by a save ends at the same angle.
  item->transform.Child(0).SetLocalAngle(lyingDegrees);
  item->BeginDrop();  // onto the tray's board
}

// Finishes a roll at once. The can then lies exactly at inTray, well within the 0.3 that OnStarted
// searches.
void TYCGarageVendingMachine::OnBeforeSave() {
  StopAllRoutines();
  if (item && isRolling) Arrive();
}

void TYCGarageVendingMachine::Draggable_OnPointerDown() {
  if (!item) return;
  item->OnPointerDown.Remove(*this, &TYCGarageVendingMachine::Draggable_OnPointerDown);
  item->OnDestroyEvent.Remove(*this, &TYCGarageVendingMachine::Draggable_OnPointerDown);
  item = nullptr;
  SetWaiting(false);
}

void TYCGarageVendingMachine::SetWaiting(bool isWaiting) {
  ShowThing(block, isWaiting);
  // The same call opens and shuts the hatch, so it is made only when the hatch isn't yet as
  // wanted.
  if (anim && anim->IsOpen() != isWaiting) anim->PlayTheAnimation();
}

// ---- Its goods

void TYCGarageWndingItems::OnStarted() {
  if (auto spawner = GetComponent<TYSpawnerBase>())
    spawner->OnDraggableAdded.Add(*this, &TYCGarageWndingItems::ShowStock);
  ShowStock();
}

void TYCGarageWndingItems::ShowStock() { placeholder->SetActive(pool->transform.ChildCount() > 0); }

// ---- The till

void TYCGarageCashRegister::OnStarted() {
  if (!Needs(Fill(spawner), "its spawner")) return;
  // Read from the drawer before the base class starts, because the base reaches this flag through
  // IsOn.
  open = box->IsActiveSelf();
  TapSwitch::OnStarted();
}

void TYCGarageCashRegister::Show() {
  box->SetActive(open);
  // While the drawer is open nothing can spawn, so the tap that shuts it brings no money.
  if (spawner) spawner->canSpawn = !open;
}

}
