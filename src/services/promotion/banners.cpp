/*
 * Shows pictures of other apps as banners and lets the first few take turns in the small one. A
 * finished backend request gives the popup its list; a repeated call then picks the next app,
 * makes it the backend's current one and has the banner show it. The banner uses a sprite it has
 * kept or downloads the picture. A tap on the popup goes by the backend's current app, not by the
 * banner's own record.
 */
#include "services/promotion/banners.h"

#include "core/reports/analytics.h"
#include "core/rooms/camera_manager.h"
#include "engine/time/tween.h"

namespace Tillory::Vessant {

static constexpr Vector3 smallBannerScale{0.7f, 0.7f, 0.7f};

void UIBannerCrossPromo::OnStarted() {
  if (type == Type::BigBanner) OnClick.Add(*this, &UIBannerCrossPromo::HandleBigClick);
}

void UIBannerCrossPromo::OnDestroyed() {
  UIPictureCrossPromo::OnDestroyed();
  for (auto& sprite : bannerSprites) ReleaseSprite(sprite);
}

void UIBannerCrossPromo::HandleBigClick() { ReportPromotionTap(FBAnalytics::CP_BIG_BANNER); }

// A punch takes over from its growing or shrinking, and would leave it at the size of that moment.
void UIBannerCrossPromo::OnPointerClick() {
  // A small banner that is being hidden keeps its images while it shrinks for half a second, so a
  // tap could still land on it.
  if (!isVisible || !IsClickable()) return;
  if (type == Type::SmallBanner) transform.SetLocalScale(smallBannerScale);
  UIClickable::OnPointerClick();
}

const std::string& UIBannerCrossPromo::ServerLink() const {
  auto& links = DataRef().crossMarketingData;
  return type == Type::SmallBanner ? links.serverSmallBannerURL : links.serverBigBannerURL;
}

void UIBannerCrossPromo::Show(const CrossPromoGameItem& cm) {
  bool isFull = std::all_of(bannerSprites.begin(), bannerSprites.end(), [](auto& slot) { return bool(slot); });
  // Only with all three slots filled does a kept sprite spare the request; with two, even a kept
  // app goes through the download again.
  if (auto kept = KeptSprite(SpriteName(cm)); kept && isFull) {
    StopDownload();
    return ShowSprite(kept);
  }
  SetActive(true);
  if (!TakeApp(cm)) LogInfo("UI BANNER CROSS PROMO # SHOW $ DOWNLOADING FROM SERVER");
  QueueDownload();
}

Ref<Sprite> UIBannerCrossPromo::KeptSprite(std::string_view name) const {
  for (auto& slot : bannerSprites) {
    if (slot && slot->name == name) return slot;
  }
  return nullptr;
}

void UIBannerCrossPromo::HandleDownloaded(const Ref<Sprite>& sprite) {
  if (requestedSprite && KeptSprite(requestedSprite->name) != requestedSprite) ReleaseSprite(requestedSprite);
  requestedSprite = sprite;
  ReleaseSprite(KeptSprite(sprite->name));  // an older one of the same app
  // With no slot free, the sprite is held by requestedSprite alone and is released when the next
  // one arrives.
  auto free = std::find_if(bannerSprites.begin(), bannerSprites.end(), [](auto& slot) { return !slot; });
  if (free != bannerSprites.end()) *free = sprite;
  ShowSprite(sprite);
}

void UIBannerCrossPromo::ShowSprite(const Ref<Sprite>& sprite) {
  imgBanner->sprite = sprite;
  imgBanner->color = {};
  SetVisibility(true);
}

void UIBannerCrossPromo::Reset() {
  if (imgBanner) {
    imgBanner->sprite = nullptr;
    imgBanner->color = {1, 1, 1, 0};
  }
  StopDownload();
  ReleaseSprite(requestedSprite);
}

void UIBannerCrossPromo::SetVisibility(bool visible) {
  CancelPunch();
  isVisible = visible;
  if (type != Type::SmallBanner) {
    for (auto& image : GetComponentsBelow<Image>(true)) image->SetEnabled(visible);
    return;
  }
  // A tween still under way is stopped first, or growing and shrinking would work against each
  // other.
  Tween::Stop(object);
  Tween::ScaleTo(object, {.value = visible ? smallBannerScale : Vector3{}, .time = 0.5f});
}

// ---- The popup

void UIPopUpBanner::OnStarted() {
  auto backend = ParseManager::Instance();
  if (!backend) return;
  bannerBtn->OnClick.Add(*this, &UIPopUpBanner::HandleClick);
  backend->OnCompleteAllRequests.Add(*this, &UIPopUpBanner::HandleCompleteAllRequests);
}

void UIPopUpBanner::Show() {
  auto backend = ParseManager::Instance();
  if (!bannerBtn || !backend || !backend->PromoGame()) return;
  UIPopup::Show();
  bannerBtn->Show(*backend->PromoGame());
}

void UIPopUpBanner::Hide() {
  // Active has to be asked before UIPopup::Hide makes it false.
  if (bannerBtn && Active()) bannerBtn->SetVisibility(false);
  UIPopup::Hide();
}

void UIPopUpBanner::Reset() {
  if (bannerBtn && bannerBtn->imgBanner) bannerBtn->imgBanner->color = {1, 1, 1, 0};
  Hide();
}

bool UIPopUpBanner::IsInItsRoom() {
  auto rooms = Core::TYGeneralGameManager::Instance();
  auto camera = Core::TYCameraManager::Instance();
  return rooms && camera && rooms->IsStartRoom(camera->CurrentRoom());
}

void UIPopUpBanner::HandleCompleteAllRequests(ParseManager::RequestResult result) {
  if (result != ParseManager::RequestResult::NO_EXCEPTION) return;
  promoGames = ParseManager::Instance()->PromoGames();
  // With five apps and numberOfGames at 3 the first three stay; a negative number counts as 0 and
  // leaves none.
  promoGames.resize(std::min(promoGames.size(), static_cast<size_t>(std::max<int>(numberOfGames, 0))));
  // The old rotation ends before a new one starts. Otherwise a second answer would have two
  // running, or one over an empty list, which Rotate can't index.
  CancelCalls("Rotate");
  if (promoGames.empty()) {
    ParseManager::Instance()->SetPromoGame(std::nullopt);
    Hide();
  } else if (Needs(changeTime, "changeTime")) {
    CallRepeatedly("Rotate", 0, changeTime);
  }
}

void UIPopUpBanner::Rotate() {
  auto backend = ParseManager::Instance();
  if (!backend || !IsInItsRoom()) return;
  // From -1, three apps run 0, 1, 2, 0. An index past the end of a shorter new list goes back to 0
  // too.
  index = index + 1 < std::ssize(promoGames) ? index + 1 : 0;
  backend->SetPromoGame(promoGames[static_cast<size_t>(index)]);
  Show();
}

void UIPopUpBanner::HandleClick() {
  ReportPromotionTap(FBAnalytics::CP_SMALL_BANNER);
  auto backend = ParseManager::Instance();
  if (!backend || !backend->PromoGame()) return;
  Ref<UIIconCrossPromo> icon = GetComponent<UIIconCrossPromo>();
  if (!icon) icon = object.AddComponent<UIIconCrossPromo>();
  // The icon only serves the tap here: without a request it takes the app's record and loads no
  // picture.
  icon->Show(*backend->PromoGame(), false);
  icon->HandleClick();
}

}
