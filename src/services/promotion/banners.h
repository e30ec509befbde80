#pragma once
#include <array>

#include "services/backend/parse_manager.h"
#include "services/frame/popups.h"
#include "services/promotion/icons.h"

namespace Tillory::Vessant {

// A wide picture of another app; its type says which of the two. It is hidden until it has one.
class [[not_saved]] UIBannerCrossPromo : public UIPictureCrossPromo {
 public:
  [[needed]] Ref<Image> imgBanner;

  void Show(const CrossPromoGameItem& cm);
  void Reset();
  bool Visibility() const { return imgBanner && imgBanner->IsEnabled(); }
  void SetVisibility(bool visible);

 private:
  void OnStarted();
  void OnDestroyed() override;
  void OnPointerClick() override;
  void HandleBigClick();
  const std::string& ServerLink() const override;
  void HandleDownloadBegins() override { SetVisibility(false); }
  void HandleDownloaded(const Ref<Sprite>& sprite) override;
  void ShowSprite(const Ref<Sprite>& sprite);
  Ref<Sprite> KeptSprite(std::string_view name) const;

  std::array<Ref<Sprite>, 3> bannerSprites;  // once it has three, those apps need no more downloads
  bool isVisible = false;
};

// The small banner in the start room, in which the first few apps that the device lacks take turns.
class [[not_saved]] UIPopUpBanner : public UIPopup {
 public:
  [[needed]] Ref<UIBannerCrossPromo> bannerBtn;
  float changeTime = 30;
  int16_t numberOfGames = 3;

  void Show();
  void Hide();
  void Reset();
  static bool IsInItsRoom();

 private:
  void OnStarted();
  void HandleCompleteAllRequests(ParseManager::RequestResult result);
  void Rotate();
  void HandleClick();

  int32_t index = -1;
  ParseManager::Games promoGames;
};

}
