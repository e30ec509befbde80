/*
 * Moves boards over a ramp, and a scooter out at one side and in at the other. The ramp draws a
 * board that touches it into a socket, whose events prepare the board and start a trick. The
 * moving part keeps the rider of that board and makes them sit or stand when called. The scooter's
 * ride is a short routine and then two drives joined by Teleport; StopMoving can end it at each
 * stage.
 */
#include "locations/street/skating.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/pick.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/coming_and_going.h"
#include "core/utilities.h"
#include "engine/animation/animator.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/props/skateboard.h"

namespace Tillory::Custom::Street {

// ---- The ramp

void TYCStreetRamp::OnStarted() {
  socket = animationSceneObject->GetComponent<TYSocket>();
  animator = animationSceneObject->GetComponent<Animator>();
  if (!Needs(socket, "a socket on animationSceneObject")) return;
  // Set before RestsHere, so that this is the place noted as its rest.
  socket->SetLocalPosition({14.47f, -0.13f});
  RestsHere(socket->transform);
  socket->OnBeforeReceivedObject.Add(*this, &TYCStreetRamp::BeforeReceive);
  HearComingAndGoing(*socket, *this, &TYCStreetRamp::Receive, &TYCStreetRamp::Remove);
  justLeft.For(1);
}

void TYCStreetRamp::OnTriggerBegan(Collider& other) {
  auto board = other.Body() ? other.Body()->GetComponent<TYDraggableObject>() : nullptr;
  if (!socket || !board || !HasWord(board->object.name, "skateboard")) return;
  // The block lasts a second after the start and after each removal. A board that moves or is held
  // by a socket is left alone too.
  if (justLeft.IsOn() || board->IsMoving() || board->HoldingSocket()) return;
  Vector2 edge = board->WorldPosition();
  if (!socket->Receive(board)) return;
  Vector2 foot = board->LocalPosition();
  // The socket has already put the board in place. So that it doesn't jump, it goes back to where
  // it touched the ramp and glides to its foot in 0.2 seconds.
  board->SetWorldPosition(edge);
  StartRoutine(MoveLocalTo(board, foot, 0.2f));
}

// A board with somebody on it leaves every socket that it hears of.
void TYCStreetRamp::BeforeReceive(TYSocket&, TYDraggableObject& toy) {
  if (auto board = toy.GetComponent<Extensions::TYESkateboard>()) board->SetEnabled(false);
}

void TYCStreetRamp::Receive(TYSocket& sender, TYDraggableObject& toy) {
  if (auto board = toy.GetComponent<Extensions::TYESkateboard>()) board->SetEnabled(true);
  toy.SetLocalRotation(0);
  toy.SetScale({1, 1});
  auto rider = toy.GetComponentBelow<Extensions::TYECharacterController>();
  // An empty board just lies there, and one that is received without sound starts no trick.
  if (!rider || !sender.IsPlayingSoundThisReceive()) return;
  for (auto& hand : {rider->socketData.rightHand, rider->socketData.leftHand}) {
    if (hand) hand->DiscardAll();
  }
  PlaySound(skateSound);
  constexpr std::array tricks{"Backflip", "Normalflip", "Shake", "Stay"};
  if (animator) animator->SetTrigger(Pick(tricks));
}

void TYCStreetRamp::Remove() {
  justLeft.For(1);
  // A trick may still be running, so the animator is sent straight to its default state.
  if (animator) animator->Play("Default");
}

// ---- Its moving part

void TYCStreetRampAnimTrigger::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  cc = toy.GetComponentBelow<Extensions::TYECharacterController>();
  CharacterStandUp();
}

void TYCStreetRampAnimTrigger::OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  // Looks below the toy and not below this part, as HasRider does, because the board is leaving.
  if (cc && cc->transform.IsBelow(toy.transform)) cc->ChangeToStanding();
  cc = nullptr;
}

// They may have been taken off their board since.
bool TYCStreetRampAnimTrigger::HasRider() const { return cc && cc->transform.IsBelow(transform); }

void TYCStreetRampAnimTrigger::CharacterCrouch() {
  if (HasRider()) cc->ChangeToSit();
}

void TYCStreetRampAnimTrigger::CharacterStandUp() {
  if (HasRider()) cc->ChangeToStanding();
}

void TYCStreetRampAnimTrigger::OnUnseen() {
  if (Socket()) Socket()->DiscardAll();
}

// ---- The scooter

void TYCStreetScooter::OnStarted() {
  RestsHere(transform);
  startPos = LocalPositionX();
  headLight->SetEnabled(false);
  socket->OnRemovedObject.Add(*this, &TYCStreetScooter::StopMoving);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCStreetScooter::RoomChange);
}

void TYCStreetScooter::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  if (isMoving || !socket->FirstToy() || !Needs(speed > 0, "a speed")) return StopMoving();
  headLight->SetEnabled(true);
  isMoving = true;
  // Kept so that StopMoving can cancel the first second; after that, the tweens carry the ride.
  MovingRoutine = StartRoutine(StartMoving());
}

Routine TYCStreetScooter::StartMoving() {
  PlaySound(startSound);
  co_await Seconds(1);
  acMove.KeepPlaying();
  Drive(leftPos, Ease::easeInSine, "Teleport");
}

void TYCStreetScooter::Teleport() {
  // The way out ends at its fastest and the way home begins so, which hides the jump between the
  // two sides.
  SetLocalPositionX(rightPos);
  Drive(startPos, Ease::easeOutSine, "");
}

void TYCStreetScooter::Drive(float x, Ease ease, const char* next) {
  // For 12 units at speed 4 this gives 3 seconds, and with rotateByAmount at 2 a wheel makes 2 * 3
  // / 4 = 1.5 turns.
  float seconds = std::abs(x - LocalPositionX()) / speed;
  Tween::MoveTo(object, {.x = x, .time = seconds, .easetype = ease, .islocal = true, .oncomplete = next});
  for (auto& wheel : wheels) {
    if (wheel) Tween::RotateBy(*wheel, {.z = rotateByAmount * seconds / speed, .time = seconds, .easetype = ease});
  }
}

void TYCStreetScooter::StopMoving() {
  headLight->SetEnabled(false);
  isMoving = false;
  // Without this, a ride stopped in its first second would still set off.
  StopRoutine(MovingRoutine);
  acMove.Stop();
  Tween::Stop(object, {.childrenToo = true});
}

void TYCStreetScooter::RoomChange() {
  // Stopped first, or a running tween would pull it away from its start again.
  StopMoving();
  SetLocalPositionX(startPos);
}

}
