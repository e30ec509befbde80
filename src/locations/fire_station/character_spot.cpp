/*
 * Holds back the hands of one character while they are on screen, and lets a scene jump to another
 * room at the press of a door. The character is looked up once after the start and watched until
 * they leave the socket or the watcher is destroyed; both ways go through Leave, which gives the
 * hands back.
 */
#include "locations/fire_station/character_spot.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;

Routine TYCFireStationCharPosMission::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) co_return;
  // Heard before the wait below; a removal during it finds watched empty and does nothing.
  socket->OnRemovedObject.Add(*this, &TYCFireStationCharPosMission::HandleRemove);
  co_await EndOfStart();
  auto toy = socket->FirstToy();
  watched = toy ? toy->GetComponent<TYECharacterController>() : Ref<TYECharacterController>();
  if (!watched) co_return;
  watched->OnBecameVisible.Add(*this, &TYCFireStationCharPosMission::HandleVisible);
  watched->OnBecameInvisible.Add(*this, &TYCFireStationCharPosMission::HandleInvisible);
}

void TYCFireStationCharPosMission::HandleRemove(TYSocket&, TYDraggableObject& toy) {
  // Other toys may leave the socket without ending the watch.
  if (watched && watched == toy.GetComponent<TYECharacterController>()) Leave();
}

void TYCFireStationCharPosMission::Leave() {
  if (!watched) return;
  watched->OnBecameVisible.Remove(*this, &TYCFireStationCharPosMission::HandleVisible);
  watched->OnBecameInvisible.Remove(*this, &TYCFireStationCharPosMission::HandleInvisible);
  // Empties watched before the hands are switched on, so a second Leave, as from OnDestroyed after
  // a removal, returns at once.
  SetHands(std::exchange(watched, {}), true);
}

void TYCFireStationCharPosMission::SetHands(const Ref<TYECharacterController>& person, bool canTake) {
  if (!person) return;
  for (auto& hand : person->socketData.Hands()) hand->SetCollider(canTake);
}

void TYCFireStationTestMission::OnStarted() {
  if (auto door = startButton.GetTarget<TYRoomNavigator>(); Needs(door, "startButton"))
    door->OnPointerUp.Add(*this, &TYCFireStationTestMission::HandleClick);
}

void TYCFireStationTestMission::HandleClick() {
  auto current = TYCameraManager::Instance()->CurrentRoom();
  // The first press sets isStarted even if the room doesn't match, so later presses do nothing.
  if (std::exchange(isStarted, true) || !current || current->RoomName != missionRoom.RoomName) return;
  TYCameraManager::Instance()->GoToRoom(otherRoom, 0.5f);
}

}
