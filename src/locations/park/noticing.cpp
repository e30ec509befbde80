/*
 * Makes things in the scene react to characters, which are told from other objects by their
 * TYECharacterController. A bump sets a face and plays its sound, and a character dragged or
 * dropped over a socket sets off a picked sound. The detector lists the characters over its
 * socket: the first to come starts Open, and when the last one leaves, Close starts. Both share
 * busyUntil, so that neither cuts off the animation of the other.
 */
#include "locations/park/noticing.h"

#include "core/pick.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "engine/physics/contact.h"
#include "extensions/behaviours/motion/anim.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/emotions.h"

namespace Tillory::Custom {

// ---- Who bumps into it

void TYCFrosk1CharacterCollider::OnStarted() {
  if (auto placement = GetComponent<TYPlacementCollider>(); Needs(placement, "its surface"))
    placement->OnCollision.Add(*this, &TYCFrosk1CharacterCollider::HandleContact);
}

void TYCFrosk1CharacterCollider::HandleContact(Sender, const Contact& contact) {
  if (contact.otherObject) SetCharacterEmotion(contact.otherObject->GetComponent<TYECharacterController>());
}

void TYCFrosk1CharacterCollider::SetCharacterEmotion(const Ref<TYECharacterController>& character) {
  auto face = character ? character->Emotions() : nullptr;
  // The emotion is an index into this character's own faces: with three of them, 0 to 2 pass and
  // anything else is ignored.
  if (!face || emotion < 0 || emotion >= std::ssize(face->datas)) return;
  face->UpdateFace(emotion);
  Core::PlaySound(face->datas[static_cast<size_t>(emotion)].clip);
}

// ---- Who is carried over it

void TYCFrosk1CharacterOverMe::PlaySound() {
  if (auto sound = Pick(sounds)) sound->Play(delay);
}

void TYCFrosk1CharacterOverMe::PlaySoundFor(TYDraggableObject& carried) {
  if (carried.GetComponent<TYECharacterController>()) PlaySound();
}

void TYCFrosk1CharacterDragOverMe::OnDraggableOverMe(TYSocket&, TYDraggableObject& draggable, Vector2) {
  PlaySoundFor(draggable);
}

void TYCFrosk1CharacterPutOverMe::OnDraggableDropOverMe(TYSocket&, TYDraggableObject& draggable, Vector2) {
  PlaySoundFor(draggable);
}

// ---- TYCFrosk1DetectCharacter

void TYCFrosk1DetectCharacter::Socket_OnDraggableDragOverMe(Sender, TYDraggableObject& draggable, Vector2) {
  auto person = draggable.GetComponent<TYECharacterController>();
  if (!person) return;
  // A character destroyed over the socket would otherwise keep the list from being empty, and the
  // next one wouldn't open it.
  std::erase_if(characters, [](auto& listed) { return !listed; });
  // Tested before the character is listed, so further drag events of the same one don't open it
  // again.
  if (characters.empty() && !opening.IsRunning() && FindAnimation()) opening = StartRoutine(Open());
  if (!std::ranges::count(characters, person)) characters.push_back(person);
}

void TYCFrosk1DetectCharacter::Socket_OnDraggableExitOverMe(Sender, TYDraggableObject& draggable, Vector2) {
  auto person = draggable.GetComponent<TYECharacterController>();
  // Someone who was never listed can't set off the closing.
  if (!person || !std::erase(characters, person)) return;
  if (characters.empty() && !closing.IsRunning() && FindAnimation()) closing = StartRoutine(Close());
}

Routine TYCFrosk1DetectCharacter::Open() {
  while (Clock::Now() < busyUntil) co_await NextFrame();
  // The animation may have been destroyed during the wait.
  if (!animManager) co_return;
  animManager->PlayInteractiveState();
  // If a state of 2 seconds starts at 10, a Close begun in the meantime waits until 12.
  busyUntil = Clock::Now() + animManager->GetCurrentStateLength();
}

Routine TYCFrosk1DetectCharacter::Close() {
  while (Clock::Now() < busyUntil) co_await NextFrame();
  // Someone may have come during the wait, and then it stays open.
  if (!animManager || !characters.empty()) co_return;
  animManager->PlayDefaultState();
  busyUntil = Clock::Now() + animManager->GetCurrentStateLength();
}

bool TYCFrosk1DetectCharacter::FindAnimation() {
  // Looked up on first use and kept. While it isn't found, neither routine is started.
  return animManager || Needs(animManager = GetComponent<TYCMallAnim>(), "the animation beside it");
}

}
