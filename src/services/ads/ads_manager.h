#pragma once
#include "engine/engine.h"

namespace Tillory::Custom {

// What a video earns.
enum class RewardedAdType : int32_t { None, Hearts, Character, Mannequin, Basket, Pet, Special };

// Talks to the two ad networks, of which the children's comes first, and tells the game how an advertisement has ended.
// While one covers the game, a pause of the app is none.
class AdsManager : public Behaviour {
 public:
  static Ref<AdsManager> Instance() { return instance; }
  static inline Event<> onRewardedAvailable;
  static inline Event<const std::string&> onRewardedNotAvailable;  // with the reason
  static inline Event<const std::string&> onInterstitialNotAvailable;

  std::string appKey;  // stays empty: the key goes from the environment to the network, and into no save
  RewardedAdType currentAdType = RewardedAdType::None;  // who asks for a video sets it first
  bool debugMode = false;                               // those who ask show the fake ad instead
  std::string rewardedFailReason;
  std::string rewardedVideoButtonName;  // that has asked for the video
  std::string interstititialRoomName;

  Event<> OnHeartsReward;                  // in place of onAdRewarded
  Event<const std::string&> onAdRewarded;  // with the button's name
  Event<const std::string&> onAdCanceled;  // no reward has come in the two seconds after the close
  Event<> onAdClosed;
  Event<const std::string&> onInterstitialClosed;  // with the room's name

  void Initialize();
  void LoadInterstitial();
  bool ShowInterstitial();  // whether a network has taken over
  void ShowRewardedVideo();
  void OpenHeartsRewardedPopup();
  void TriggerCanceledEvent() { onAdCanceled(rewardedVideoButtonName); }

  // These two ask only the mediation network.
  bool isRewardedLoaded() const;
  bool isInterstitialLoaded() const;
  bool CanShowVideoNow() const;   // a fake one, or one of either network
  bool CanEverShowVideo() const;  // or else nothing may be locked

 private:
  void OnCreated();
  Routine IntertitialLoadDelay();
  void ListenToMediation();
  void ListenToChildren();
  bool Show(bool isVideo);

  void HandleVideoClosed();
  void HandleReward();
  void HandleVideoFailed(const std::string& reason);
  void HandleInterstitialClosed() { onInterstitialClosed(interstititialRoomName); }
  void HandleInterstitialFailed(const std::string& reason);
  void HandleAvailability(bool isAvailable);

  void onKidsNetworkInitSuccess();
  void onKidsNetworkInitError(const std::string& message);
  void interstitialOpen();
  void interstitialClose();
  void interstitialReady();
  void interstitialOnLoadFail();
  void interstitialOnNoOffers();
  void onRewardedDone();
  void onRewardedVideoStarted();
  void rewardedOpen();
  void rewardedClose();
  void rewardedReady();
  void rewardedOnLoadFail(const std::string& message);
  void rewardedOnNoOffers();
  void rewardedOnShowFail(const std::string& message);

  bool isListening = false;
  static inline Ref<AdsManager> instance;
};

// Whether the game saves and loads when the app pauses and comes back.
void HeedPauses(bool heeds);

}
