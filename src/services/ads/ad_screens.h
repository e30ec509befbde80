#pragma once
#include "services/frame/popups.h"

namespace Tillory::Vessant {

// Stands in for both kinds of advertisement while the ads manager is in debug mode. Every close raises the events of
// both: listen only to those of the kind that you have asked for.
class [[not_saved]] UIScreenFakeAd : public UIScreen {
 public:
  [[needed]] Ref<UIClickable> btnClose;
  Event<const std::string&> onInterstitialClosed, onAdRewarded, onAdCanceled;
  Event<> onAdClosed;
  std::string rewardedVideoButtonName, interstitialRoomName;
  bool isRewarded = false;  // a video, which counts down
  Ref<InterfaceText> timerText;
  float adTimer = 0;  // seconds
  float currentTimer = 0;
  bool shouldGiveReward = false;  // the last countdown has run out

  Routine StartTimer();
  void HandleRewardedClose();
  void HandleInterstitialClosed();

 private:
  void OnEnabled();
  void OnStarted();
};

// Covers the game before an interstitial, so that no finger is on its way to a toy when that comes.
class [[not_saved]] UIScreenFakeLoading : public UIScreen {
 public:
  Event<> onDoneLoading;  // a second after it was shown; who listens hides it

  void DoneLoading() { onDoneLoading(); }

 private:
  void OnEnabled();
};

// Offers a video for hearts.
class [[not_saved]] UIPopUpRewardedVideo : public UIPopup {
 public:
  [[needed]] Ref<UIClickable> btnOk, btnClose;

  void HandleOkClick();
  void HandleCloseClick() { Hide(); }

 private:
  void OnStarted();
};

}
