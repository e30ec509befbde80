/*
 * Turns taps, arrivals in sockets and timers into the small workings of a washroom. Whatever moves
 * does so in a routine, and a running one either blocks the next or is stopped first, so that two
 * don't pull at the same thing. Shampoo is rinsed off through sockets: a repeating call asks
 * whether the water runs, then goes through whoever is there at that moment.
 */
#include "locations/airport/washroom.h"

#include <cmath>

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/reach.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/household/bath.h"

namespace Tillory::Custom::Airport {

using Extensions::TYECharacterController;

// ---- Toilets and bin

void TYCAirportFlushToilet::OnPointerDown(Sender, Vector2) {
  // A tap during a swing is dropped. The swing takes 1.5 seconds: half a second each to tip, hold
  // and come back.
  if (!flush.IsRunning()) flush = StartRoutine(PlayAnimation());
}

Routine TYCAirportFlushToilet::PlayAnimation() {
  constexpr float seconds = 0.5f;
  co_await TurnTo(transform, targetRotation, seconds, Ease::easeInOutQuad);
  co_await Seconds(seconds);
  co_await TurnTo(transform, defaultRotation, seconds, Ease::easeInOutQuad);
}

void TYCAirportToiletBrush::OnStarted() {
  auto bowl = GetComponent<TYSocket>();
  float y = WorldPositionY();
  ScrubIn({.socket = bowl, .minY = y + minY, .maxY = y + maxY, .loop = loopSound});
  if (click) click->OnPointerDown.Add(*this, &TYCAirportToiletBrush::Click_OnPointerDown);
}

static constexpr float lidSeconds = 0.4f, openSeconds = 20;

void TYCAirportTrashLid::OnStarted() {
  SetLocalRotation(open ? openAngle : closedAngle);
  LetThingsIn();
}

void TYCAirportTrashLid::OnPointerDown(Sender, Vector2) {
  if (!block.IsOn()) OpenClose();
}

void TYCAirportTrashLid::OpenClose() {
  open = !open;
  block.For(lidSeconds);
  (open ? opening : closing).Play();
  // A turn still under way would fight the new one over the angle.
  StopAllRoutines();
  StartRoutine(TurnTo(transform, open ? openAngle : closedAngle, lidSeconds, Ease::easeOutQuad));
  LetThingsIn();
}

void TYCAirportTrashLid::LetThingsIn() {
  if (auto socket = RTrashSocket.GetTarget<TYSocket>(); Needs(socket, "the socket of its bin"))
    SetWithinReach(socket->object, open);
  // Drops the timer of an earlier opening. Opened at 0 seconds, shut at 5 and opened again at 10,
  // the lid would otherwise be toggled at 20, after half its time.
  CancelCalls();
  if (open) CallLater("OpenClose", openSeconds);
}

// ---- Shower, tub and mat

void TYCApartmentHomelessDoor::OnPointerDown(Sender, Vector2 position) {
  pressedX = position.x;
  isDragged = false;
}

void TYCApartmentHomelessDoor::OnPointerDrag(Sender, Vector2 position) {
  TYCDebugLogDisplayer::OwnPrinter(WorldPositionX(), " ", maxX, " ", minX);
  constexpr float trembling = 0.15f;
  // Once the finger has strayed more than 0.15 from where it pressed, this stays a drag until the
  // next press, even if it comes back.
  isDragged |= std::abs(position.x - pressedX) > trembling;
  if (!isDragged) return;
  StopRoutine(sliding);
  Transform* rail = transform.ParentPointer();
  // The limits are local to the rail, so the finger is converted first. Beyond either end nothing
  // is set, and the door keeps its last place between them.
  float x = rail ? rail->ToLocal(position).x : position.x;
  if (x >= minX && x <= maxX) SetLocalPositionX(x);
}

void TYCApartmentHomelessDoor::OnPointerUp(Sender, Vector2) {
  if (isDragged) return;
  StopRoutine(sliding);
  // With ends at -1 and 3 the middle is 1: from 0.5 the door goes to 3, from 1 or beyond to -1.
  bool isLeft = LocalPositionX() < (minX + maxX) / 2;
  sliding = StartRoutine(MoveLocalTo(transform, {isLeft ? maxX : minX, LocalPositionY()}, 0.5f, Ease::easeInOutQuad));
}

void TYCApartmentShowerBubbleDestroyer::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "the socket beside it")) return;
  socket->OnReceivedObject.Add(*this, &TYCApartmentShowerBubbleDestroyer::SocketReceive);
  CallRepeatedly("Rinse", 1, 1);  // they may also have been there first
}

void TYCApartmentShowerBubbleDestroyer::Rinse() {
  auto shower = RShowerFsm.found ? RShowerFsm.found->GetComponent<StateMachine>() : nullptr;
  if (!shower || !shower->GetBool("isRunning")) return;
  // Both ways into here are set up only after OnStarted has found the socket, so it isn't checked
  // again.
  for (auto& toy : GetComponent<TYSocket>()->Toys()) {
    auto person = toy->GetComponent<TYECharacterController>();
    if (person && person->hasShampooPS()) person->removeShampooPS();
  }
}

void TYCApartmentShowerBubbleDestroyer1::OnStarted() {
  part = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  if (auto tub = bathtubSocket.GetTarget<TYSocket>()) {
    HearComingAndGoing(*tub, *this, &TYCApartmentShowerBubbleDestroyer1::SocketReceive,
                       &TYCApartmentShowerBubbleDestroyer1::SocketRemove);
  }
  CallRepeatedly("CheckShampoo", 12, 12);
}

void TYCApartmentShowerBubbleDestroyer1::SocketReceive(TYSocket&, TYDraggableObject& toy) {
  charContr = toy.GetComponent<TYECharacterController>();
  hasChar = true;
}

void TYCApartmentShowerBubbleDestroyer1::SocketRemove(TYSocket& tub, TYDraggableObject&) {
  // Asks the tub instead of clearing the flag, as others may still lie there.
  hasChar = static_cast<bool>(tub.FirstToy());
}

bool TYCApartmentShowerBubbleDestroyer1::ShowerIsOn() const {
  return part && part->ParticleSystem() && part->ParticleSystem()->IsPlaying();
}

void TYCApartmentShowerBubbleDestroyer1::CheckShampoo() {
  LogInfo("shower is on =", ShowerIsOn() ? "True" : "False");
  auto tub = bathtubSocket.GetTarget<TYSocket>();
  if (!tub || !ShowerIsOn()) return;
  // Who comes and goes between two checks, 12 seconds apart, isn't rinsed.
  for (auto& bather : tub->Toys()) Extensions::RinseClean(*bather);
}

void TYCRemoceScubaShoes::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "the socket beside it"))
    socket->OnReceivedObject.Add(*this, &TYCRemoceScubaShoes::Receive);
}

void TYCRemoceScubaShoes::Receive(TYSocket&, TYDraggableObject& toy) {
  auto person = toy.GetComponent<TYECharacterController>();
  auto slot = person ? person->socketData.shoes : nullptr;
  auto shoes = slot ? slot->FirstToy() : nullptr;
  // The name of the first shoe decides, but the whole slot is emptied.
  if (shoes && HasWord(shoes->object.name, "scuba")) slot->DiscardAll();
}

}
