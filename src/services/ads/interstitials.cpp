/*
 * Counts presses on doors and, once enough have come, covers the game and shows an interstitial.
 * The advertisement, fake or real, is asked for when the cover reports that it is done. A close, a
 * refusal or a failure ends in StopWaitingForClose, which takes the listeners and the cover away.
 */
#include "services/ads/interstitials.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/room_navigator.h"
#include "engine/services/network.h"
#include "services/ads/ads_manager.h"
#include "services/ads/monetization_canvas.h"

namespace Tillory::Custom {

void ArrowCounter::OnCreated() {
  if (auto arrow = GetComponent<Core::TYRoomNavigator>())
    arrow->OnPointerDown.Add(*this, &ArrowCounter::HandleOnPointerDown);
}

void ArrowCounter::HandleOnPointerDown() {
  if (InterstitialHandler::Instance()) InterstitialHandler::Instance()->HandleArrowCounter();
}

void InterstitialHandler::OnCreated() {
  instance = *this;
  // The event is static, so it can be listened to before an AdsManager exists.
  AdsManager::onInterstitialNotAvailable.Add(*this, &InterstitialHandler::StopWaitingForClose);
}

void InterstitialHandler::HandleArrowCounter() {
  bool isLoaded = AdsManager::Instance() && AdsManager::Instance()->isInterstitialLoaded();
  LogInfo("Room counter: ", roomCounter, " / Max Room Counter", maxRoomCounter,
          " / Interstitial is loaded: ", isLoaded ? "True" : "False");
  // Presses made offline are not counted.
  if (Network::Reach() == Reachability::None) return;
  auto canvas = IAP::UICanvasMonetization::Instance();
  // The press counts before the other checks. With a maximum of 3 the third press is enough; if
  // nothing is loaded then, the count goes on to 4 and that press tries again.
  if (++roomCounter < maxRoomCounter || !isLoaded || !canvas) return;
  canvas->ShowScreen(Vessant::UIScreen::Type::FakeLoading);
  if (!canvas->fakeLoadingScreen) return;
  canvas->fakeLoadingScreen->onDoneLoading.Add(*this, &InterstitialHandler::HandleDoneFakeLoading);
  CallLater("HideFakeLoadingScreen", 3);  // if nothing else does
}

void InterstitialHandler::HandleDoneFakeLoading() {
  auto canvas = IAP::UICanvasMonetization::Instance();
  // Added anew for each showing, so it must come off, or a later showing would be answered more
  // than once.
  canvas->fakeLoadingScreen->onDoneLoading.Remove(*this, &InterstitialHandler::HandleDoneFakeLoading);
  if (Network::Reach() == Reachability::None) return HideFakeLoadingScreen();
  LogInfo("******************** ROOM counter = ", roomCounter);
  if (roomCounter < maxRoomCounter) return HideFakeLoadingScreen();
  // Reset before the advertisement is asked for, so a failed one also costs a full count of doors.
  roomCounter = 0;
  auto ads = AdsManager::Instance();
  if (!ads) return;

  auto* room = Core::TYCameraManager::Instance()->CurrentRoom();
  std::string roomName = room ? room->RoomName : "";
  if (ads->debugMode) {
    if (auto fake = canvas->fakeAdScreen) {
      fake->interstitialRoomName = roomName;
      fake->onInterstitialClosed.Add(*this, &InterstitialHandler::HandleOnInterstitialClosed);
    }
    canvas->ShowFakeInterstitial();
    return HideFakeLoadingScreen();
  }
  // Set before the show, as the close event carries this name.
  ads->interstititialRoomName = roomName;
  ads->onInterstitialClosed.Add(*this, &InterstitialHandler::HandleOnInterstitialClosed);
  if (!ads->ShowInterstitial()) StopWaitingForClose();
  // The cover now stays until the advertisement ends, however long that takes.
  CancelCalls("HideFakeLoadingScreen");
}

void InterstitialHandler::HandleOnInterstitialClosed() {
  LogInfo("*** Interstitial Closed");
  HeedPauses(true);
  StopWaitingForClose();
}

void InterstitialHandler::StopWaitingForClose() {
  constexpr auto listener = &InterstitialHandler::HandleOnInterstitialClosed;
  // Either source may hold the listener; one left behind would be called at a later close as well.
  if (auto fake = IAP::FakeAdInUse()) fake->onInterstitialClosed.Remove(*this, listener);
  if (auto ads = AdsManager::Instance()) ads->onInterstitialClosed.Remove(*this, listener);
  HideFakeLoadingScreen();
}

void InterstitialHandler::HideFakeLoadingScreen() {
  if (auto canvas = IAP::UICanvasMonetization::Instance()) canvas->HideScreen(Vessant::UIScreen::Type::FakeLoading);
}

}
