#include "locations/home/taxi.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/glide.h"
#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "engine/content/scenes.h"
#include "map/gps_map.h"
#include "save/save_manager.h"
#include "save/sharing.h"

namespace Tillory::Custom::Home {

// ---- Calling it and sending it off

void TYCHomeTaxiCall::CallTaxi(bool onlyCall) {
  if ((carcalled && onlyCall) || !CallOrSend()) return;
  if (carcalled) {
    StartRoutine(GlideAlong(object, Calcoffset(stopoffset).x, 1.5f));
  } else {
    StartRoutine(OpenMap(mapDelay));
  }
}

Routine TYCHomeTaxiCall::OpenMap(float openMapDelay) {
  auto shownRoom = [] {
    auto* room = TYCameraManager::Instance()->CurrentRoom();
    return room ? room->RoomName : std::string();
  };
  std::string leftRoom = shownRoom();
  co_await Seconds(openMapDelay);
  while (TYGameManager::Instance()->IsLoading()) co_await NextFrame();  // back from a pause
  if (shownRoom() != leftRoom) co_return;                               // the child has gone home meanwhile
  if (auto* street = GPSMap::ArrivalRoom(); street && TYSaveManager::Instance()) {
    TYSaveManager::Instance()->roomInformations = {street->RoomName,
                                                   TYCameraManager::PlaceInRoom(*street, street->navigator)};
  }
  // A new scene knows only what was saved.
  if (TYGameManager::Instance()->enableSharing && Core::TYSharing::Instance().Save()) {
    TYCHomeTaxiRide::Begin();
  } else {
    TYCameraManager::Instance()->GoToRoom(GPSMap::roomName, 0.5f);
  }
}

void TYCHomeTaxiButton::CallTaxi() {
  isOn = !isOn;
  button->sprite = isOn ? onButton : offButton;
}

// ---- The car

Routine TYCHomeTaxiCar::YCloseDoor() {
  while (door && door->isPlaying) co_await NextFrame();
  if (door && door->IsOpen()) door->PlayAnimation(false);
}

void TYCHomeTaxiCar::SetSocketElements(TYSocket& socket, bool show) {
  for (auto& toy : std::vector(socket.DraggablesList())) {
    if (toy) toy->SetActive(show);
  }
}

// ---- The ride

void TYCHomeTaxiRide::Begin() {
  isExpected = true;
  Scenes::Load(2);
}

void TYCHomeTaxiRide::OnCreated() {
  isAfterTaxi = std::exchange(isExpected, false);
  if (isAfterTaxi) Scenes::Keep(object);
}

void TYCHomeTaxiRide::OnLateFrame() {
  auto game = TYGameManager::Instance();
  if (!isAfterTaxi || !game || !game->GameStarted() || game->IsLoading()) return;
  TYCameraManager::Instance()->GoToRoom(GPSMap::roomName, 0.5f);
  isAfterTaxi = false;
  Destroy(&object);
}

}
