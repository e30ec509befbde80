/*
 * Packs toys into a socket and records in modules, in packing order, which toy occupies which slot
 * picture. The socket asks ShouldSocketIgnore about a toy; when it reports one received, a module
 * is appended and the toy shrunk, and when it reports one removed, modules whose toy has gone are
 * freed. Taps take modules off the back, so the last packed comes out first. A slot counts as
 * taken while its picture is active, so pictures and modules must change together.
 */
#include "extensions/stacking/scanned_suitcase.h"

#include "core/lower_case.h"
#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/drawing/sorting_group.h"
#include "engine/machines/state_machine.h"
#include "engine/time/due.h"
#include "extensions/behaviours/sockets/packing_rules.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

void TYEScannedSuitcase::OnCreated() {
  SwitchTrigger(false);
  draggable = GetComponent<TYDraggableObject>();
  socket = GetComponentBelow<TYSocket>(true);
  if (!Needs(draggable, "its TYDraggableObject") || !Needs(socket, "its socket")) return;
  draggable->OnTapped.Add(*this, &TYEScannedSuitcase::OnTapped);
  draggable->OnPointerDown.Add(*this, &TYEScannedSuitcase::OnPointerDown);
  draggable->OnPointerDrag.Add(*this, &TYEScannedSuitcase::OnDragged);
  draggable->OnOverSocketRecieve.Add(*this, &TYEScannedSuitcase::CloseIfOpen);
  draggable->OnGroundDroped.Add(*this, &TYEScannedSuitcase::OnLanded);
  draggable->OnGroundPlaced.Add(*this, &TYEScannedSuitcase::OnLanded);
  if (lidClickable) lidClickable->OnPointerDown.Add(*this, &TYEScannedSuitcase::CloseIfOpen);
  socket->draggableIgnoreInterogations.Add(*this, &TYEScannedSuitcase::ShouldSocketIgnore);
  socket->OnReceivedObject.Add(*this, &TYEScannedSuitcase::OnSocketReceived);
  socket->OnRemovedObject.Add(*this, &TYEScannedSuitcase::OnSocketRemoved);
  if (auto group = socket->GetComponent<SortingGroup>()) group->SetSortingLayerName("Default");
  TYSharing::Instance().onAfterLoad.Add(*this, &TYEScannedSuitcase::AfterLoad);
}

void TYEScannedSuitcase::AfterLoad() {
  if (!object.IsActive()) return Show(false);
  StartRoutine(CloseSocket());
}

// It is open for a moment, so that what lies in it comes to life.
Routine TYEScannedSuitcase::CloseSocket() {
  // Only the picture is switched on here. While isOpen is false, ShouldSocketIgnore goes on
  // turning toys away during this frame.
  ShowThing(topOpen, true);
  co_await EndOfFrame();
  // The contents must be back in the socket before the next step, which drops each module whose
  // toy the socket does not hold.
  if (socket) socket->TakeContentsBack();
  FreeAbandonedSlots();
  Show(false);
}

// ---- The lid

void TYEScannedSuitcase::Open() {
  Show(true);
  PlaySound(soundOpen, {.volume = 1, .is3D = true, .target = transform});
}

void TYEScannedSuitcase::Close() {
  Show(false);
  PlaySound(soundClose, {.volume = 1, .is3D = true, .target = transform});
}

void TYEScannedSuitcase::CloseIfOpen() {
  if (isOpen) Close();
}

void TYEScannedSuitcase::Show(bool open) {
  isOpen = open;
  ShowThing(topClosed, !open);
  ShowThing(topOpen, open);
}

void TYEScannedSuitcase::OnTapped() {
  if (draggable->HoldingSocket()) return CloseIfOpen();
  // A tap accepted at 5.0 blocks others until 5.3. lastTap moves only on accepted taps, so quick
  // tapping does not prolong the wait.
  if (!IsDue(lastTap + 0.3)) return;
  lastTap = Clock::Now();
  // Toys that left by another way must be off the list first, or back() below could name one that
  // is no longer inside.
  FreeAbandonedSlots();
  if (!isOpen) {
    if (draggable->LocalRotation() == 0) Open();
  } else if (modules.empty()) {
    Close();
  } else {
    // Copied and popped before Remove, so the size counts only what stays. With three packed, 2
    // remain and the toy lands (2 - 0.5) * 0.7 = 1.05 to the side; the last one goes to -0.35.
    Module last = modules.back();
    modules.pop_back();
    last.Remove((static_cast<float>(modules.size()) - 0.5f) * 0.7f);  // beside what came before
  }
}

void TYEScannedSuitcase::OnPointerDown(Sender, Vector2 position) {
  draggable->SetLocalRotation(0);
  pointerDownPosition = position;
  SwitchTrigger(false);
}

// A tap that wobbles is heard here too, before its press is.
void TYEScannedSuitcase::OnDragged(Sender, Vector2 position) {
  if (draggable->IsMoving() && Distance(position, pointerDownPosition) >= 0.3f) CloseIfOpen();
}

// ---- Belts and scanners

void TYEScannedSuitcase::SwitchTrigger(bool isOn) {
  if (triggerCollider) triggerCollider->SetEnabled(isOn);
}

static bool StopsSuitcases(const Collider& trigger) {
  return HasWord(trigger.object.name, "trigger") && HasWord(trigger.object.name, "suitcase");
}

