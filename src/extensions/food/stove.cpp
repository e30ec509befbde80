/*
 * Cooks food in steps of a second and resets it when it leaves play. A hob starts or cancels
 * cooking when its knob is pressed or a toy comes or goes, an oven when its door closes or opens,
 * and the food also checks by itself whether the socket that took it belongs to a hob that is on.
 * These paths meet in StartCooking and CancelCooking, which share isCooking, the countdown in
 * currState and the pending ChangeSprite call.
 */
#include "extensions/food/stove.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "extensions/food/egg.h"
#include "extensions/food/food_item.h"
#include "extensions/household/door.h"

namespace Tillory::Extensions {

// ---- TYECookingFoodItem

void TYECookingFoodItem::OnCreated() {
  if (auto picture = GetComponentBelow<SpriteRenderer>(true); picture && !freshSprite) {
    freshSprite = picture->sprite;
    freshState = currState;
  }
  if (auto food = GetComponent<TYEFoodItem>()) food->OnDestroyEvent.Add(*this, &TYECookingFoodItem::HandleLeavingPlay);
  if (auto toy = GetComponent<TYDraggableObject>()) {
    toy->OnOverSocketRecieve.Add(*this, &TYECookingFoodItem::HandleReceived);
    toy->OnRemovedFromSocket.Add(*this, &TYECookingFoodItem::CancelCooking);
    toy->OnDestroyEvent.Add(*this, &TYECookingFoodItem::HandleLeavingPlay);
  }
}

// The food item begins with its own picture of what is whole, and that is raw.
void TYECookingFoodItem::OnStarted() {
  auto food = GetComponent<TYEFoodItem>();
  // currState is already one step past the look on show: after look 2 it is 1, so look 2 is put
  // back. The picture of a bitten item is left alone.
  bool isBitten = food && food->currentState + 1 < std::ssize(food->foodSprites);
  if (currState < freshState && !isBitten) ShowState(currState + 1);
}

void TYECookingFoodItem::HandleReceived(Sender, TYSocket& socket) {
  if (TYEStove::IsOnBelow(socket)) StartCooking();
}

void TYECookingFoodItem::StartCooking() {
  // The hob and the food can both react to the same arrival; a second ChangeSprite would start a
  // second chain of calls and count down twice as fast.
  if (!isCooking) ChangeSprite();
}

void TYECookingFoodItem::ChangeSprite() {
  // From currState 2 the looks 2, 1 and 0 come at 0, 1 and 2 seconds; the call at 3 finds -1 and
  // marks the food as cooked. The sound isn't stopped here but in CancelCooking.
  isCooking = currState >= 0;
  if (isCooking) {
    ShowState(currState--);
    CallLater("ChangeSprite", 1);
    fryingSoundAc.KeepPlaying();
  } else if (auto food = GetComponent<TYEFoodItem>()) {
    food->isCooked = true;
  }
}

void TYECookingFoodItem::ShowState(int state) {
  auto look = state >= 0 && state < std::ssize(cookingStates) ? cookingStates[static_cast<size_t>(state)] : nullptr;
  auto picture = GetComponentBelow<SpriteRenderer>(true);
  if (picture && Needs(look, "cookingStates")) picture->sprite = look;
}

void TYECookingFoodItem::CancelCooking() {
  isCooking = false;
  fryingSoundAc.Stop();
  CancelCalls("ChangeSprite");
}

void TYECookingFoodItem::HandleLeavingPlay() {
  // Without this a pending call would go on changing the look after the reset.
  CancelCooking();
  currState = freshState;
  if (auto picture = GetComponentBelow<SpriteRenderer>(true)) picture->sprite = freshSprite;
}

// ---- TYEStove

static void SetCookingBelow(Component& holder, bool cooks) {
  if (auto egg = holder.GetComponentBelow<TYEEgg>()) cooks ? egg->StartCooking() : egg->StopAllCooking();
  if (auto food = holder.GetComponentBelow<TYECookingFoodItem>()) cooks ? food->StartCooking() : food->CancelCooking();
}

bool TYEStove::IsOnBelow(const TYSocket& socket) {
  auto stove = socket.GetComponentAbove<TYEStove>();
  return stove && stove->isOn;
}

void TYEStove::OnStarted() {
  Animate();
  stoveCont->OnReceivedObject.Add(*this, &TYEStove::HandleStoveReceive);
  stoveCont->OnRemovedObject.Add(*this, &TYEStove::HandleStoveRemoved);
}

void TYEStove::OnPointerDown(Sender, Vector2) {
  isOn = !isOn;
  Animate();
  if (stoveCont) SetCookingBelow(*stoveCont, isOn);
}

void TYEStove::Animate() {
  if (auto knob = GetComponent<Animator>()) knob->Play(isOn ? animButtonOn : animButtonOff);
  auto flames = stoveAnimation ? stoveAnimation->GetComponent<Animator>() : nullptr;
  if (Needs(flames, "stoveAnimation")) flames->Play(isOn ? animOnName : animOffName);
}

void TYEStove::HandleStoveReceive(Sender, TYDraggableObject& toy) {
  if (isOn) SetCookingBelow(toy, true);
}

void TYEStove::HandleStoveRemoved(Sender, TYDraggableObject& toy) { SetCookingBelow(toy, false); }

// ---- TYEOven

void TYEOven::OnStarted() {
  if (doorSceneObject.IsAssigned()) door = doorSceneObject.GetTarget<TYEDoor>();
  // Without a door this passes false, so the collider is off.
  SetCollider(door && door->isOpen());
  if (!Needs(door, "doorSceneObject")) return;
  door->onClosing.Add(*this, &TYEOven::HandleOnClosing);
  door->onOpening.Add(*this, &TYEOven::HandleOnOpening);
}

void TYEOven::HandleOnClosing() {
  SetCollider(false);
  auto food = GetComponentBelow<TYECookingFoodItem>();
  if (!food) return;
  food->StartCooking();
  // The food's collider is off while the door is shut; HandleOnOpening turns it on again.
  food->SetCollider(false);
  ovenWorkingSoundAc.Play();
}

void TYEOven::HandleOnOpening() {
  SetCollider(true);
  ovenWorkingSoundAc.Stop();
  auto food = GetComponentBelow<TYECookingFoodItem>();
  if (!food) return;
  food->CancelCooking();
  food->SetCollider(true);
}

}
