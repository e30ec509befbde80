/*
 * Moves doors by a press, by a delayed order or as characters are dragged past. The first class
 * compares the order with the state of its animation before and after the wait. The second lists
 * the characters over a watched socket and moves the door only as that list stops or starts being
 * empty. Both act again after a load, when the second looks up its socket anew.
 */
#include "extensions/household/automatic_door.h"

#include "core/listen_once.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void TYCMallPlayObjectAnimation::OnStarted() {
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCMallPlayObjectAnimation::AfterLoad);
  AfterLoad();
}

void TYCMallPlayObjectAnimation::OnPointerDown(Sender, Vector2) {
  if (!PlayInverseAnimation(-1)) PlayAnimation();
}

void TYCMallPlayObjectAnimation::PlayAnimation() {
  if (anim) anim->PlayAnimation();
}

bool TYCMallPlayObjectAnimation::PlayLater(bool opens, float seconds) {
  // An earlier order is dropped even if this one has nowhere to go: on an open door, an order to
  // open cancels a pending close and returns false.
  StopAllRoutines();
  if (!CanGo(opens)) return false;
  StartRoutine(Animation(opens, seconds < 0 ? delay : seconds));
  return true;
}

Routine TYCMallPlayObjectAnimation::Animation(bool opens, float seconds) {
  co_await Seconds(seconds);
  if (CanGo(opens)) PlayAnimation();  // one that has got there meanwhile would go the other way
}

bool TYCMallPlayObjectAnimation::CanGo(bool opens) const { return anim && anim->IsOpen() != opens; }

static constexpr float automaticDoorSeconds = 0.5f;

void TYCMallDetectCharacter::OnStarted() {
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCMallDetectCharacter::SetSocketListeners);
  SetSocketListeners();
}

void TYCMallDetectCharacter::SetSocketListeners() {
  characters.clear();  // after a load nobody is being carried
  auto watched = socket.GetTarget<TYSocket>();
  if (!watched) return;
  ListenOnce(watched->OnDraggableDragOverMe, *this, &TYCMallDetectCharacter::Socket_OnDraggableDragOverMe);
  ListenOnce(watched->OnDraggableExitOverMe, *this, &TYCMallDetectCharacter::Socket_OnDraggableExitOverMe);
}

void TYCMallDetectCharacter::Socket_OnDraggableDragOverMe(Sender, TYDraggableObject& draggable, Vector2) {
  auto person = draggable.GetComponent<Extensions::TYECharacterController>();
  if (!person) return;
  OnCharacterDetected(*person);
  // Characters destroyed while listed have to go before the test below; left in, they would keep
  // the list from being empty and the door from opening.
  std::erase_if(characters, [](auto& listed) { return !listed; });
  if (characters.empty() && anim) anim->PlayAnimation(automaticDoorSeconds);
  if (!std::ranges::count(characters, person)) characters.push_back(person);
}

void TYCMallDetectCharacter::Socket_OnDraggableExitOverMe(Sender, TYDraggableObject& draggable, Vector2) {
  auto person = draggable.GetComponent<Extensions::TYECharacterController>();
  if (!person || !std::erase(characters, person)) return;
  // If A and B come and A goes, B is still listed, so the door closes only when B goes too.
  if (characters.empty() && anim) anim->PlayInverseAnimation(automaticDoorSeconds);
}

}
