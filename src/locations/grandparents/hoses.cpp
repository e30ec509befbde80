/*
 * Swaps a hose between rolled up and laid out, and runs the guns at its end. Pressing the coil
 * hides it and the laid-out parts and puts the roll into the finger; the receiver reverses this. A
 * gun gathers the seed holes of its room on a press, waters those near targetPoint while held, and
 * goes back to hoseSocket on release. The switch flips hasWater, without which nothing grows.
 */
#include "locations/grandparents/hoses.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/pets/garden/seed_hole.h"
#include "extensions/toys/games.h"
#include "locations/grandparents/water.h"

namespace Tillory::Custom::Grandparents {

// ---- Rolled up and laid out

void TYCGrandparentsAddHoseToPointer::OnPointerDown(Sender, Vector2 position) {
  if (!Active()) return;
  // Another finger may hold the end.
  auto end = hoseEnd.IsAssigned() ? hoseEnd.Target()->GetComponent<TYDraggableObject>() : nullptr;
  // The other finger has to let go before the end is hidden below.
  if (end && end->IsMoving()) TYCameraManager::Instance()->DropDraggable(*end);
  if (auto roll = hoseCircle.Target()) {
    roll->SetActive(true);
    if (auto toy = roll->GetComponent<TYDraggableObject>(); Needs(toy, "the toy of hoseCircle"))
      TYCameraManager::Instance()->SetDraggable(Clickable().As<IInput>(), *toy, position);
  }
  for (auto* part : {&hoseFull, &hoseEnd}) {
    if (part->IsAssigned()) part->Target()->SetActive(false);
  }
  SetActive(false);
}

void TYCGrandparentsHoseReceiver::OnReceivedObject(TYSocket&, TYDraggableObject& draggable) {
  auto data = draggable.GetComponent<Extensions::TYEDataHolder>();
  // A toy without this string is not the roll and is left alone.
  if (!data || data->strings != "circleHose") return;
  draggable.SetActive(false);
  for (auto& part : {hoseEnd, hose, clickable}) part->SetActive(true);
}

// ---- Spray guns

void SprayGun::OnStarted() { hoseSwitch->OnPointerUp.Add(*this, &SprayGun::HandleSwitchOnPointerUp); }

void SprayGun::OnEnabled() { CallLater("BeReady", 0); }

// At the start, and when its hose has been laid out.
void SprayGun::BeReady() {
  // A gun in a finger is not pulled back to its holder.
  if (!Draggable()->IsMoving()) ReturnUnlessHeld(Draggable(), hoseSocket);
  ShowJet();
}

void SprayGun::HandleSwitchOnPointerUp() {
  hasWater = !hasWater;
  ShowJet();
}

void SprayGun::ShowJet() {
  ShowWater(hasWater, GetComponentBelow<Extensions::TYEInstantiateParticleSystem>(true), water, *hoseSwitch);
}

void SprayGun::OnPointerDown(Sender, Vector2) {
  // Searched once for each press, so that OnPointerHold() need not search the room again.
  if (auto room = hoseSocket->GetComponentAbove<TYRoom>())
    seedHoles = room->GetComponentsBelow<Extensions::TYESeedHole>();
}

void SprayGun::OnPointerHold(Sender, Vector2) {
  Vector2 least = minPoints->Position(), most = maxPoints->Position();
  // Keeps the gun in its box: with corners at x = 1 and 4, one dragged to 6 goes back to 4.
  SetWorldPosition({Clamp(WorldPositionX(), least.x, most.x), Clamp(WorldPositionY(), least.y, most.y)});
  SetScale({TurnsRound() && WorldPositionX() > hoseSocket->WorldPositionX() ? -1.f : 1.f, 1});
  if (!hasWater) return;
  for (auto& hole : seedHoles) {
    // A hole may have gone since the press; one exactly targetRadius away does not grow.
    if (hole && Distance(hole->transform.Position(), targetPoint->Position()) < targetRadius) hole->Grow();
  }
}

void SprayGun::OnPointerUp(Sender, Vector2) {
  ReturnUnlessHeld(Draggable(), hoseSocket);
  SetScale({1, 1});
}

void TYCGarageGasGun::OnPointerDown(Sender sender, Vector2 position) {
  SortPump(SpriteLayer::S_DRAGGABLE);
  SprayGun::OnPointerDown(sender, position);
}

void TYCGarageGasGun::OnPointerUp(Sender sender, Vector2 position) {
  SprayGun::OnPointerUp(sender, position);
  // Comes last, so that the pump stays in front while the gun is sent back.
  SortPump(SpriteLayer::S_INTERACTIVE);
}

void TYCGarageGasGun::SortPump(SpriteLayer layer) {
  for (auto* part : {&gasMask, &gasMaskPillar}) {
    if (auto picture = part->GetTarget<SpriteRenderer>()) picture->SetSortingLayerID(SortingLayerOf(layer));
  }
}

}
