#include "map/gps_map_car.h"

#include "core/reports/logging.h"
#include "core/rooms/camera_bounds.h"
#include "core/rooms/camera_manager.h"
#include "core/start/game_manager.h"
#include "core/utilities.h"
#include "engine/services/device.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/toys/called_car.h"
#include "map/gps_layout.h"
#include "map/gps_map.h"
#include "map/gps_map_car_parts.h"
#include "save/save_manager.h"

namespace Tillory::Custom {

void GPSMapCar::OnCreated() {
  if (lastGame == Device::PackageName()) {
    SetWorldPositionX(lastGamePosition);
    _isVisible = IsInArrivalRoom();
  } else {
    Park();
  }
  WatchSeats();
}

void GPSMapCar::OnStarted() {
  if (_isVisible && !showing) {
    idleController.Play();
    ShowOnMap();
  }
  if (targetFrontGame == Device::PackageName()) WaitEnter();
  OnAfterLoad();
}

// ---- Coming and going

void GPSMapCar::ShowCar(Cars wait) {
  auto* room = GPSMap::ArrivalRoom();
  if (_isVisible || !room) return;
  targetFrontGame.clear();
  TYCameraManager::Instance()->onRoomChanged.Remove(*this, &GPSMapCar::ShowInFront);
  lastGame = Device::PackageName();
  LogInfo("----show car----");
  _isVisible = true;
  lastGamePosition = (room->leftLimit + room->rightLimit) / 2;
  bool reposition = true;
  if (hiding.IsRunning()) {
    StopRoutine(hiding);
    leaveController.Stop();
    const Rectangle& view = TYCameraBounds::Instance()->Rect();
    Rectangle car = TYUtilities::CalculateBoundsFromRenderers(object);
    reposition = car.XMax() < view.XMin() || car.XMin() > view.XMax();
  }
  showing = StartRoutine(Show(reposition, std::move(wait)));
  ShowOnMap();
}

Routine GPSMapCar::Show(bool reposition, Cars wait) {
  idleController.Stop();
  LogInfo("SHOWCAR");
  CloseDoors();
  float target = FindStop();
  if (reposition) {
    SetWorldPositionX(GPSMap::ArrivalRoom()->leftLimit - Width());
    for (auto& other : wait) {
      while (other && (other->_isVisible || other->hiding.IsRunning())) co_await NextFrame();
    }
  }
  lastGamePosition = target;
  (WorldPositionX() < target && entering ? enterController : idleController).Play();
  co_await Seconds(0.25f);
  co_await DriveTo(target);
  if (idle) TYCDebugLogDisplayer::OwnPrinter("IDLE SOUND");
  idleController.KeepPlaying();
  showing = {};
  onVisibleChanged(true);
}

// Before the child, and beside the place of a taxi that can be called: either would hide the other one's seats. The
// button that calls it stays in view, too.
float GPSMapCar::FindStop() const {
  constexpr float gap = 0.3f;
  const float half = Width() / 2 + gap;
  float place = TYCameraManager::Instance()->CameraTransform().Position().x;
  for (auto& call : Scene::Current().FindAll<Extensions::CarCall>()) {
    if (!call->car || !call->button) continue;
    const float middle = call->Calcoffset(call->stopoffset).x;
    const float taxi = TYUtilities::CalculateBoundsFromRenderers(call->car->object).width / 2;
    const Rectangle button = TYUtilities::CalculateBoundsFromRenderers(call->button->object);
    const float from = std::min(middle - taxi, button.XMin()) - half;
    const float to = std::max(middle + taxi, button.XMax()) + half;
    if (from < place && place < to) place = place < (from + to) / 2 ? from : to;
  }
  return place;
}

void GPSMapCar::HideCar() {
  if (!std::exchange(_isVisible, false)) return;
  LogInfo("------hide car------");
  if (showing) {
    StopRoutine(std::exchange(showing, {}));
    onVisibleChanged(true);
  }
  idleController.Stop();
  enterController.Stop();
  if (IsInArrivalRoom()) {
    hiding = StartRoutine(Hide());
  } else {
    Park();
  }
}

Routine GPSMapCar::Hide() {
  LogInfo("HIDE CAR");
  CloseDoors();
  onVisibleChanged(false);
  lastGamePosition = GPSMap::ArrivalRoom()->rightLimit + Width() + 1;
  leaveController.Play();
  co_await DriveTo(lastGamePosition);
  leaveController.Stop();
}

void GPSMapCar::HideInstantly() {
  if (!std::exchange(_isVisible, false)) return;
  StopRoutine(std::exchange(showing, {}));
  idleController.Stop();
  Park();
}

// While nobody looks there.
void GPSMapCar::ShowInstantly() {
  for (auto& other : transform.Parent()->GetComponentsBelow<GPSMapCar>()) {
    if (other != *this) other->HideInstantly();
  }
  _isVisible = true;
  StopRoutine(std::exchange(showing, {}));
  StopRoutine(hiding);
  leaveController.Stop();
  targetFrontGame.clear();
  lastGame = Device::PackageName();
  lastGamePosition = FindStop();
  SetWorldPositionX(lastGamePosition);
  GPSMap::ArrivalRoom()->navigator = lastGamePosition;  // who comes back stands before it
  idleController.KeepPlaying();
  ShowOnMap();
}

GPSMapCar::Cars GPSMapCar::HideOthers() {
  Cars others = transform.Parent() ? transform.Parent()->GetComponentsBelow<GPSMapCar>(true) : Cars();
  std::erase_if(others, [&](auto& car) { return car == *this || !car->_isVisible; });
  for (auto& car : others) car->HideCar();
  return others;
}

Routine GPSMapCar::DriveTo(float target) {
  while (std::abs(WorldPositionX() - target) > 0.1f) {
    co_await NextFrame();
    float turn = (WorldPositionX() < target ? -rollSpeed : rollSpeed) * Clock::FrameSeconds();
    for (auto& wheel : wheels) {
      if (wheel) wheel->SetLocalEulerAngles({0, 0, wheel->LocalEulerAngles().z + turn});
    }
    float step = carSpeed * Clock::FrameSeconds();
    SetWorldPositionX(WorldPositionX() + Clamp(target - WorldPositionX(), -step, step));
  }
}

void GPSMapCar::CloseDoors() {
  for (auto& door : objectAnimations) {
    if (door && !door->isPlaying && door->index + 1 == std::ssize(door->objects)) door->PlayAnimation();
  }
  if (auto door = GetComponentBelow<GPSMapCarSlidingDoor>(true)) door->Close();
}

void GPSMapCar::Park() {
  constexpr float parkingPlace = -999;
  SetWorldPositionX(parkingPlace);
  // Where it stands in another app is that app's to say.
  if (lastGame == Device::PackageName()) lastGamePosition = parkingPlace;
  onVisibleChanged(false);
}

void GPSMapCar::ShowOnMap() {
  if (GPSMap::instance && mapSprite) GPSMap::instance->SetCarSprite(mapSprite);
}

float GPSMapCar::Width() const { return TYUtilities::CalculateBoundsFromRenderers(object).width; }

bool GPSMapCar::IsInArrivalRoom() const {
  auto* room = GPSMap::ArrivalRoom();
  float x = WorldPositionX(), half = Width() / 2;
  return room && room->rightLimit > x - half && room->leftLimit < x + half;
}

// ---- From another app

void GPSMapCar::WaitEnter() {
  auto* room = GPSMap::ArrivalRoom();
  if (!room) return;
  TYSaveManager::Instance()->roomInformations.lastRoom = room->RoomName;
  TYSaveManager::Instance()->Save();
  TYCameraManager::Instance()->onRoomChanged.Remove(*this, &GPSMapCar::ShowInFront);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &GPSMapCar::ShowInFront);
}

