/*
 * Moves beds and seats together with whatever lies or sits there. The wall bed is locked while its
 * frames run and won't set off with a person in it. The massage chair and the rocking chair begin
 * when their socket receives something and stop when it is taken away, and the rocking seat
 * follows the picture that shows. The barber's chair has no frames: a routine lifts or lowers its
 * seat and pedal together.
 */
#include "locations/grandparents/furniture.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::Grandparents {

// ---- The bed in the wall

Routine TYCGrandparentsAutoBed::OnStarted() {
  Fill(anim);
  if (!Needs(Clickable(), "a clickable") || !Needs(anim, "its frames")) co_return;
  leverCollider = Clickable()->EventCollider();
  co_await EndOfStart();  // frames that a save met on their way may have come to their end by now
  anim->onStartAnimReached.Add(*this, &TYCGrandparentsAutoBed::HandleOnStartAnimReached);
  anim->onEndAnimReached.Add(*this, &TYCGrandparentsAutoBed::HandleOnEndAnimReached);
  // The handlers missed what happened before they were added, so the state found here is carried
  // out by hand; a bed still on its way stays locked until its last frame calls one of them.
  if (anim->isPlaying)
    Lock(true);
  else
    anim->IsOpen() ? HandleOnEndAnimReached() : HandleOnStartAnimReached();
}

void TYCGrandparentsAutoBed::OnPointerUp(Sender, Vector2) {
  if (!anim || anim->isPlaying || !HasNoCharacters()) return;
  anim->PlayTheAnimation();
  Lock(true);
}

void TYCGrandparentsAutoBed::HandleOnStartAnimReached() {
  Lock(false);
  for (auto& half : {bedLeft, bedRight}) half->DiscardAll();
}

// The places also list who waits in the drawer until somebody looks this way again.
bool TYCGrandparentsAutoBed::HasNoCharacters() const {
  auto isPerson = [](auto& toy) { return toy && toy->template GetComponent<Extensions::TYECharacterController>(); };
  return std::ranges::none_of(bedLeft->DraggablesList(), isPerson) &&
         std::ranges::none_of(bedRight->DraggablesList(), isPerson);
}

void TYCGrandparentsAutoBed::Lock(bool isMoving) {
  // On the way neither the lever nor the places can be used; when it is shut, only the lever; when
  // it is open, both.
  SwitchOnOrOff(leverCollider, !isMoving);
  for (auto& half : {bedLeft, bedRight}) SetWithinReach(half->object, !isMoving && anim->IsOpen());
}

// ---- The massage chair

void TYCGrandparentsMovingChair::OnStarted() {
  if (!Needs(rChair.GetTarget(chairSocket), "its seat")) return;
  RestsHere(chairSocket->transform);
  chairSocket->OnReceivedObject.Add(*this, &TYCGrandparentsMovingChair::HandleReceived);
  chairSocket->OnRemovedObject.Add(*this, &TYCGrandparentsMovingChair::HandleRemoved);
}

void TYCGrandparentsMovingChair::HandleReceived() {
  if (auto animator = GetComponent<Animator>(); Needs(animator, "an animator")) animator->Play("Play");
}

void TYCGrandparentsMovingChair::HandleRemoved() {
  if (auto animator = GetComponent<Animator>()) animator->Play("Default");
  // The seat may stand at one of the other two places when it is left, and the next sitter starts
  // from the resting one.
  SetPositionForSocketState1();
}

void TYCGrandparentsMovingChair::SetPositionForSocketState1() {
  if (chairSocket) PutAtRest(chairSocket->transform);
}
void TYCGrandparentsMovingChair::SetPositionForSocketState2() {
  if (chairSocket) chairSocket->transform.SetLocalPosition(socketPositionState2);
}
void TYCGrandparentsMovingChair::SetPositionForSocketState3() {
  if (chairSocket) chairSocket->transform.SetLocalPosition(socketPositionState3);
}

// ---- The rocking chair

void TYCGrandparentsRockingChair::OnStarted() {
  if (!Needs(Fill(anim), "its frames")) return;
  socket->OnReceivedObject.Add(*this, &TYCGrandparentsRockingChair::HandleOnReceivedObject);
  socket->OnRemovedObject.Add(*this, &TYCGrandparentsRockingChair::HandleOnRemovedObject);
}

void TYCGrandparentsRockingChair::HandleOnReceivedObject() {
  if (!anim->isPlaying) anim->PlayTheAnimation();
  ac.KeepPlaying();
}

void TYCGrandparentsRockingChair::HandleOnRemovedObject() {
  Rewind(anim);
  ac.Stop();
  // OnLateFrame follows only playing pictures, so the seat is brought to the rewound one here.
  FollowFrame();
}

void TYCGrandparentsRockingChair::OnLateFrame() {
  if (anim && anim->isPlaying) FollowFrame();
}

void TYCGrandparentsRockingChair::FollowFrame() {
  // Reads no further than the shortest list: 4 pictures with 2 places make 2. If the picture that
  // shows has no place, the seat stays where it is.
  size_t known = std::min({anim->objects.size(), socketPositions.size(), size_t{3}});
  for (size_t i = 0; i < known; ++i) {
    if (!anim->objects[i] || !anim->objects[i]->IsActiveSelf()) continue;
    if (socket->LocalPosition() != socketPositions[i]) socket->SetLocalPosition(socketPositions[i]);
    return;
  }
}

}

namespace Tillory::Custom {

// ---- The barber's chair

void TYCGrandparentsHydraulicChair::OnStarted() {
  if (!Needs(FillFromCildren(socket), "a seat") || !Needs(FillFromCildren(clickable), "a pedal")) return;
  // Takes off the lift that it has now: a seat at 1.5 with a lift of 0.5 has its low at 1. Without
  // that, a chair that starts raised would climb higher at the next move.
  lowSeat = socket->LocalPositionY() - Lift();
  lowPedal = clickable->LocalPositionY() - Lift();
  clickable->OnPointerUp.Add(*this, &TYCGrandparentsHydraulicChair::HandleAnimation);
}

void TYCGrandparentsHydraulicChair::HandleAnimation() {
  if (moving.IsRunning()) return;  // a second finger
  // Turned before the move begins, since Lift() then gives the height to go to.
  isUp = !isUp;
  if (auto collider = clickable->EventCollider()) SwitchOff(*collider);
  moving = StartRoutine(Move());
}

Routine TYCGrandparentsHydraulicChair::Move() {
  float seat = socket->LocalPositionY(), pedal = clickable->LocalPositionY();
  co_await Over(0.2f, [&](float share) {
    socket->SetLocalPositionY(Lerp(seat, lowSeat + Lift(), share));
    clickable->SetLocalPositionY(Lerp(pedal, lowPedal + Lift(), share));
  });
  Arrive();
}

void TYCGrandparentsHydraulicChair::Arrive() {
  socket->SetLocalPositionY(lowSeat + Lift());
  clickable->SetLocalPositionY(lowPedal + Lift());
  if (auto collider = clickable->EventCollider()) SwitchOn(*collider);
}

void TYCGrandparentsHydraulicChair::OnBeforeSave() {
  if (!moving.IsRunning()) return;
  // Saved halfway, at 1.25 with a lift of 0.5, the seat would get a low of 0.75 instead of 1 at
  // the next start. The routine is ended first, so that it can't move the parts again after they
  // have arrived.
  StopRoutine(moving);
  Arrive();
}

}
