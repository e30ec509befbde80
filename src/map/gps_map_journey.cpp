// What goes from the map of one app to that of the next.
#include <filesystem>

#include "core/reports/logging.h"
#include "core/rooms/room.h"
#include "core/start/game_information.h"
#include "engine/files.h"
#include "engine/services/device.h"
#include "extensions/behaviours/pictures/visibility.h"
#include "extensions/characters/character_controller.h"
#include "map/gps_map.h"
#include "map/gps_map_car.h"
#include "map/gps_map_game.h"
#include "save/rooms/temporary_files.h"
#include "save/save_manager.h"
#include "save/sharing.h"

namespace Tillory::Custom {

using Core::TYSaveManager;
using Core::TYSharing;

static std::string MapFileIn(const std::string& folder) { return Text(folder, "/", GPSMap::roomName, ".roominfo"); }

static bool IsPlainFile(const std::string& path) {
  std::error_code ignored;
  return std::filesystem::is_regular_file(std::filesystem::symlink_status(path, ignored));
}

// ---- Leaving

// The car that stands in the arrival room goes along, if there is one.
void GPSMap::Leave() {
  if (!activeAnimation) return;
  Ref<GPSMapGame> game = activeAnimation->game;
  auto cars = GetComponentsBelow<GPSMapCar>();
  auto standing = std::ranges::find_if(cars, [](auto& each) { return each->IsVisible(); });
  auto announce = [&](const std::string& package) {
    if (standing == cars.end() || !*standing || !TYSaveManager::Instance()) return;
    TYSaveManager::Instance()->commonData.showCarInFront = (*standing)->targetFrontGame = package;
    TYSaveManager::Instance()->commonData.car = (*standing)->object.name;
    TYSaveManager::Instance()->Save();
  };
  announce(game->androidIdentifier);
  CleanLastAnimationData();
  if (!game->GoToThisGame()) announce("");
  GoToArrivalRoom();
}

void GPSMap::UnFocused() {
  TYCDebugLogDisplayer::OwnPrinter("un focus");
  if (!IsShown() || !TYSaveManager::Instance()) return;
  TYSaveManager::Instance()->commonData.showInFront = Device::PackageName();
  TYSaveManager::Instance()->Save();
}

void GPSMap::BeforeRoomSave(Core::TYRoom& room) {
  if (room.RoomTag.RoomName == roomName) TYSharing::Instance().roomTravels = true;
}

void GPSMap::AfterRoomSave(Core::TYRoom& room) {
  if (room.RoomTag.RoomName == roomName) isRoomInSave = true;
}

// The copies take their places together with all else of this save, or not at all.
void GPSMap::AfterSave(Core::TempFileHolder& fileHolder) {
  if (!std::exchange(isRoomInSave, false)) return;
  // A file that hasn't changed isn't written again, but another app may lack it.
  std::string path = MapFileIn(TYSharing::MyGameDirectory());
  auto written = fileHolder.GetBuffer();
  auto fresh = std::ranges::find(written, path, &Core::TempFileHolder::TempFileData::targetFile);
  auto cars = Files::Read(fresh == written.end() ? path : fresh->tempFile);
  if (!cars) return LogError("Can't read ", path, ": the other apps don't get the cars");
  for (auto& folder : TYSharing::GetOtherGamesPath()) {
    if (!IsPlainFile(Text(folder, "/", TYSaveManager::FILENAME))) continue;
    try {
      fileHolder.Write(MapFileIn(folder), *cars);
    } catch (const std::system_error& error) {
      LogError("Another app doesn't get the cars: ", error.what());
    }
  }
}

// ---- Arriving

// An app that has never run, or has given up its rooms, was handed no file. Those of the others are all alike.
void GPSMap::BeforeRoomLoad(Core::TYRoom& room) {
  std::string path = MapFileIn(TYSharing::MyGameDirectory());
  if (room.RoomTag.RoomName != roomName || IsPlainFile(path)) return;
  auto layout = Scene::Current().FindFirst<IMapLayout>(true);
  if (layout && layout->MapVersion() != TYSaveManager::Instance()->commonData.mapVersion) return;
  for (auto& folder : TYSharing::GetOtherGamesPath()) {
    auto cars = Files::Read(MapFileIn(folder));
    if (!cars) continue;
    if (!Files::Replace(path, *cars)) LogError("Can't write ", path, ": the cars are as they were built");
    return;
  }
}

void GPSMap::AfterLoad() {
  auto& common = TYSaveManager::Instance()->commonData;
  if (common.showCarInFront != Device::PackageName()) return;
  common.showCarInFront.clear();
  for (auto& arriving : GetComponentsBelow<GPSMapCar>()) {
    if (arriving->object.name != common.car) continue;
    GoToArrivalRoom();
    arriving->WaitEnter();
    // Everybody tells afresh whether they are in view.
    for (auto& person : Extensions::TYECharacterController::characters) {
      if (auto visibility = person ? person->Visibility() : nullptr)
        visibility->isVisibleStatus = Extensions::TYEVisibility::VisibleStatus::Unknown;
    }
    break;
  }
  TYSaveManager::Instance()->Save();
}

void GPSResetCamera::OnCreated() {
  TYSharing::Instance().onAfterLoad.Add(*this, &GPSResetCamera::TYSharing_OnAfterLoad);
}

void GPSResetCamera::TYSharing_OnAfterLoad() {
  if (TYSaveManager::Instance()->roomInformations.lastRoom != GPSMap::roomName) return;
  if (!GetComponentBelow<SpriteRenderer>() || !IsPlainFile(MapFileIn(TYSharing::MyGameDirectory())))
    GPSMap::GoToArrivalRoom();
}

}
