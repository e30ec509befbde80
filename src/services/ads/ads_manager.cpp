/*
 * Starts two ad networks, picks the one that shows an advertisement, and turns their separate
 * events into one set for the game. The children's network starts on creation, the mediation
 * network when Initialize is called. Show stops the game from heeding pauses, and the ending must
 * bring that back: the handlers here do so for videos and failures, the listener of
 * onInterstitialClosed for a closed interstitial. Whoever asks for a video sets currentAdType
 * beforehand, since it decides where the reward goes.
 */
#include "services/ads/ads_manager.h"

#include <cstdlib>

#include "core/drawer/bottom_menu.h"
#include "core/rooms/camera_manager.h"
#include "core/start/game_manager.h"
#include "engine/services/advertising.h"
#include "engine/services/analytics.h"
#include "services/ads/monetization_canvas.h"

namespace Tillory::Custom {

// Sets a plain flag and counts nothing, so one true undoes any number of falses. Handlers may
// therefore call it twice, as a close followed by a reward does.
void HeedPauses(bool heeds) {
  if (auto game = Core::TYGameManager::Instance()) game->listenToFocusUnfocus = heeds;
}

static void CountForChildrensNetwork(std::string_view what) {
  Analytics::Count(Text(AdNetwork::Children().name, what));
}

// ---- Start

void AdsManager::OnCreated() {
  instance = *this;
  AdNetwork& network = AdNetwork::Children();
  // Listens before Initialize is called, so that an answer raised during that call is heard too.
  network.OnInitialized.Add(*this, &AdsManager::onKidsNetworkInitSuccess);
  network.OnInitializeFailed.Add(*this, &AdsManager::onKidsNetworkInitError);
  network.Initialize();
}

void AdsManager::Initialize() {
  // Once, or a video would pay twice.
  if (!std::exchange(isListening, true)) {
    ListenToMediation();
    ListenToChildren();
  }
  const char* key = std::getenv("TILLORY_ADS_KEY");
  // getenv gives null for a variable that is not set, and text must not be made from null.
  AdNetwork::Mediation().Initialize(key ? key : "");
  StartRoutine(IntertitialLoadDelay());
}

void AdsManager::ListenToMediation() {
  Advertisements &videos = AdNetwork::Mediation().rewarded, &interstitials = AdNetwork::Mediation().interstitial;
  videos.OnAvailable.Add(*this, &AdsManager::HandleAvailability);
  videos.OnClosed.Add(*this, &AdsManager::HandleVideoClosed);
  videos.OnShowFailed.Add(*this, &AdsManager::HandleVideoFailed);
  videos.OnRewarded.Add(*this, &AdsManager::HandleReward);
  interstitials.OnClosed.Add(*this, &AdsManager::HandleInterstitialClosed);
  // The mediation network is asked for its next interstitial here, once one has closed; for the
  // children's network interstitialClose does both.
  interstitials.OnClosed.Add(*this, &AdsManager::LoadInterstitial);
  interstitials.OnShowFailed.Add(*this, &AdsManager::HandleInterstitialFailed);
}

void AdsManager::ListenToChildren() {
  Advertisements &videos = AdNetwork::Children().rewarded, &interstitials = AdNetwork::Children().interstitial;
  interstitials.OnOpened.Add(*this, &AdsManager::interstitialOpen);
  interstitials.OnClosed.Add(*this, &AdsManager::interstitialClose);
  interstitials.OnReady.Add(*this, &AdsManager::interstitialReady);
  interstitials.OnLoadFailed.Add(*this, &AdsManager::interstitialOnLoadFail);
  interstitials.OnNoOffers.Add(*this, &AdsManager::interstitialOnNoOffers);
  interstitials.OnShowFailed.Add(*this, &AdsManager::HandleInterstitialFailed);
  videos.OnRewarded.Add(*this, &AdsManager::onRewardedDone);
  videos.OnStarted.Add(*this, &AdsManager::onRewardedVideoStarted);
  videos.OnOpened.Add(*this, &AdsManager::rewardedOpen);
  videos.OnClosed.Add(*this, &AdsManager::rewardedClose);
  videos.OnReady.Add(*this, &AdsManager::rewardedReady);
  videos.OnLoadFailed.Add(*this, &AdsManager::rewardedOnLoadFail);
  videos.OnNoOffers.Add(*this, &AdsManager::rewardedOnNoOffers);
  videos.OnShowFailed.Add(*this, &AdsManager::rewardedOnShowFail);
}

Routine AdsManager::IntertitialLoadDelay() {
  co_await EndOfFrame();
  LoadInterstitial();
}

void AdsManager::LoadInterstitial() {
  LogInfo("Ads: loading an interstitial");
  AdNetwork::Mediation().Load(AdNetwork::Interstitial);
}

// ---- Showing

bool AdsManager::isRewardedLoaded() const { return AdNetwork::Mediation().Has(AdNetwork::Rewarded); }
bool AdsManager::isInterstitialLoaded() const { return AdNetwork::Mediation().Has(AdNetwork::Interstitial); }

bool AdsManager::CanShowVideoNow() const {
  return debugMode || isRewardedLoaded() || AdNetwork::Children().Has(AdNetwork::Rewarded);
}

bool AdsManager::CanEverShowVideo() const {
  return debugMode || AdNetwork::Mediation().Offers(AdNetwork::Rewarded) ||
         AdNetwork::Children().Offers(AdNetwork::Rewarded);
}

bool AdsManager::ShowInterstitial() { return Show(false); }
void AdsManager::ShowRewardedVideo() { Show(true); }

bool AdsManager::Show(bool isVideo) {
  auto kind = isVideo ? AdNetwork::Rewarded : AdNetwork::Interstitial;
  // The mediation network is the fallback. If it has nothing either, false comes back before
  // pauses, held toys or the drawer are touched.
  AdNetwork& network = AdNetwork::Children().Has(kind) ? AdNetwork::Children() : AdNetwork::Mediation();
  LogInfo("Ads: asked for ", isVideo ? "a video" : "an interstitial", network.Has(kind) ? "" : ", but there is none");
  if (!network.Has(kind)) return false;
  // Comes before the show, since an advertisement can pause the app at once and the game would
  // save and load around it.
  HeedPauses(false);
  if (Core::TYCameraManager::Instance()) Core::TYCameraManager::Instance()->DropAllObjects();
  // Who is unlocked stands in the drawer.
  auto drawer = Core::BottomMenu::Instance();
  // An interstitial closes the drawer whatever currentAdType says; a video does so for Hearts
  // alone, so for a Character the drawer stays as it was.
  if (drawer && (!isVideo || currentAdType == RewardedAdType::Hearts)) drawer->HideMenu(false);
  if (network.Show(kind)) return true;
  // No ending is to be waited for after a refused show, so pauses are heeded again from here.
  HeedPauses(true);
  return false;
}

void AdsManager::OpenHeartsRewardedPopup() {
  // Set before the popup opens, since its OK button leads straight to the video and HandleReward
  // then goes by this type.
  currentAdType = RewardedAdType::Hearts;
  auto canvas = IAP::UICanvasMonetization::Instance();
  if (canvas && (debugMode || isRewardedLoaded())) canvas->RewardedVideo();
}

// ---- How it ends

void AdsManager::HandleVideoClosed() {
  // A reward may come after the close, so the cancel waits. A reward one second later drops it in
  // HandleReward; without one it runs. The method is found by its name, so a renaming must reach
  // this text too.
  CallLater("TriggerCanceledEvent", 2);
  HeedPauses(true);
  onAdClosed();
}

void AdsManager::HandleReward() {
  // Drops the pending cancel if the close came first.
  CancelCalls();
  HeedPauses(true);
  // Hearts raise OnHeartsReward alone; for a Pet, say, onAdRewarded tells which button had asked.
  currentAdType == RewardedAdType::Hearts ? OnHeartsReward() : onAdRewarded(rewardedVideoButtonName);
}

void AdsManager::HandleVideoFailed(const std::string& reason) {
  LogInfo("Ads: the video has failed: ", reason);
  HeedPauses(true);
  onRewardedNotAvailable(reason);
}

void AdsManager::HandleInterstitialFailed(const std::string& reason) {
  LogInfo("Ads: the interstitial has failed: ", reason);
  HeedPauses(true);
  onInterstitialNotAvailable(reason);
}

void AdsManager::HandleAvailability(bool isAvailable) {
  LogInfo("Ads: the mediation network has ", isAvailable ? "a video" : "no video");
  // A loss is just logged; onRewardedNotAvailable is raised by the failure handlers instead.
  if (isAvailable) onRewardedAvailable();
}

// ---- The children's network, which loads only when it is asked to

void AdsManager::onKidsNetworkInitSuccess() {
  CountForChildrensNetwork("InitSuccess");
  // The first load of both kinds; later ones are asked for by the handlers below.
  AdNetwork::Children().Load(AdNetwork::Interstitial);
  AdNetwork::Children().Load(AdNetwork::Rewarded);
}

void AdsManager::onKidsNetworkInitError(const std::string& message) {
  CountForChildrensNetwork("InitError: " + message);
  LogInfo("Ads: the children's network has not started: ", message);
}

void AdsManager::interstitialOpen() {
  CountForChildrensNetwork("Interstitial: Open");
  // The next one is asked for while this one still shows, and once more in interstitialClose.
  AdNetwork::Children().Load(AdNetwork::Interstitial);
}

void AdsManager::interstitialClose() {
  HandleInterstitialClosed();
  CountForChildrensNetwork("Interstitial: Close");
  AdNetwork::Children().Load(AdNetwork::Interstitial);
}

void AdsManager::interstitialReady() { CountForChildrensNetwork("Interstitial: Ready"); }
void AdsManager::interstitialOnLoadFail() { CountForChildrensNetwork("Interstitial: interstitialOnLoadFail"); }
void AdsManager::interstitialOnNoOffers() { CountForChildrensNetwork("Interstitial: interstitialOnNoOffers"); }
void AdsManager::onRewardedVideoStarted() { CountForChildrensNetwork("Rewarded: onRewardedVideoStarted"); }
void AdsManager::rewardedOpen() { CountForChildrensNetwork("Rewarded: rewardedOpen"); }
void AdsManager::rewardedOnNoOffers() { CountForChildrensNetwork("Rewarded: rewardedOnNoOffers"); }

void AdsManager::onRewardedDone() {
  CountForChildrensNetwork("Rewarded: onRewardedDone");
  // Takes the same way as a reward of the mediation network, so both pay through one place.
  HandleReward();
}

void AdsManager::rewardedClose() {
  CountForChildrensNetwork("Rewarded: rewardedClose");
  // Starts the wait for a late reward, just as for the mediation network.
  HandleVideoClosed();
  AdNetwork::Children().Load(AdNetwork::Rewarded);
}

void AdsManager::rewardedReady() {
  CountForChildrensNetwork("Rewarded: rewardedReady");
  onRewardedAvailable();
}

void AdsManager::rewardedOnLoadFail(const std::string& message) {
  CountForChildrensNetwork("Rewarded: rewardedOnLoadFail");
  LogInfo("Ads: no video could be loaded: ", message);
  // Buttons that listen go dark, and DisableButton keeps the message in rewardedFailReason.
  onRewardedNotAvailable(message);
}

void AdsManager::rewardedOnShowFail(const std::string& message) {
  HandleVideoFailed(message);
  // A video that failed to show is followed by a new load here, as rewardedClose does for one that
  // was shown.
  AdNetwork::Children().Load(AdNetwork::Rewarded);
}

}
