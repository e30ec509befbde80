/*
 * Gives out a snack at a press. HandleClick takes it from the first place of the button's spawner,
 * orders a new one and starts YStartDrop, which fills the ring; Drop then hands the snack to
 * socket or lets it fall. falling, ring and order hold one snack at a time, so isanim keeps other
 * presses out until Drop. TYCVendingObject looks after its own pictures and rings.
 */
#include "locations/fire_station/vending_machine.h"

#include "core/motions.h"
#include "core/pool/constant_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom::FireStation {

// ---- TYCVendingObject

static void CutOff(SpriteRenderer& ring, float share) { ring.Values().Set("_Cutoff", share); }

void TYCVendingObject::Setup(const Ref<Material>& material, const std::vector<Vector2>& positions) {
  for (size_t i = 0; i < rings.size(); ++i) {
    if (rings[i]) {
      rings[i]->sharedMaterial = material;
      CutOff(*rings[i], 0);
    }
    // Only places that exist in both lists are overwritten; startPos never grows.
    if (i < startPos.size() && i < positions.size()) startPos[i] = positions[i];
  }
}

void TYCVendingObject::SetElements(int num) {
  for (size_t i = 0; i < obj.size(); ++i) {
    // Compares by value although one side is unsigned: 2 shows the first two, and a negative num
    // shows none.
    bool isShown = std::cmp_less(i, num);
    if (obj[i]) obj[i]->SetEnabled(isShown);
    if (i >= rings.size() || !rings[i]) continue;
    rings[i]->SetEnabled(isShown);
    if (isShown) CutOff(*rings[i], 0);
  }
}

// ---- The machine

static constexpr int behindGlass = 3;

void TYCFireStationVendingmachine::AddMat(const Ref<SceneObject>& ringObject) {
  if (!ringObject) return TYCDebugLogDisplayer::OwnPrinter("Addmat: no object");
  auto picture = ringObject->GetComponent<SpriteRenderer>();
  if (!picture) return TYCDebugLogDisplayer::OwnPrinter("Addmat: no sprite");
  picture->sharedMaterial = material;
}

void TYCFireStationVendingmachine::SetMat(const Ref<SceneObject>& ringObject, float share) {
  if (!ringObject) return TYCDebugLogDisplayer::OwnPrinter("Setmat: no object");
  auto picture = ringObject->GetComponent<SpriteRenderer>();
  if (!picture) return TYCDebugLogDisplayer::OwnPrinter("Setmat: no sprite");
  CutOff(*picture, Clamp01(share));
}

void TYCFireStationVendingmachine::OnStarted() {
  // YStartDrop divides by it: 0.5 makes the ring fill in two seconds.
  if (speed <= 0) speed = 0.5f;
  obj.assign(RObj.size(), nullptr);
  for (auto& entry : buttons) {
    if (entry.ring.IsAssigned()) {
      AddMat(entry.ring);
      SetMat(entry.ring, 0);
    }
    if (entry.click) entry.click->OnPointerDown.Add(*this, &TYCFireStationVendingmachine::HandleClick);
  }
  socket->OnRemovedObject.Add(*this, &TYCFireStationVendingmachine::HandleRemove);
}

void TYCFireStationVendingmachine::HandleClick(TYClickableObject& button, Vector2) {
  if (isanim) return;
  TYCDebugLogDisplayer::OwnPrinter("click ", button.IdentifierID());
  // Nothing has been changed yet when an unknown button, a missing spawner or an empty place ends
  // the press here.
  auto entry = std::ranges::find(buttons, Ref(button), &VendingObject::click);
  if (entry == buttons.end() || !entry->spawner || entry->spawner->spawnTargets.empty()) return;
  auto place = entry->spawner->spawnTargets.front();
  falling = place ? place->GetComponentBelow<TYDraggableObject>() : nullptr;
  if (!falling) return;
  ring = entry->ring;
  // The snack leaves its holder and moves under the machine before GenerateNewItem, so that its
  // place is free for the next one.
  if (auto holder = falling->HoldingSocket()) holder->Remove(falling);
  falling->transform.SetParent(transform);
  // Kept for Drop, which gives the snack its own order back once it is out from behind the glass.
  order = falling->SortingOrder();
  falling->SetSortingOrder(behindGlass);
  entry->spawner->GenerateNewItem();
  aud.Play();
  StartRoutine(YStartDrop());
}

Routine TYCFireStationVendingmachine::YStartDrop() {
  isanim = true;
  bool isThere = co_await Over(falling, 1 / speed, [this](float share) { SetMat(ring, share); });
  // Drop then only empties the ring and lets presses in again, without touching the snack.
  if (!isThere) falling = nullptr;  // somebody has it
  Drop();
}

void TYCFireStationVendingmachine::Drop() {
  isanim = false;
  SetMat(ring, 0);
  auto snack = std::exchange(falling, nullptr);
  if (snack) snack->SetSortingOrder(order);
  // A snack that the socket doesn't take falls instead of staying where it was.
  if (snack && !socket->Receive(snack)) snack->BeginDrop();
}

void TYCFireStationVendingmachine::OnBeforeSave() {
  if (!isanim) return;
  // The routine ends first, or it would go on to call Drop a second time. Dropping at once means
  // that the save never holds a snack behind the glass with its order changed.
  StopAllRoutines();
  Drop();
}

// Whatever size it had in the socket, a snack leaves it at full scale and unmirrored.
void TYCFireStationVendingmachine::HandleRemove(Sender, TYDraggableObject& snack) { snack.SetScale({1, 1}); }

}
