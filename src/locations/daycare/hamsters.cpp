/*
 * Moves toys and the camera about the hamsters' tank, driven by socket events and changes of room.
 * A toy dropped on the rim leaves that socket at once and becomes a child of the ground, at a free
 * place. The wheel runs as a routine that looks at its socket before each step. The gift cameras
 * listen for a gift being given and for room changes, and share the moves in GiftCamera.
 */
#include "locations/daycare/hamsters.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

// ---- The rim

// The first free place from the middle outwards, so that none hides another.
static Vector2 FindPlace(const Transform& ground) {
  constexpr Vector2 middle{416, 1.6f};
  constexpr float distance = 1.1f;
  constexpr int most = 4;
  // Nine places are tried: offsets 0, 1.1, -1.1, 2.2, -2.2 and so on to -4.4. A toy within 0.55 of
  // a place makes it taken; children that can't be dragged don't count.
  for (int i = 0; i <= 2 * most; ++i) {
    Vector2 place = middle + Vector2{distance * static_cast<float>(i % 2 ? (i + 1) / 2 : -i / 2), 0};
    bool isFree = true;
    for (Transform* other : ground.Children())
      isFree &= !other->GetComponent<TYDraggableObject>() || Distance(Vector2(other->Position()), place) > distance / 2;
    if (isFree) return place;
  }
  // With all nine taken, toys pile up in the middle.
  return middle;
}

void TYCDaycareHamstertankBorder::OnReceivedObject(TYSocket& rim, TYDraggableObject& toy) {
  // Held from before the rim is emptied, because the toy is used again afterwards and may be gone
  // by then.
  Ref landing = toy;
  Vector2 place = FindPlace(graund->transform);
  rim.RemoveAll();
  if (!landing) return;
  toy.SetWorldPosition(place);
  TYUtilities::SetParent(toy, Ref(graund->transform));
  if (auto ground = graund->GetComponent<TYPlacementCollider>()) {
    toy.SetCurrentPlacementParent(ground);
    ground->UpdateOrdering();
  }
}

// ---- The wheel

void TYCDaycareHamsterwheelAnim::OnReceivedObject(TYSocket&, TYDraggableObject&) {
  rattle.KeepPlaying();
  // A runner put in while the last step still finishes is picked up by the running loop, so a
  // second one must not start.
  if (!isTurning) StartRoutine(Turn());
}

void TYCDaycareHamsterwheelAnim::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  if (!Socket()->FirstToy()) rattle.Stop();
}

// By a tenth at a time; the last one is finished.
Routine TYCDaycareHamsterwheelAnim::Turn() {
  isTurning = true;
  // Ten steps of 36 degrees make a full turn in a second. An emptied socket is noticed only
  // between steps, so the wheel stops at a multiple of 36 degrees from where it began.
  while (Socket()->FirstToy() && co_await TurnBy(sprite, 36, 0.1f)) {
  }
  isTurning = false;
}

// ---- The room

static bool IsTank(const TYGeneralGameManager::RoomInformations& room) { return room.RoomName == "HamsterTank"; }

void TYCDaycareCharControler::OnStarted() {
  button = SceneObject::Find("TopCornerButtons");
  if (auto cameras = TYCameraManager::Instance())
    cameras->onRoomChanged.Add(*this, &TYCDaycareCharControler::HandleRoomChanged);
}

void TYCDaycareCharControler::HandleRoomChanged(TYGeneralGameManager::RoomInformations& room) {
  ShowThing(button, !IsTank(room));
}

// ---- Gifts

void GiftCamera::WatchRooms() {
  if (auto cameras = TYCameraManager::Instance()) cameras->onRoomChanged.Add(*this, &GiftCamera::HandleRoomChanged);
}

void GiftCamera::HandleRoomChanged() {
  auto cameras = TYCameraManager::Instance();
  auto* room = cameras->CurrentRoom();
  // This is a looser test than IsTank: the word may stand anywhere in the room's name.
  if (room && HasWord(room->RoomName, "hamster")) cameras->SetCameraXPosition(0.5f);
}

void GiftCamera::GoToGift(const TYGeneralGameManager::RoomInformations& room) {
  auto cameras = TYCameraManager::Instance();
  if (!cameras) return;
  cameras->GoToRoom(room, 0.5f);
  cameras->SetCameraXPosition(0.5f);
}

// A gift is hidden before it could start, and is given before it does.
void TYCDaycareGiftCamera::OnCreated() {
  WatchRooms();
  if (Fill(giftItem)) giftItem->onGiftAllocated.Add(*this, &TYCDaycareGiftCamera::HandleGiven);
}

void TYCDaycareGiftCamera::HandleGiven() {
  // Taken off first, so that a later allocation of the same gift doesn't pull the camera here
  // again.
  giftItem->onGiftAllocated.Remove(*this, &TYCDaycareGiftCamera::HandleGiven);
  GoToGift(giftItem->RoomTag);
}

void TYCDaycareDailyGiftCamera::OnCreated() {
  WatchRooms();
  if (Fill(gift)) gift->onGiftAllocated.Add(*this, &TYCDaycareDailyGiftCamera::HandleGiven);
}

void TYCDaycareDailyGiftCamera::HandleGiven() {
  gift->onGiftAllocated.Remove(*this, &TYCDaycareDailyGiftCamera::HandleGiven);
  GoToGift(gift->RoomTag);
}

}
