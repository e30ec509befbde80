/*
 * Turns slices of bread into toast and back. A whole slice that lands in the toaster's socket
 * starts a five-second wait, with the colliders of the slices off; then the popping animation
 * calls ChangeStates, which swaps their pictures and turns the colliders on again. freshStates
 * tells toast from bread until HandleLeavingPlay puts the old pictures back.
 */
#include "extensions/food/toaster.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "extensions/food/food_item.h"

namespace Tillory::Extensions {

// ---- TYEToast

void TYEToast::OnCreated() {
  TYInteractive::OnCreated();
  if (auto food = GetComponent<TYEFoodItem>()) food->OnDestroyEvent.Add(*this, &TYEToast::HandleLeavingPlay);
  if (auto toy = Draggable()) toy->OnDestroyEvent.Add(*this, &TYEToast::HandleLeavingPlay);
}

void TYEToast::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  auto food = GetComponent<TYEFoodItem>();
  if (!Needs(food, "a food item")) return;
  bool isNew = socket.IsPlayingSoundThisReceive();
  // Only the last index is a whole slice: with 4 pictures, currentState 3 passes and 2 is bitten.
  if (food->currentState + 1 != std::ssize(food->foodSprites)) {
    if (isNew) socket.Discard(toy);
    return;
  }
  auto toaster = socket.HasTag(toastSocket.socketTag) ? GetComponentAbove<TYEToaster>() : nullptr;
  if (!toaster) return;
  // Toast that is put back without the receive sound, as isNew tells, isn't toasted again.
  isNew || freshStates.empty() ? toaster->StartAnimation() : SetCollider(true);
}

void TYEToast::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (socket.HasTag(toastSocket.socketTag)) SetCollider(true);
}

void TYEToast::ChangeSprites() {
  auto food = GetComponent<TYEFoodItem>();
  if (!food || !Needs(!toastedStates.empty(), "toastedStates")) return;
  // Stored only the first time; a second toasting would otherwise keep toast as the bread to go
  // back to.
  if (freshStates.empty()) {
    freshStates = food->foodSprites;
    freshBite = food->foodSprite;
  }
  food->foodSprite = toastedStates.front();
  std::copy_n(toastedStates.begin(), std::min(toastedStates.size(), food->foodSprites.size()),
              food->foodSprites.begin());
  food->UpdateSprite();
}

void TYEToast::HandleLeavingPlay() {
  auto food = GetComponent<TYEFoodItem>();
  if (!food || freshStates.empty()) return;
  // Emptying freshStates makes a second destroy event, from the toy or the food item, do nothing.
  food->foodSprites = std::exchange(freshStates, {});
  food->foodSprite = std::exchange(freshBite, nullptr);
  food->UpdateSprite();
}

// ---- TYEToaster

void TYEToaster::StartAnimation() {
  CancelAnimation();
  for (auto& slice : GetComponentsBelow<TYEToast>()) slice->SetCollider(false);
  if (auto animator = GetComponent<Animator>(); animator && !toastingAnimName.empty()) animator->Play(toastingAnimName);
  CallLater("PlayAnimation", 5);
}

void TYEToaster::PlayAnimation() {
  PlaySound(toasterOn, 1);
  auto animator = GetComponent<Animator>();
  Needs(animator, "an animator") ? animator->Play(animName, 0) : ChangeStates();
}

void TYEToaster::ChangeStates() {
  for (auto& slice : GetComponentsBelow<TYEToast>()) {
    slice->ChangeSprites();
    slice->SetCollider(true);
  }
}

}
