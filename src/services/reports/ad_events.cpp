/*
 * Turns the signals of the ads manager and of clothing into reports of three parts: the event, its
 * outcome, and a detail such as the button, the room, the reason or the outfit's name. Subscribe
 * attaches the private handlers. A disabled rewarded ad has no signal here, so its handler is
 * public and must be called directly.
 */
#include "services/reports/ad_events.h"

#include "extensions/characters/wearables/clothing.h"
#include "services/ads/ads_manager.h"

namespace Tillory::FB {

static void ReportOutcome(FirebaseFreemiumEvents::EventName event, std::string_view outcome, std::string_view value) {
  // Indexed by EventName, so F_interstitialAd_Items, which is 1, picks the second string. A new
  // enumerator needs its string at the same position.
  constexpr std::string_view names[] = {"F_videoAdReward_Items", "F_interstitialAd_Items", "F_unlockedByDefault_Items"};
  Report(names[static_cast<size_t>(event)], outcome, value);
}

void FirebaseFreemiumEvents::Subscribe() {
  using Ads = Custom::AdsManager;
  // Signals that belong to the manager object are named by instance and member; those for
  // unavailable ads, like the clothing one, are static and need no instance.
  Hear(Ads::Instance(), &Ads::onAdRewarded, &FirebaseFreemiumEvents::HandleOnAdRewarded);
  Hear(Ads::onRewardedNotAvailable, &FirebaseFreemiumEvents::HandleOnRewardedNotAvailable);
  Hear(Ads::Instance(), &Ads::onInterstitialClosed, &FirebaseFreemiumEvents::HandleOnInterstitialClosed);
  Hear(Ads::onInterstitialNotAvailable, &FirebaseFreemiumEvents::HandleOnInterstitialNotAvailable);
  Hear(Ads::Instance(), &Ads::onAdCanceled, &FirebaseFreemiumEvents::HandleOnRewardedCanceled);
  Hear(Extensions::TYEClothing::ShouldSendAnalyticsEvent, &FirebaseFreemiumEvents::HandleWearableFirebaseEvent);
}

void FirebaseFreemiumEvents::HandleOnAdRewarded(const std::string& button) {
  ReportOutcome(EventName::F_videoAdReward_Items, "SUCCESS", button);
}

void FirebaseFreemiumEvents::HandleOnRewardedCanceled(const std::string& button) {
  ReportOutcome(EventName::F_videoAdReward_Items, "CANCELED", button);
}

void FirebaseFreemiumEvents::HandleOnRewardedNotAvailable(const std::string& reason) {
  ReportOutcome(EventName::F_videoAdReward_Items, "ERROR", reason);
}

void FirebaseFreemiumEvents::HandleRewardedDisabledEvent(const std::string& clickedButtonName) {
  ReportOutcome(EventName::F_videoAdReward_Items, "DISABLED", clickedButtonName);
}

void FirebaseFreemiumEvents::HandleOnInterstitialClosed(const std::string& room) {
  ReportOutcome(EventName::F_interstitialAd_Items, "SUCCESS", room);
}

void FirebaseFreemiumEvents::HandleOnInterstitialNotAvailable(const std::string& reason) {
  ReportOutcome(EventName::F_interstitialAd_Items, "ERROR", reason);
}

void FirebaseFreemiumEvents::HandleWearableFirebaseEvent(Component& outfit) {
  // An outfit has to be in the list and be this app's own. One without a share item fails the
  // first test, since IsAmong turns down a null item.
  if (ContainsItem(trackedOutfits, outfit.GetComponent<Core::TYShareItem>()) && IsOwnOutfit(outfit))
    ReportOutcome(EventName::F_unlockedByDefault_Items, "CLOTH", outfit.object.name);
}

}