void TYEScannedSuitcase::OnTriggerBegan(Collider& other) {
  if (StopsSuitcases(other)) isStuck = true;
}

void TYEScannedSuitcase::OnTriggerEnded(Collider& other) {
  if (StopsSuitcases(other)) isStuck = false;
}

// ---- Slots

bool TYEScannedSuitcase::ShouldSocketIgnore(TYDraggableObject& toy, Vector2) {
  if (!isOpen || !CanBePacked(toy)) return true;
  // Slots of departed toys are given back before the search, or the suitcase would refuse toys
  // although it has room.
  FreeAbandonedSlots();
  return !GetVisual(GetSize(toy));
}

int TYEScannedSuitcase::GetSize(const Ref<TYDraggableObject>& toy) const {
  if (!toy) return 0;
  Rectangle bounds = TYUtilities::CalculateBoundsFromRenderers(*toy);
  // The limit itself is already large: with maxSmallSurface 1.5, a toy of 1 by 1.2 is small and
  // one of 1 by 1.5 is large. Left at 0, the limit makes every toy large.
  return bounds.width * bounds.height < maxSmallSurface ? 1 : 2;
}

Ref<SceneObject> TYEScannedSuitcase::GetVisual(int size) const {
  if (smallContent.size() < 4 || largeContent.size() < 2) {
    return ComplainOnce("it needs four small slots and two large ones"), nullptr;
  }
  // Asks for the slot's own flag, so a hidden parent does not make a taken slot look free.
  auto isFree = [](const Ref<SceneObject>& slot) { return slot && !slot->IsActiveSelf(); };
  for (size_t half = 0; half < 2; ++half) {
    // A taken large slot rules out both small ones it covers. Large slot 0 covers small 0 and 1,
    // large slot 1 covers small 2 and 3: with only small 0 taken, a small toy gets small 1 and a
    // large toy gets large 1.
    if (!isFree(largeContent[half])) continue;
    auto &first = smallContent[2 * half], &second = smallContent[2 * half + 1];
    if (size == 2 && isFree(first) && isFree(second)) return largeContent[half];
    if (size == 1 && isFree(first)) return first;
    if (size == 1 && isFree(second)) return second;
  }
  return nullptr;
}

void TYEScannedSuitcase::OnSocketReceived(Sender, TYDraggableObject& toy) {
  // A toy that is already listed keeps its slot instead of taking a second one.
  if (std::ranges::count(modules, Ref(toy), &Module::draggable)) return;
  // Measured before Insert shrinks the toy, since the size comes from its rendered bounds.
  int size = GetSize(toy);
  auto visual = GetVisual(size);
  if (!visual) {
    TYCDebugLogDisplayer::OwnPrinter("visual is null");
    return socket->Discard(toy);
  }
  modules.push_back({visual, toy, size});
  modules.back().Insert();
  // Depends on the contents, so it is worked out again after each arrival and each removal.
  draggable->canBeDestroyed = CanAllBeDestroyed(*socket);
}

void TYEScannedSuitcase::OnSocketRemoved(Sender, TYDraggableObject& toy) {
  FreeAbandonedSlots();
  draggable->canBeDestroyed = CanAllBeDestroyed(*socket);
  float y = draggable->LocalPositionY();
  toy.IgnoreHeightInterval(y + 0.61f, y - 0.61f, *draggable);
}

// A toy may also fade, be sent home, or be destroyed.
void TYEScannedSuitcase::FreeAbandonedSlots() {
  // The predicate also frees the slot: erase_if calls it once for each module, while its visual
  // and toy can still be reached.
  std::erase_if(modules, [&](const Module& module) {
    bool hasLeft = !module.draggable || module.draggable->HoldingSocket() != socket;
    if (hasLeft) module.Free();
    return hasLeft;
  });
}

// Unpacking sets the scale to 1 and switches both colliders on; what they were before packing is
// not remembered.
static void ShrinkForSuitcase(TYDraggableObject& toy, bool isPacked) {
  toy.SetScale(isPacked ? Vector2{0.08f, 0.08f} : Vector2{1, 1});
  for (auto& collider : {toy.Physics()->SupportCollider(), toy.Physics()->DraggableCollider()}) {
    if (collider) collider->SetEnabled(!isPacked);
  }
}

void TYEScannedSuitcase::Module::Insert() const {
  for (auto& part : draggable->GetComponentsBelow<TYBehaviour>()) part->StopAllRoutines();
  visual->SetActive(true);
  draggable->SetLocalPosition({});
  ShrinkForSuitcase(*draggable, true);
}

void TYEScannedSuitcase::Module::Free() const {
  ShowThing(visual, false);
  if (draggable) ShrinkForSuitcase(*draggable, false);
}

void TYEScannedSuitcase::Module::Remove(float aside) const {
  // Gives the toy its size and colliders back before the socket lets it go.
  Free();
  if (auto socket = draggable ? draggable->HoldingSocket() : nullptr) {
    draggable->SetWorldPosition(draggable->WorldPosition() + Vector2(aside, 0));
    socket->Discard(draggable);
  }
  if (auto machine = draggable ? draggable->GetComponent<StateMachine>() : nullptr) machine->Send("OnPointerUp");
}

}
