/*
 * Makes the furniture of the garage react to taps and to things put into sockets. The sign and the
 * laptop listen to the click animation on their own object and switch something else at its two
 * ends. The pair of doors and the fridge move on a press, while the cabinet and the juice socket
 * arrange what their socket receives. Each hooks up its events in OnStarted, so nothing reacts
 * before that.
 */
#include "locations/garage/furniture.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

using Extensions::TYEClickObjectAnimation;

// ---- The sign

void TYCGarageDoorSigen::OnStarted() {
  auto anim = GetComponent<TYEClickObjectAnimation>();
  if (!Needs(anim, "its pictures")) return;
  anim->onStartAnimReached.Add(*this, &TYCGarageDoorSigen::Anim_onStartAnimReached);
  anim->onEndAnimReached.Add(*this, &TYCGarageDoorSigen::Anim_onEndAnimReached);
  // A sign that starts on its second side sends no event for it, so the handler is called by hand;
  // otherwise the door could be opened until the next turn.
  if (anim->IsOpen()) Anim_onEndAnimReached();
}

void TYCGarageDoorSigen::Anim_onStartAnimReached() { SwitchOn(*bc2d); }
void TYCGarageDoorSigen::Anim_onEndAnimReached() { SwitchOff(*bc2d); }

// ---- The laptop

void TYCGarageLeptopOn::OnStarted() {
  auto anim = GetComponent<TYEClickObjectAnimation>();
  if (!Needs(anim, "its pictures")) return;
  // The screen changes in these two events alone, so between them it keeps the state it had.
  anim->onStartAnimReached.Add(*this, &TYCGarageLeptopOn::Anim_onStartAnimReached);
  anim->onEndAnimReached.Add(*this, &TYCGarageLeptopOn::Anim_onEndAnimReached);
}

// ---- The pair of doors

void TYCGarageOpenCloseDoor::OnStarted() {
  clickable1->OnPointerDown.Add(*this, &TYCGarageOpenCloseDoor::Clickable1_OnPointerDown);
  clickable2->OnPointerDown.Add(*this, &TYCGarageOpenCloseDoor::Clickable2_OnPointerDown);
}

// The numbers are crossed in these two handlers, not where they are hooked up: clickable1 plays
// anim2, and clickable2 plays anim1.
void TYCGarageOpenCloseDoor::Clickable1_OnPointerDown() { anim2->PlayAnimation(); }
void TYCGarageOpenCloseDoor::Clickable2_OnPointerDown() { anim1->PlayAnimation(); }

// ---- The fridge

void TYCGarageFridgeDoor::OnStarted() {
  float x = LocalPositionX(), y = LocalPositionY();
  // The nearer end wins: with startPos 0 and targetPos 4, an x of 3 is 1 from open and 3 from
  // shut, so it counts as open. Exactly halfway counts as shut.
  open = std::abs(x - targetPos) < std::abs(x - startPos);  // it may have been left on its way
  leaf.Add(object, {startPos, y}, {targetPos, y});
  // The other children of the same parent are the contents; the leaf itself must be left out.
  for (Transform* place : transform.Parent()->Children()) {
    if (place != &transform) leaf.AddContents(place->object);
  }
  leaf.Stand(open);
}

void TYCGarageFridgeDoor::OnPointerDown(Sender, Vector2) {
  // The flag flips at the tap and not at the end of the slide, so a tap on the way sends the leaf
  // back.
  leaf.Slide(open = !open, {.time = 1, .easetype = Ease::linear});
}

// ---- The file cabinet

void TYCGarageFileCabinet::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  // Coming and going share one handler, as both need the whole row laid out again.
  if (Needs(socket, "a socket"))
    HearComingAndGoing(*socket, *this, &TYCGarageFileCabinet::PutInRow, &TYCGarageFileCabinet::PutInRow);
}

void TYCGarageFileCabinet::PutInRow(TYSocket& socket, TYDraggableObject& moved) {
  moved.Physics()->UpdateDragCollider();
  moved.Physics()->UpdateSupportCollider();
  auto files = socket.Toys();
  // A file's place follows from its index among the socket's toys. Files beyond the list stay
  // where they are: with three places, a fourth file isn't moved.
  for (size_t i = 0; i < std::min(files.size(), listOfPos.size()); ++i) files[i]->SetWorldPosition(listOfPos[i]);
}

// ---- The juice

void TYCGarageJuiceSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (Needs(socket, "a socket")) socket->OnReceivedObject.Add(*this, &TYCGarageJuiceSocket::Socket_OnReceivedObject);
}

void TYCGarageJuiceSocket::Socket_OnReceivedObject(Sender, TYDraggableObject& draggable) {
  // The lean is added to the angle it came with: 0 becomes 40, and 10 becomes 50.
  draggable.SetLocalRotation(draggable.LocalRotation() + 40);
}

}
