#pragma once
#include "services/backend/promoted_app.h"
#include "services/frame/elements.h"

namespace Tillory::Vessant {

// Tells the analytics service, if there is one.
void ReportPromotionTap(std::string_view event);

// What icons and banners share: each shows a picture of another app, and keeps it on the device with that app's record,
// under its own id.
class [[not_saved]] UIPictureCrossPromo : public UIClickable {
 public:
  Ref<UILoading> loader;
  bool showLoader = false;

  const CrossPromoGameItem& DataRef() const { return _dataRef; }

 protected:
  UIPictureCrossPromo() = default;
  virtual void OnDestroyed() { ReleaseSprite(requestedSprite); }

  // From now on it stands for this app. True when its cache does so already.
  bool TakeApp(const CrossPromoGameItem& cm);
  bool TakeCachedApp();
  void QueueDownload();
  void StopDownload();
  static void ReleaseSprite(const Ref<Sprite>& sprite);
  std::string SpriteName(const CrossPromoGameItem& of) const;

  virtual const std::string& ServerLink() const = 0;
  virtual void HandleDownloadBegins() {}
  virtual void HandleDownloaded(const Ref<Sprite>& sprite) = 0;

  Ref<Sprite> requestedSprite;

 private:
  void OnDisabled() override;
  Routine Download();

  CrossPromoGameItem _dataRef;
  bool localRequest = false;
  bool isQueued = false;
  RoutineHandle downloading;
};

// One of the other apps. A tap starts it, or else leads through the gate to its store page.
class [[not_saved]] UIIconCrossPromo : public UIPictureCrossPromo {
 public:
  Ref<Image> imgIcon;
  Ref<Sprite> defaultImg;
  Ref<Image> imgCheckMark;  // for an app that the device has

  // Without a request it shows nothing, and only knows where a tap leads.
  void Show(const CrossPromoGameItem& cm, bool request);
  void Reset();
  bool Visibility() const { return imgIcon && imgIcon->IsEnabled(); }
  void SetVisibility(bool visible);

  void HandleClick();
  void OpenOnAndroid();
  void OpenStoreLink();

 private:
  void OnStarted() { OnClick.Add(*this, &UIIconCrossPromo::HandleClick); }
  const std::string& ServerLink() const override { return DataRef().crossMarketingData.serverIconURL; }
  void HandleDownloaded(const Ref<Sprite>& sprite) override;
};

}
