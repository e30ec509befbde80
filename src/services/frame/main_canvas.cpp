/*
 * Runs the one canvas of the frame, which outlives its scene and holds the banner, the messages
 * and the screens. ServicesManager starts it; YStart waits for the camera and the game,
 * subscribes, and lets Reset ask the backend. The answer comes to HandleCompleteAllRequests, which
 * shows the banner when it is due and hooks Reset to the next reset of the game. What waits behind
 * the gate is either an action or a selected item, and PassGate uses it up.
 */
#include "services/frame/main_canvas.h"

#include "core/rooms/camera_manager.h"
#include "core/start/game_manager.h"
#include "engine/services/device.h"
#include "services/ads/ads_manager.h"
#include "services/ads/monetization_canvas.h"
#include "services/frame/parental_gate.h"
#include "services/promotion/banners.h"
#include "services/promotion/promotion_screen.h"

namespace Tillory::Vessant {

using Core::TYCameraManager;
using Core::TYGameManager;

static constexpr int fullAtMegabytes = 99;

// With sharing off the game only has to exist; with it on, it must have started too.
static bool IsGameReadyForFrame() {
  auto game = TYGameManager::Instance();
  return game && (!game->enableSharing || game->GameStarted());
}

// ---- Start

void UICanvasMainScene::OnCreated() {
  // Without this a change of scene would end the wait that TurnAway has set. It has to come before
  // the predecessor is destroyed.
  if (instance) gateOpensAt = instance->gateOpensAt;
  KeepInPlaceOf(object, instance.Get());
  instance = *this;
  Current = GetComponent<IOverlays>();
  HideScreensAndPopups(object);
}

void UICanvasMainScene::Initialize() {
  LogInfo("### MAIN CANVAS: Start initilization...");
  // A start that is still waiting is given up, so two never wait side by side.
  StopRoutine(starting);
  starting = StartRoutine(YStart());
}

Routine UICanvasMainScene::YStart() {
  while (!TYCameraManager::Instance() || !IsGameReadyForFrame()) co_await NextFrame();
  // Once, however often it is initialized.
  TYCameraManager::Instance()->onRoomChanged.Remove(*this, &UICanvasMainScene::HandleRoomChange);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &UICanvasMainScene::HandleRoomChange);
  if (auto backend = ParseManager::Instance()) {
    backend->OnCompleteAllRequests.Remove(*this, &UICanvasMainScene::HandleCompleteAllRequests);
    backend->OnCompleteAllRequests.Add(*this, &UICanvasMainScene::HandleCompleteAllRequests);
  }
  // Comes after the subscriptions, since it sends the requests whose answer the handler is there
  // for.
  Reset();
  LogInfo("### MAIN CANVAS: YStart complete");
}

void UICanvasMainScene::Reset() {
  if (screenCrossPromo) screenCrossPromo->Reset();
  if (popUpBanner) popUpBanner->Reset();
  if (auto backend = ParseManager::Instance()) backend->Initialize();
  if (auto ads = Custom::AdsManager::Instance()) ads->Initialize();
  // Unhooks itself until an answer hooks it again, so a reset of the game in between doesn't send
  // a second round from here.
  if (auto game = TYGameManager::Instance()) game->onBeforeReset.Remove(*this, &UICanvasMainScene::Reset);
}

void ServicesManager::OnCreated() {
  KeepInPlaceOf(object, instance.Get());
  instance = *this;
}

void ServicesManager::OnStarted() {
  LogInfo("### ServicesManager - Initialize");
  if (!UICanvasMainScene::Instance()) return LogError("UICanvasMainScene.Instance is null");
  UICanvasMainScene::Instance()->Initialize();
}

// ---- The banner

void UICanvasMainScene::HandleCompleteAllRequests(ParseManager::RequestResult result) {
  using enum ParseManager::RequestResult;
  // Indexed by the number of the result, so the order must be that of the enum: SERVER_ERROR is 3
  // and finds the fourth name. A new result needs its name in the same place.
  constexpr const char* names[] = {"NO_EXCEPTION", "ALL_GAMES_ARE_INSTALLED", "CONNECTION_ERROR", "SERVER_ERROR",
                                   "DONT_SHOW"};
  LogInfo("### MAIN CANVAS: result - ", names[static_cast<int>(result)]);
  // Stops listening and returns before the hook below is set.
  if (result == DONT_SHOW)
    return ParseManager::Instance()->OnCompleteAllRequests.Remove(*this, &UICanvasMainScene::HandleCompleteAllRequests);
  if (result == NO_EXCEPTION && IsBannerDue()) popUpBanner->Show();
  if (auto game = TYGameManager::Instance()) {
    // Removed first, so several answers in a row still leave a single hook.
    game->onBeforeReset.Remove(*this, &UICanvasMainScene::Reset);
    game->onBeforeReset.Add(*this, &UICanvasMainScene::Reset);
  }
}

bool UICanvasMainScene::IsBannerDue() const {
  auto backend = ParseManager::Instance();
  return popUpBanner && !popUpBanner->Active() && backend && backend->PromoGame() && UIPopUpBanner::IsInItsRoom();
}

void UICanvasMainScene::HandleRoomChange(Core::TYGeneralGameManager::RoomInformations& room) {
  StopRoutine(showingBanner);
  // A banner that is already up isn't due. It therefore reaches the second branch, which leaves it
  // up only if the new room is the start room.
  if (IsBannerDue()) {
    showingBanner = StartRoutine(ShowBanner());
  } else if (popUpBanner && !Core::TYGeneralGameManager::Instance()->IsStartRoom(room)) {
    popUpBanner->Hide();
  }
}

