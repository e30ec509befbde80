#include "services/ads/ad_screens.h"

#include "services/ads/monetization_canvas.h"

namespace Tillory::Vessant {

void UIScreenFakeAd::OnEnabled() {
  if (timerText) timerText->SetEnabled(isRewarded);
  if (isRewarded) StartRoutine(StartTimer());
}

void UIScreenFakeAd::OnStarted() {
  btnClose->OnClick.Add(*this, &UIScreenFakeAd::HandleRewardedClose);
  btnClose->OnClick.Add(*this, &UIScreenFakeAd::HandleInterstitialClosed);
}

Routine UIScreenFakeAd::StartTimer() {
  shouldGiveReward = false;
  // With adTimer 3 the text goes 3, 2, 1, 0 and the reward is due after three seconds; with 0 it
  // is due at once.
  for (currentTimer = adTimer;;) {
    if (timerText) timerText->text = Text(currentTimer);
    if (currentTimer <= 0) break;
    currentTimer -= 1;
    co_await Seconds(1);
  }
  shouldGiveReward = true;
  LogInfo("Should give reward in coroutine: True");
}

void UIScreenFakeAd::HandleRewardedClose() {
  // A countdown that is still waiting leaves its loop at its next step.
  currentTimer = 0;
  (shouldGiveReward ? onAdRewarded : onAdCanceled)(rewardedVideoButtonName);
  onAdClosed();
  LogInfo("Should give reward in close: ", shouldGiveReward ? "True" : "False");
  Hide();
}

void UIScreenFakeAd::HandleInterstitialClosed() {
  onInterstitialClosed(interstitialRoomName);
  Hide();
}

void UIScreenFakeLoading::OnEnabled() {
  if (auto spinner = GetComponentBelow<UILoading>()) spinner->Show();
  CallLater("DoneLoading", 1);
}

void UIPopUpRewardedVideo::OnStarted() {
  btnOk->OnClick.Add(*this, &UIPopUpRewardedVideo::HandleOkClick);
  btnClose->OnClick.Add(*this, &UIPopUpRewardedVideo::HandleCloseClick);
}

void UIPopUpRewardedVideo::HandleOkClick() {
  IAP::ShowVideoOrFake();
  Hide();
}

}
