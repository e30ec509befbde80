#pragma once
#include "services/reports/people_events.h"

namespace Tillory::FB {

// Reports how each advertisement has ended, and who is dressed in the outfits that cost no video. Fake ads tell it
// nothing.
class [[not_saved]] FirebaseFreemiumEvents : public FB_PlayListener {
 public:
  enum class EventName : int32_t { F_videoAdReward_Items, F_interstitialAd_Items, F_unlockedByDefault_Items };

  static Ref<FirebaseFreemiumEvents> Instance() { return instance; }

  std::vector<Core::RShareItem> trackedOutfits;

  void HandleRewardedDisabledEvent(const std::string& clickedButtonName);
  static bool ContainsItem(const std::vector<Core::RShareItem>& owner, const Ref<Core::TYShareItem>& target) {
    return IsAmong(owner, target);
  }

 private:
  void OnCreated() { instance = *this; }
  void Subscribe() override;
  void HandleOnAdRewarded(const std::string& button);
  void HandleOnRewardedCanceled(const std::string& button);
  void HandleOnRewardedNotAvailable(const std::string& reason);
  void HandleOnInterstitialClosed(const std::string& room);
  void HandleOnInterstitialNotAvailable(const std::string& reason);
  void HandleWearableFirebaseEvent(Component& outfit);

  static inline Ref<FirebaseFreemiumEvents> instance;
};

}