void GPSMapCar::ShowInFront(TYGeneralGameManager::RoomInformations& room) {
  TYCameraManager::Instance()->onRoomChanged.Remove(*this, &GPSMapCar::ShowInFront);
  if (&room != GPSMap::ArrivalRoom()) return;
  // Its last place was one in the other app's world.
  if (std::exchange(lastGame, Device::PackageName()) != lastGame) Park();
  StartRoutine(CameFromOtherGame());
}

Routine GPSMapCar::CameFromOtherGame() {
  co_await NextFrame();
  StopRoutine(std::exchange(showing, {}));
  _isVisible = false;
  HideOthers();
  LogInfo("CAMEFORMOTHERGAME");
  auto layout = TYUtilities::FindComponent<GPSLayout>();
  if (!layout) co_return LogInfo("NOGPSLAYOUT");
  LogInfo("HAS GPSLAYOUT  version=", layout->IsCurrentVersion() ? "False" : "True",
          " ismap = ", layout->isMap ? "True" : "False");
  if (!layout->IsCurrentVersion() || TYGameManager::IsLowEndDevice()) co_return;
  LogInfo("======+showcar = True");
  ShowCar();
}

// A picture without a material is drawn plainly: there is nothing to put right.
void GPSMapCar::FixMaterials() {
  LogInfo("CARNAME ", object.name);
  LogInfo("GPS CAR MATERIAL = ");
  LogInfo("===CAREND");
}

}
