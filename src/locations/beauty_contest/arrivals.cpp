/*
 * Toys that a socket has received are put right: moved inside its bounds, set to a depth or turned
 * to an angle. Most of this runs in routines that first wait for a frame or for the toy to grow,
 * and then measure its drag collider anew. The toy may be gone after such a wait, so it is tested
 * again before use.
 */
#include "locations/beauty_contest/arrivals.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::BeautyContest {

Routine TYCBeautyContestFixSocketEnterDragCollider::YFixCollider(Ref<TYDraggableObject> toy) {
  co_await Seconds(5);
  while (toy && toy->NumOfChilds() > 0 && toy->transform.Child(0).LocalScale().x <= 0.98f) co_await NextFrame();
  if (toy) toy->Physics()->UpdateDragCollider();
}

void TYCBeautyContestMakeSureIsInsideCollider::OnStarted() {
  if (Needs(Socket(), "its socket")) Socket()->MakeShureIsInsideCollider = false;
}

Routine TYCBeautyContestMakeSureIsInsideCollider::YGoInsideCollider(Ref<TYDraggableObject> toy) {
  auto touch = toy->Physics()->DraggableCollider();
  auto place = Socket()->Collider();
  if (!touch || !place) co_return;
  Bounds box = touch->Bounds(), room = place->Bounds();
  auto move = [](float low, float high, float lowest, float highest) {
    // First down until the top fits, then up if the bottom is now too low. In a room from 0 to 10,
    // a box from 8 to 12 moves by -2. One from -1 to 11 moves by -1 and then by 2, and lies from 0
    // to 12.
    float down = std::min(highest - high, 0.f);
    return down + std::max(lowest - (low + down), 0.f);
  };
  Vector2 by;
  if (vertical) by.y = move(box.Min().y, box.Max().y, room.Min().y, room.Max().y);
  if (horizontal) by.x = move(box.Min().x, box.Max().x, room.Min().x, room.Max().x);
  toy->SetWorldPosition(toy->WorldPosition() + by);
  co_await EndOfFrame();
  if (toy) toy->Physics()->UpdateDragCollider();
}

void TYCBeautyContestSetZOnReceive::OnStarted() {
  if (auto toy = Needs(Socket(), "its socket") ? Socket()->FirstToy() : nullptr) toy->SetWorldPositionZ(zToSet);
}

void TYCBeautyContestSetZOnReceive::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  toy.SetLocalPositionZ(zToSet);
}

Routine TYCBeautyContestSocketRotation::YSetRotation(Ref<TYDraggableObject> toy) {
  co_await EndOfFrame();
  if (!toy) co_return;
  toy->transform.SetLocalAngle(rotationInSocket);
  auto sprites = toy->Sprites();
  auto picture = sprites ? sprites->MainSprite() : nullptr;
  if (picture && toSetSpriteRotationAsWell) picture->transform.SetLocalAngle(rotationInSocket);
  while (sprites && sprites->Scale().x < 0.95f) co_await NextFrame();
  if (toy) toy->Physics()->UpdateDragCollider();
}

}
