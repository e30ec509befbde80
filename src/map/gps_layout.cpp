#include "map/gps_layout.h"

#include <cerrno>
#include <cstring>

#include "core/drawer/bottom_menu.h"
#include "core/interface/button_list_popup.h"
#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/start/game_manager.h"
#include "core/start/general.h"
#include "engine/files.h"
#include "engine/services/device.h"
#include "engine/services/network.h"
#include "map/gps_car_button.h"
#include "map/gps_map.h"
#include "map/gps_map_car.h"
#include "save/save_manager.h"
#include "save/sharing.h"
#include "services/frame/leaving.h"
#include "services/frame/main_canvas.h"

namespace Tillory::Custom {

static int32_t PublishedMapVersion() {
  return TYSaveManager::Instance() ? TYSaveManager::Instance()->commonData.mapVersion : 0;
}

bool GPSLayout::IsCurrentVersion() const { return version == PublishedMapVersion(); }

void GPSLayout::OnCreated() {
  bool hasHome = IsHomeGameInstalled();
  LogInfo("1.################################# !IS HOME INSTALLED: ", hasHome ? "False" : "True",
          " / mapVersion: ", PublishedMapVersion(), " / VERSION: ", version);
  ShowChangeRoom(false);
  TYSharing& sharing = TYSharing::Instance();
  sharing.isOutdated.Add(*this, &GPSLayout::IsOutdated);
  if (TYGameManager::IsLowEndDevice() || !hasHome || !(isMap || IsCurrentVersion())) return SetActive(false);

  sharing.onAfterLoad.Add(*this, &GPSLayout::AfterLoad);
  sharing.shouldLoad.Add(*this, &GPSLayout::ShouldLoad);
  sharing.onBeforeSave.Add(*this, &GPSLayout::BeforeSave);
  sharing.onAfterSave.Add(*this, &GPSLayout::AfterSave);
  // No load follows where saving is off.
  if (auto game = TYGameManager::Instance()) game->focused.Add(*this, &GPSLayout::ListCars);
  LogInfo("MAP OK version =", PublishedMapVersion());
  if (FillFromCildren(popup)) popup->onBecameVisible.Add(*this, &GPSLayout::ListOpened);
  Fill(mapButton);
  ChooseWhatButtonDoes("awake");
  if (TYCameraManager::Instance()) TYCameraManager::Instance()->onRoomChanged.Add(*this, &GPSLayout::RoomChanged);
}

// ---- The map's file

// Another app may have driven the cars.
bool GPSLayout::ShouldLoad(TYRoom& room) { return room.RoomTag.RoomName == GPSMap::roomName; }

// Without the family's file nobody knows a version. The cars are still those that were saved.
bool GPSLayout::IsOutdated(TYRoom& room) {
  return ShouldLoad(room) && PublishedMapVersion() != 0 && !IsCurrentVersion();
}

void GPSLayout::AfterLoad() {
  LogInfo("MAP AFTER LOAD");
  ListCars();
}

void GPSLayout::BeforeSave() {
  if (IsCurrentVersion()) return;
  std::string path = Text(TYSharing::MyGameDirectory(), "/", GPSMap::roomName, ".roominfo");
  if (!Files::Read(path)) return;
  if (Files::Remove(path)) {
    TYCDebugLogDisplayer::OwnPrinter("Deleted ", path);
  } else {
    TYCDebugLogDisplayer::OwnPrinterError("Can't delete ", path, ": ", std::strerror(errno));
  }
}

void GPSLayout::AfterSave() {
  LogInfo("2.################################# IS MAP: ", isMap ? "True" : "False");
  // An app without the map has written no file of this version.
  if (isMap && GPSMap::instance) {
    TYSaveManager::Instance()->commonData.mapVersion = version;
    TYSaveManager::Instance()->Save();
  }
  LogInfo("mapVersion: ", PublishedMapVersion(), " / VERSION: ", version);
}

// ---- The list of cars

void GPSLayout::ListCars() {
  if (!Needs(popup, "popup")) return;
  popup->HideInstant();
  popup->elements.clear();
  for (auto& button : CarButtons()) DestroyNow(&button->object);
  auto room = GPSMap::instance ? GPSMap::instance->GetComponentAbove<TYRoom>() : nullptr;
  for (auto& car : room ? room->GetComponentsBelow<GPSMapCar>() : GPSMapCar::Cars()) {
    LogInfo("MAP ADDED CAR BUTTON ", popup->elements.size());
    SceneObject& copy = Copy(*carPrefab, list.Get());
    copy.name = car->object.name + "Button";
    copy.transform.SetLocalPosition({});
    popup->elements.push_back(copy.GetComponent<LayoutElement>());
    auto button = copy.GetComponent<GPSCarButton>();
    button->SetCar(*car);
    button->onPressed.Add(*this, &GPSLayout::PressedOnCar);
    car->onVisibleChanged.Remove(*this, &GPSLayout::CarChangedVisible);
    car->onVisibleChanged.Add(*this, &GPSLayout::CarChangedVisible);
  }
  popup->HideInstant();  // the new ones take no touches until it opens
  ShowChangeRoom(false);
  RoomChanged();
  ChooseWhatButtonDoes("after load");
}

std::vector<Ref<GPSCarButton>> GPSLayout::CarButtons() const {
  return popup ? popup->GetComponentsBelow<GPSCarButton>(true) : std::vector<Ref<GPSCarButton>>();
}

void GPSLayout::ListOpened() {
  if (characterPopup) characterPopup->Hide();
  LogInfo("CLICKED ON MAPBUTTON ");
}

void GPSLayout::PressedOnCar(bool status) {
  object.TellAbove("ChildPressed");
  object.TellBelow("ChildPressed");
  if (auto drawer = BottomMenu::Instance()) drawer->HideMenu(false);
  if (status) GPSMap::GoToArrivalRoom();
}

void GPSLayout::HideActiveCar() {
  for (auto& button : CarButtons()) {
    if (button->MapCar()) button->MapCar()->HideCar();
  }
}

// ---- The way to the map

void GPSLayout::CarChangedVisible(bool status) {
  if (status) GPSMap::GoToArrivalRoom();
  ShowChangeRoom(status);
}

void GPSLayout::RoomChanged() {
  auto* room = TYCameraManager::Instance()->CurrentRoom();
  if (!room || room != GPSMap::ArrivalRoom()) return ShowChangeRoom(false);
  if (std::ranges::any_of(CarButtons(), [](auto& button) { return button->MapCar() && button->MapCar()->IsVisible(); }))
    ShowChangeRoom(true);
}

void GPSLayout::ShowChangeRoom(bool shown) { ShowThing(changeRoom, shown); }

void GPSLayout::OpenMap() { TYCameraManager::Instance()->GoToRoom(GPSMap::roomName, 0.5f); }

// ---- Without cars

void GPSLayout::ChooseWhatButtonDoes(std::string_view moment) {
  bool hasCars = !CarButtons().empty();
  TYCDebugLogDisplayer::OwnPrinter(hasCars ? "Remove" : "Add", " listener - ", moment,
                                   hasCars ? " - (gps available)" : " - (gps not available)");
  if (!mapButton) return;
  mapButton->OnClicked.Remove(*this, &GPSLayout::ShowParentalControlIfHomeNotInstalled);
  if (!hasCars) mapButton->OnClicked.Add(*this, &GPSLayout::ShowParentalControlIfHomeNotInstalled);
}

void GPSLayout::ShowParentalControlIfHomeNotInstalled() {
  if (IsHomeGameInstalled()) {
    TYCDebugLogDisplayer::OwnPrinter("### GPS LAYOUT: Home Game is installed.");
    return LaunchHomeGame();
  }
  auto canvas = Vessant::UICanvasMainScene::Instance();
  if (!canvas) return;
  auto backend = Vessant::ParseManager::Instance();
  if (!backend || Network::Reach() == Reachability::None) return canvas->ConnectionError();
  TYCDebugLogDisplayer::OwnPrinter("### GPS LAYOUT: Home Game is not installed. Opening Parental Control");
  canvas->SetSelectedItemOnMap(MapGameItem{.GamesId = backend->GetHomeGameDetails()});
  canvas->ShowScreen(Vessant::UIScreen::Type::ParentalControl);
}

bool GPSLayout::IsHomeGameInstalled() {
  TYCDebugLogDisplayer::OwnPrinter("### GPS LAYOUT: Is Home Game installed?");
  return IsApplicationInstalled(General::homePackage);
}

void GPSLayout::LaunchHomeGame() {
  TYCDebugLogDisplayer::OwnPrinter("### GPS LAYOUT: Launching Home Game");
  OpenApplication(General::homePackage);
}

bool GPSLayout::IsApplicationInstalled(std::string_view package) {
  return !Vessant::FindInstalledPackage(package).empty();
}

void GPSLayout::OpenApplication(std::string_view bundleId) {
  if (bundleId != Device::PackageName()) Vessant::LaunchApp(bundleId);
}

}
