#pragma once
#include "services/ads/ad_screens.h"

namespace Tillory::Custom {
class RewardedVideoButton;
}

namespace Tillory::IAP {

// The popups and screens of a location's advertisements. A pause hides them all.
class [[not_saved]] UICanvasMonetization : public Behaviour {
 public:
  static Ref<UICanvasMonetization> Instance() { return instance; }

  [[needed]] Ref<Vessant::UIScreenFakeLoading> fakeLoadingScreen;
  Ref<Vessant::UIScreenFakeAd> fakeAdScreen;  // may be missing
  [[needed]] Ref<Vessant::UIPopUpConfirmation> confirmationPopup;
  [[needed]] Ref<Vessant::UIPopUpRewardedVideo> rewardedVideoHeartsPopup;

  void ShowPopup(Vessant::UIPopup::Type type);
  void HidePopup(Vessant::UIPopup::Type type);
  void ShowScreen(Vessant::UIScreen::Type type);  // but not the fake ad, which is shown as one of its two kinds
  void HideScreen(Vessant::UIScreen::Type type);
  void ShowFakeInterstitial() { ShowFakeAd(false); }
  void ShowFakeRewarded() { ShowFakeAd(true); }
  void RewardedVideo() { ShowPopup(Vessant::UIPopup::Type::Rewarded_Video); }
  void RewardedVideoConfirmation(Custom::RewardedVideoButton& videoButton);
  void HideAll();

  bool IsAnyPopupActive() const;
  bool IsAnyScreenActive() const;

 private:
  void OnCreated();
  void OnAppPause(bool paused);
  void ShowFakeAd(bool isRewarded);
  Ref<Vessant::UIPopup> PopupOf(Vessant::UIPopup::Type type) const;

  std::vector<Ref<Vessant::UIPopup>> allPopups;
  std::vector<Ref<Vessant::UIScreen>> allScreens;
  static inline Ref<UICanvasMonetization> instance;
};

// The screen that stands in for the networks: none unless the ads manager is in debug mode.
Ref<Vessant::UIScreenFakeAd> FakeAdInUse();
void ShowVideoOrFake();

class UICanvasMonetization_Bakery : public UICanvasMonetization {};
class UICanvasMonetization_BeautyContestFree : public UICanvasMonetization {};
class UICanvasMonetization_Cars : public UICanvasMonetization {};
class UICanvasMonetization_Cinema : public UICanvasMonetization {};
class UICanvasMonetization_DanceSchoolFree : public UICanvasMonetization {};
class UICanvasMonetization_Farm : public UICanvasMonetization {};
class UICanvasMonetization_FashionShow : public UICanvasMonetization {};
class UICanvasMonetization_Home : public UICanvasMonetization {};
class UICanvasMonetization_Froskland : public UICanvasMonetization {};
class UICanvasMonetization_Mall : public UICanvasMonetization {};
class UICanvasMonetization_Museum : public UICanvasMonetization {};
class UICanvasMonetization_Police : public UICanvasMonetization {};
class UICanvasMonetization_Preschool : public UICanvasMonetization {};
class UICanvasMonetization_Spa : public UICanvasMonetization {};
class UICanvasMonetization_Stores : public UICanvasMonetization {};
class UICanvasMonetization_Street : public UICanvasMonetization {};

}
