/*
 * Runs a fire pit that borrows a plank's fire to roast food, and keeps bitten food off its show
 * stand. In the pit, a plank or a ham may come first: each arrival checks for the other and starts
 * CookHam. KillFire ends the burning and returns the fire to the remembered plank. The stand part
 * works through one flag, set by a bite and cleared by the trash can.
 */
#include "extensions/food/ham.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/effects/particle_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/food/food_item.h"
#include "extensions/household/fire.h"
#include "extensions/toys/stone_age.h"

namespace Tillory::Extensions {

// Not the plank's own: it lands on its foot, and the pool says when it can be touched again.
static void SwitchBoxesOnPlank(SceneObject& plank, bool isOn) {
  for (auto& box : plank.GetComponentsBelow<BoxCollider>(true)) {
    if (&box->object != &plank) box->SetEnabled(isOn);
  }
}

// It keeps its own size, however small the pool has made the plank.
static void MoveFireTo(TYEFire& fire, Transform& place) {
  // Read before the parent changes and put back last, after the new parent is in place.
  Vector3 size = fire.transform.LocalScale();
  fire.transform.SetParent(&place);
  fire.transform.SetLocalPosition({});
  fire.transform.SetLocalEulerAngles({});
  fire.transform.SetLocalScale(size);
}

// ---- TYECookHam

void TYECookHam::OnStarted() {
  firePlace->OnReceivedObject.Add(*this, &TYECookHam::FirePlaceReiceve);
  hamPlace->OnReceivedObject.Add(*this, &TYECookHam::HamPlaceReiceve);
  hamPlace->OnRemovedObject.Add(*this, &TYECookHam::HamPlaceRemoved);
  // A pit that begins with a fire of its own burns for the same 15 seconds.
  if (auto fire = GetComponentBelow<TYEFire>()) {
    fire->FireUp();
    Burn(*fire);
  }
}

bool TYECookHam::IsBurning() const {
  auto fire = GetComponentBelow<TYEFire>();
  return fire && fire->fireHealth > 0;
}

void TYECookHam::FirePlaceReiceve(Sender, TYDraggableObject& tyo) {
  if (!firePlace->GetComponentBelow<TYEMuseumMakeFire>()) return;
  TYCDebugLogDisplayer::OwnPrinter("socket");
  if (auto maker = tyo.GetComponent<TYEMuseumMakeFire>()) {
    maker->hasBeenDestroyed = true;
    // Remembered so that KillFire knows where the fire goes back to.
    plank = tyo.object;
  }
  auto fire = GetComponentBelow<TYEFire>();
  if (!Needs(fire, "a fire")) return;
  // The fire must leave the plank before DestroyMe below, or it would go out of play with it.
  MoveFireTo(*fire, firePlace->transform);
  if (fire->fireHealth == 0) fire->FireUp();
  if (!tyo.GetComponent<TYEChoppingWood>()) {
    tyo.DestroyMe();
    SwitchBoxesOnPlank(tyo.object, false);
  }
  Burn(*fire);
  // This ham hung there before the fire came; one that comes later is started by HamPlaceReiceve.
  if (auto ham = hamPlace->FirstToy()) StartRoutine(CookHam(ham));
}

void TYECookHam::Burn(TYEFire& fire) {
  if (auto flames = fire.GetComponentBelow<ParticleRenderer>()) {
    flames->SetSortingLayerName("S_INTERACTIVE");
    flames->sortingOrder = firePlace->SortingOrder();
  }
  CallLater("KillFire", 15);
}

void TYECookHam::HamPlaceReiceve(Sender, TYDraggableObject& tyo) {
  if (IsBurning()) StartRoutine(CookHam(tyo));
}

Routine TYECookHam::CookHam(Ref<TYDraggableObject> ham) {
  co_await Seconds(1.5f);
  // The ham may be gone after the wait, so it is looked up again. Taking it off the spit stops the
  // routine before this.
  if (auto food = ham ? ham->GetComponent<TYEFoodItem>() : nullptr) food->CookFood(false);
}

void TYECookHam::KillFire() {
  auto fire = GetComponentBelow<TYEFire>(true);
  if (!fire) return;
  fire->StopFire(1);
  // IsBurning is false from here on, and FirePlaceReiceve knows by the zero that it must light the
  // fire again.
  fire->fireHealth = 0;  // also in a room that is switched off
  // Without a plank the fire stays in the pit.
  if (!plank) return;
  SwitchBoxesOnPlank(*plank, true);
  if (auto pictures = plank->GetComponentBelow<TYSprites>(true)) MoveFireTo(*fire, pictures->transform);
  if (auto maker = plank->GetComponent<TYEMuseumMakeFire>()) maker->isOn = false;
}

// ---- TYEHamMuseum

void TYEHamMuseum::OnCreated() {
  TYInteractive::OnCreated();
  auto food = GetComponent<TYEFoodItem>();
  if (!Needs(Draggable(), "its toy") || !Needs(food, "a food item")) return;
  Draggable()->socketIgnoreInterogations.Add(*this, &TYEHamMuseum::CanBePlacedBack);
  food->OnStateChanged.Add(*this, &TYEHamMuseum::HasBeenEatenFromIt);
}

void TYEHamMuseum::HasBeenEatenFromIt() {
  // States of 5 and above don't count as bitten; the first one below, 4, does.
  if (GetComponent<TYEFoodItem>()->currentState < 5) hasBeenEaten = true;
}

bool TYEHamMuseum::CanBePlacedBack(TYSocket& socket) {
  auto stand = hamSocket.IsAssigned() ? hamSocket.Target()->GetComponent<TYSocket>() : nullptr;
  // Only sockets with the stand's tag are refused, and with no stand assigned none is.
  return hasBeenEaten && stand && socket.HasTag(stand->socketTag);
}

void TYEHamMuseum::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (socket.HasTag(trashCan)) hasBeenEaten = false;
}

}
