/*
 * Watches the number of hearts, offers a video at certain counts, and pays the reward out one
 * heart at a time. A rise can lead to the popup of AdsManager; once the video has paid, its event
 * starts the routine that shows and adds the hearts.
 */
#include "services/ads/hearts_video.h"

#include "core/optional_parts.h"
#include "core/rewards/day_reward.h"
#include "core/rewards/presenting.h"
#include "core/rooms/camera_bounds.h"
#include "core/rooms/camera_manager.h"
#include "save/save_manager.h"
#include "services/ads/ads_manager.h"
#include "services/ads/monetization_canvas.h"

namespace Tillory::Custom {

void HeartsRewardedVideoHandler::OnCreated() {
  ShowThing(heartOrigin, false);
  // Without this, a first fall, say from 11 to 10, would look like a rise from 0.
  if (auto saves = Core::TYSaveManager::Instance()) previousNumberOfHearts = saves->commonData.Hearts();
}

void HeartsRewardedVideoHandler::OnStarted() {
  if (auto saves = Core::TYSaveManager::Instance())
    saves->commonData.OnHeartsChaged.Add(*this, &HeartsRewardedVideoHandler::HandleOnHeartsChaged);
  auto ads = AdsManager::Instance();
  if (!ads) return;
  if (auto fake = IAP::FakeAdInUse(); fake && ads->currentAdType == RewardedAdType::Hearts) {
    fake->onAdRewarded.Add(*this, &HeartsRewardedVideoHandler::GetHeartsReward);
  } else {
    ads->OnHeartsReward.Add(*this, &HeartsRewardedVideoHandler::GetHeartsReward);
  }
}

void HeartsRewardedVideoHandler::HandleOnHeartsChaged(int32_t hearts) {
  // exchange gives the old count and keeps the new one. From 9 to 10 is a rise and 10 % 7 is 3, so
  // the offer can come; from 11 to 10 it cannot.
  bool hasRisen = hearts > std::exchange(previousNumberOfHearts, hearts);
  if (hasRisen && hearts % 7 == 3 && !Core::TYDayReward::popUpState && AdsManager::Instance())
    AdsManager::Instance()->OpenHeartsRewardedPopup();
}

Routine HeartsRewardedVideoHandler::YGetHearts() {
  // Worked out anew for each heart, as the view may move meanwhile.
  auto middle = [] { return Vector3{Core::TYCameraManager::Instance()->CameraBounds().Rect().Center(), 0}; };
  ShowThing(heartOrigin, true);
  for (int given = 0; given < heartsReward; ++given) {
    if (heartOrigin) heartOrigin->transform.SetPosition(middle());
    Copy(*heart).transform.SetPosition(middle());
    // A heart counts after its wait: five take 3.5 seconds.
    co_await Seconds(0.7f);
    Core::AddHearts(1);
  }
  ShowThing(heartOrigin, false);
}

}
