#include "map/gps_map_game.h"

#include <limits>

#include "core/reports/logging.h"
#include "core/start/game_manager.h"
#include "core/texts/translators.h"
#include "core/touch/clickable.h"
#include "engine/content/resources.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/services/device.h"
#include "engine/services/network.h"
#include "map/gps_app_handler.h"
#include "map/gps_path_finder.h"
#include "services/frame/leaving.h"
#include "services/frame/main_canvas.h"

namespace Tillory::Custom {

using Vessant::ParseManager;

// The first of those that are nearest; none when all are out of reach.
template <class T>
static Ref<T> NearestOnMap(const std::vector<Ref<T>>& all, Vector2 place, float reach) {
  Ref<T> nearest;
  for (auto& each : all) {
    float distance = each ? Distance(Vector2(each->transform.Position()), place) : reach;
    if (distance >= reach) continue;
    reach = distance;
    nearest = each;
  }
  return nearest;
}

// ---- A building

// The map leaves the look of this app's own building alone.
void GPSMapGame::OnCreated() {
  if (!availGame) availGame = Resources::Load<Sprite>("map/town/" + gameName);
  if (auto picture = GetComponentBelow<SpriteRenderer>(); picture && !picture->sprite) picture->sprite = availGame;
}

Routine GPSMapGame::OnStarted() {
  MakeLabel();
  for (auto& button : buttons) {
    if (button) button->OnPointerDown.Add(*this, &GPSMapGame::ClickedOnButton);
  }
  while (!Core::TYGameManager::Instance()->GameStarted()) co_await NextFrame();
  auto backend = ParseManager::Instance();
  if (!backend) co_return;
  backend->OncompleteMapRequests.Add(*this, &GPSMapGame::ParseManager_OncompleteMapRequests);
  if (backend->mapDataLoaded) ParseManager_OncompleteMapRequests(ParseManager::RequestResult::NO_EXCEPTION);
}

void GPSMapGame::MakeLabel() {
  if (!textSceneObject) return;
  SceneObject& label = Copy(*textSceneObject, &transform);
  label.SetDoNotSave(neverSaved);
  auto translator = label.GetComponentBelow<UserInterfaceTranslatorRichLabel>();
  if (translator && translator->key.empty()) translator->key = "map_" + gameName;
  auto text = GetComponentBelow<WorldText>();
  auto group = GetComponentBelow<SortingGroup>();
  if (!text || !group) return;
  text->SetSortingLayerID(group->SortingLayerID());
  text->sortingOrder = group->sortingOrder + 1;
}

void GPSMapGame::ParseManager_OncompleteMapRequests(ParseManager::RequestResult obj) {
  ParseManager::Instance()->OncompleteMapRequests.Remove(*this, &GPSMapGame::ParseManager_OncompleteMapRequests);
  if (obj == ParseManager::RequestResult::CONNECTION_ERROR) return;
  auto& items = ParseManager::Instance()->GetMapItems();
  if (auto own = std::ranges::find(items, gameName, &MapGameItem::GameName); own != items.end()) mapData = *own;
}

Ref<GPSPathPoint> GPSMapGame::ClosestPoint() {
  if (closestPoint) return closestPoint;
  if (auto finder = GetComponentAbove<GPSPathFinder>())
    closestPoint = NearestOnMap(finder->Points(), transform.Position(), std::numeric_limits<float>::infinity());
  return closestPoint;
}

bool GPSMapGame::IsThisGame() const { return androidIdentifier == Device::PackageName(); }

bool GPSMapGame::IsGameInstalled() const {
  return IsThisGame() || GPSAppHandler::CheckIfGameIsInstalled(androidIdentifier);
}

bool GPSMapGame::IsGameLaunched() const {
  if (IsThisGame()) return true;
  if (!mapData) return false;
  TYCDebugLogDisplayer::OwnPrinter("IS GAME PUBLISHED ", androidIdentifier, mapData->IsPublished ? " True" : " False");
  return mapData->IsPublished;
}

void GPSMapGame::SetAvailSprite() {
  if (auto picture = GetComponentBelow<SpriteRenderer>(); picture && availGame) picture->sprite = availGame;
  ShowOnList();
}

void GPSMapGame::SetUnderConstructionSprite() {
  if (auto picture = GetComponentBelow<SpriteRenderer>()) picture->sprite = nullptr;
  HideFromList();
}

void GPSMapGame::ShowText(bool shown) {
  if (auto label = GetComponentBelow<RichLabel>()) label->SetEnabled(shown);
}

void GPSMapGame::ShowOnList() {
  if (auto entry = ListEntry()) return entry->SetActive(true);
  TYCDebugLogDisplayer::OwnPrinter("[Show ", gameName, " on list] Not on list or null");
}

void GPSMapGame::HideFromList() {
  if (auto entry = ListEntry()) return entry->SetActive(false);
  TYCDebugLogDisplayer::OwnPrinter("[Hide ", gameName, " from list] Not on list or null");
}

bool GPSMapGame::GoToThisGame() {
  TYCDebugLogDisplayer::OwnPrinter("Going to this game:", androidIdentifier);
  auto canvas = Vessant::UICanvasMainScene::Instance();
  if (IsGameInstalled()) {
    TYCDebugLogDisplayer::OwnPrinter("Going to installed game:", androidIdentifier);
    if (!GPSAppHandler::OpenApplication(androidIdentifier)) return false;
    // The pause that comes of the launch saves no second time: the other app has the cars by then.
    Core::TYGameManager::Instance()->IsPaused = false;
    return true;
  }
  TYCDebugLogDisplayer::OwnPrinter("Game not installed:", androidIdentifier);
  if (!canvas) return false;
  if (Network::Reach() != Reachability::None && mapData && mapData->GamesId) {
    canvas->SetSelectedItemOnMap(mapData);
    canvas->ShowScreen(Vessant::UIScreen::Type::ParentalControl);
  } else {
    canvas->ConnectionError();
  }
  return false;
}

bool GPSMapGame::IsApplicationInstalled(std::string_view package) {
  return !Vessant::FindInstalledPackage(package).empty();
}

void GPSMapGame::OpenApplication(std::string_view bundleId) { Vessant::LaunchApp(bundleId); }

// ---- Taps on what slides

void GPSForwardClickableTap::OnPointerDown(Core::Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  initial = position;
  hasSlid = false;
}

void GPSForwardClickableTap::OnPointerHold(Core::Sender, Vector2 position) {
  hasSlid |= Distance(position, initial) >= 0.25f;
}

void GPSForwardClickableTap::OnPointerUp(Core::Sender sender, Vector2 position) {
  TYInteractive::OnPointerUp(sender, position);
  if (hasSlid || Distance(position, initial) >= 0.25f) return;
  auto buttons = GetComponentsBelow<Core::TYClickableObject>();
  std::erase(buttons, Clickable());
  auto button = NearestOnMap(buttons, position, minRadius);
  if (button) button->SimulatePointerDown(position);
  if (button) button->SimulatePointerUp(position);
}

}