Routine UICanvasMainScene::ShowBanner() {
  while (!IsGameReadyForFrame()) co_await NextFrame();
  // Asked again, because the room or the promoted app may have changed during the wait.
  if (IsBannerDue()) popUpBanner->Show();
}

// ---- Messages and screens

void UICanvasMainScene::OnAppFocus(bool focused) {
  // Each change of focus ends the check before it, so losing the focus also stops one that still
  // waits for the game.
  StopRoutine(checkingSpace);
  if (focused && popUpNoSpace) checkingSpace = StartRoutine(CheckFreeSpace());
}

Routine UICanvasMainScene::CheckFreeSpace() {
  while (!IsGameReadyForFrame()) co_await NextFrame();
  int megabytes = Device::FreeSpace();
  LogInfo("AVAIBLE DISK SPACE = ", megabytes);
  // The limit itself counts as full: 99 brings up the message, 100 doesn't.
  if (megabytes <= fullAtMegabytes) ShowPopup(UIPopup::Type::NoSpace);
}

void UICanvasMainScene::OnAppPause(bool paused) {
  if (paused) HideAll();
}

// Null for any other type and for a message that isn't set, so showing or hiding it does nothing.
Ref<UIPopup> UICanvasMainScene::MessageOf(UIPopup::Type type) const {
  if (type == UIPopup::Type::Message) return popUpMessage;
  if (type == UIPopup::Type::Unavailable_Game) return popUpUnavailableGame;
  if (type == UIPopup::Type::NoSpace) return popUpNoSpace;
  return nullptr;
}

void UICanvasMainScene::ShowPopup(UIPopup::Type type) {
  if (auto message = MessageOf(type)) message->Show();
}

void UICanvasMainScene::HidePopup(UIPopup::Type type) {
  if (auto message = MessageOf(type)) message->Hide();
}

void UICanvasMainScene::ShowScreen(UIScreen::Type type) {
  if (type == UIScreen::Type::ParentalControl && screenParentalControl) screenParentalControl->Show();
  if (type == UIScreen::Type::CrossPromo && screenCrossPromo) screenCrossPromo->Show();
}

void UICanvasMainScene::HideScreen(UIScreen::Type type) {
  if (type == UIScreen::Type::ParentalControl && screenParentalControl) screenParentalControl->Hide();
  if (type == UIScreen::Type::CrossPromo && screenCrossPromo) screenCrossPromo->Hide();
}

// The banner isn't among them and stays as it is.
void UICanvasMainScene::HideAll() {
  for (auto type : {UIPopup::Type::Message, UIPopup::Type::Unavailable_Game, UIPopup::Type::NoSpace}) HidePopup(type);
  HideScreen(UIScreen::Type::CrossPromo);
  HideScreen(UIScreen::Type::ParentalControl);
}

// Tells whether the key has been used up. The promotion screen is closed here; an active popup or
// screen of the ads only claims the key and isn't closed by this.
bool UICanvasMainScene::TakeBackKey() {
  if (screenCrossPromo && screenCrossPromo->Active()) {
    screenCrossPromo->Hide();
    return true;
  }
  auto ads = IAP::UICanvasMonetization::Instance();
  return ads && (ads->IsAnyPopupActive() || ads->IsAnyScreenActive());
}

// ---- What lies behind the gate

void UICanvasMainScene::AskGrownUp(std::function<void()> action) {
  // After a refusal at 500 a request at 559 is dropped without a word, and one at 560 is let
  // through.
  if (Clock::RealNow() < gateOpensAt) return;
  // Earlier selections are forgotten, so passing the gate serves this request alone.
  selectedItem = nullptr;
  selectedItemOnMap.reset();
  behindGate = std::move(action);
  ShowScreen(UIScreen::Type::ParentalControl);
}

void UICanvasMainScene::PassGate() {
  // Emptied before the action runs, so an action that asks the gate again keeps its new request.
  auto action = std::exchange(behindGate, nullptr);
  action ? action() : OpenSelectedStorePage();
}

void UICanvasMainScene::TurnAway() {
  gateOpensAt = Clock::RealNow() + 60;
  behindGate = nullptr;
  HideScreen(UIScreen::Type::ParentalControl);
}

// The latest choice wins: an icon drops the waiting action and the building. Null drops the action
// and the icon, but leaves a building selected.
void UICanvasMainScene::SetSelectedItem(const Ref<UIIconCrossPromo>& icon) {
  behindGate = nullptr;
  selectedItem = icon;
  if (icon) selectedItemOnMap.reset();
}

// Mirrors SetSelectedItem: a building drops the icon, while an empty one leaves it selected.
void UICanvasMainScene::SetSelectedItemOnMap(const std::optional<Custom::MapGameItem>& item) {
  behindGate = nullptr;
  selectedItemOnMap = item;
  if (item) selectedItem = nullptr;
}

void UICanvasMainScene::OpenSelectedStorePage() {
  // At most one of the two is set, since choosing either clears the other. Each is taken out
  // before it opens, so a second call opens nothing.
  if (auto icon = std::exchange(selectedItem, nullptr)) icon->OpenStoreLink();
  if (auto building = std::exchange(selectedItemOnMap, std::nullopt)) building->OpenStoreLink();
}

}
