#include "services/ads/monetization_canvas.h"

#include "services/ads/locks.h"

namespace Tillory::IAP {

using Vessant::UIPopup;
using Vessant::UIScreen;

void UICanvasMonetization::OnCreated() {
  instance = *this;
  allPopups = GetComponentsBelow<UIPopup>(true);
  allScreens = GetComponentsBelow<UIScreen>(true);
  HideAll();
}

void UICanvasMonetization::OnAppPause(bool paused) {
  if (paused) HideAll();
}

void UICanvasMonetization::HideAll() { Vessant::HideScreensAndPopups(object); }

bool UICanvasMonetization::IsAnyPopupActive() const {
  return std::ranges::any_of(allPopups, [](auto& popup) { return popup && popup->Active(); });
}

bool UICanvasMonetization::IsAnyScreenActive() const {
  return std::ranges::any_of(allScreens, [](auto& screen) { return screen && screen->Active(); });
}

Ref<UIPopup> UICanvasMonetization::PopupOf(UIPopup::Type type) const {
  if (type == UIPopup::Type::Rewarded_Video) return rewardedVideoHeartsPopup;
  if (type == UIPopup::Type::IAPConfirmation) return confirmationPopup;
  return nullptr;
}

void UICanvasMonetization::ShowPopup(UIPopup::Type type) {
  if (auto popup = PopupOf(type)) popup->Show();
}

void UICanvasMonetization::HidePopup(UIPopup::Type type) {
  if (auto popup = PopupOf(type)) popup->Hide();
}

void UICanvasMonetization::ShowScreen(UIScreen::Type type) {
  if (type == UIScreen::Type::FakeLoading) fakeLoadingScreen->Show();
}

void UICanvasMonetization::HideScreen(UIScreen::Type type) {
  if (type == UIScreen::Type::FakeLoading && fakeLoadingScreen) fakeLoadingScreen->Hide();
  if (type == UIScreen::Type::FakeAd && fakeAdScreen) fakeAdScreen->Hide();
}

void UICanvasMonetization::ShowFakeAd(bool isRewarded) {
  if (!fakeAdScreen) return;
  fakeAdScreen->isRewarded = isRewarded;
  fakeAdScreen->Show();
}

void UICanvasMonetization::RewardedVideoConfirmation(Custom::RewardedVideoButton& videoButton) {
  if (confirmationPopup) confirmationPopup->targetButton = videoButton;
  ShowPopup(UIPopup::Type::IAPConfirmation);
}

Ref<Vessant::UIScreenFakeAd> FakeAdInUse() {
  auto ads = Custom::AdsManager::Instance();
  auto canvas = UICanvasMonetization::Instance();
  return ads && ads->debugMode && canvas ? canvas->fakeAdScreen : nullptr;
}

void ShowVideoOrFake() {
  auto ads = Custom::AdsManager::Instance();
  if (ads && !ads->debugMode) ads->ShowRewardedVideo();
  if (FakeAdInUse()) UICanvasMonetization::Instance()->ShowFakeRewarded();
}

}
