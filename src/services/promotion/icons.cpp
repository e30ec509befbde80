/*
 * Fetches and caches pictures of other apps, shows them as icons, and decides where a tap leads.
 * An object first takes an app's record, which settles whether its cached picture fits, and then
 * queues the download; the finished sprite comes to the subclass through HandleDownloaded. Picture
 * and record are stored under the object's own id, so both ways of taking an app first stop a
 * download that is still running.
 */
#include "services/promotion/icons.h"

#include "core/reports/analytics.h"
#include "core/reports/event_processor.h"
#include "engine/files.h"
#include "engine/services/network.h"
#include "engine/services/web.h"
#include "services/backend/cache.h"
#include "services/frame/leaving.h"
#include "services/frame/main_canvas.h"

namespace Tillory::Vessant {

static constexpr unsigned largestPromotionSide = 4096;

void ReportPromotionTap(std::string_view event) {
  if (auto analytics = FBManager::Instance() ? FBManager::Instance()->Analytics() : nullptr)
    analytics->LogNewEvent(event);
}

// ---- The picture and its cache

bool UIPictureCrossPromo::TakeApp(const CrossPromoGameItem& cm) {
  StopDownload();  // or its picture would be kept as this app's
  localRequest = _dataRef.LoadData(uniqueID) && _dataRef.IsSameEdition(cm);
  _dataRef.SetData(cm, uniqueID);
  if (localRequest) return true;
  // The picture goes before the new record is saved. If the app ended in between, the old record
  // would merely lack its picture, whereas the other order could leave the new app with the old
  // picture.
  Files::Remove(CrossPromoGameItem::PicturePath(uniqueID));
  _dataRef.SaveData(uniqueID);
  return false;
}

bool UIPictureCrossPromo::TakeCachedApp() {
  StopDownload();
  return localRequest = _dataRef.LoadData(uniqueID);
}

void UIPictureCrossPromo::QueueDownload() {
  isQueued = true;
  EventProcessor::QueueEvent([self = Ref<UIPictureCrossPromo>(*this)] {
    // The flag lets StopDownload call off a waiting event, and lets only the first of several
    // queued ones start a download.
    if (self && std::exchange(self->isQueued, false) && self->object.IsActive())
      self->downloading = self->StartRoutine(self->Download());
  });
}

void UIPictureCrossPromo::StopDownload() {
  isQueued = false;
  StopRoutine(downloading);
  if (loader) loader->SetActive(false);
}

void UIPictureCrossPromo::OnDisabled() {
  UIClickable::OnDisabled();
  StopRoutine(downloading);
}

Routine UIPictureCrossPromo::Download() {
  if (loader && showLoader) loader->Show();
  HandleDownloadBegins();
  // The path is ours, whatever the record says; and what a row or a record names is on the web, or it isn't fetched.
  std::string path = CrossPromoGameItem::PicturePath(uniqueID), link = ServerLink();
  Ref<Texture> texture;
  if (localRequest) {
    auto request = WebRequest::ForPicture("file://" + path, largestPromotionSide);
    co_await request;
    texture = request.MakeTexture();
  }
  // A cached file that is missing or yields no picture also leads here, and is fetched anew.
  if (!texture && ParseManager::IsOnline() && (link.starts_with("https://") || link.starts_with("http://"))) {
    auto request = WebRequest::ForPicture(link, largestPromotionSide);
    co_await request;
    texture = request.MakeTexture();
    // The bytes are stored only once they have proved to be a picture.
    if (texture) BackendCache::Write(path, request.Bytes());
  }
  if (texture) {
    Rect whole{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    HandleDownloaded(Sprite::Create(texture, whole, {0, 0}, 1, SpriteName(_dataRef)));
  }
  if (loader) loader->Hide();
}

std::string UIPictureCrossPromo::SpriteName(const CrossPromoGameItem& of) const {
  return Text(of.crossMarketingData.gameID, uniqueID);
}

void UIPictureCrossPromo::ReleaseSprite(const Ref<Sprite>& sprite) {
  if (!sprite) return;
  // The texture is reached through the sprite, and so is released before it.
  Texture::Release(sprite->texture);
  Sprite::Release(sprite);
}

// ---- Icons

void UIIconCrossPromo::Show(const CrossPromoGameItem& cm, bool request) {
  // Offline, the cached app is kept even when cm is another one, as TakeApp would remove a picture
  // that can't be fetched again now.
  bool isCached = (request && !ParseManager::IsOnline() && TakeCachedApp()) || TakeApp(cm);
  LogInfo(isCached ? "LOCAL" : "SERVER");
  if (!request) return;
  if (requestedSprite && requestedSprite->name != SpriteName(DataRef())) Reset();  // it shows another app
  if (imgCheckMark) imgCheckMark->object.SetActive(cm.gamesIDData.isInstalled);
  SetActive(true);
  QueueDownload();
}

void UIIconCrossPromo::HandleDownloaded(const Ref<Sprite>& sprite) {
  ReleaseSprite(std::exchange(requestedSprite, sprite));
  if (!Needs(imgIcon, "imgIcon")) return;
  imgIcon->sprite = sprite;
  imgIcon->color = {};
  SetVisibility(true);
}

void UIIconCrossPromo::Reset() {
  // The image lets go of the sprite before that is released.
  if (imgIcon) imgIcon->sprite = defaultImg;
  StopDownload();
  ReleaseSprite(requestedSprite);
}

void UIIconCrossPromo::SetVisibility(bool visible) {
  for (auto& image : GetComponentsBelow<Image>(true)) image->SetEnabled(visible);
}

void UIIconCrossPromo::HandleClick() {
  ReportPromotionTap(Text(FBAnalytics::CP_ICON, DataRef().gamesIDData.schemeURL));
  OpenOnAndroid();
}

void UIIconCrossPromo::OpenOnAndroid() {
  auto canvas = UICanvasMainScene::Instance();
  if (!canvas) return;
  // An installed app can be started without a network, so this comes before the network is asked
  // about.
  if (std::string package = FindInstalledPackage(DataRef().gamesIDData.bundleID); !package.empty()) {
    if (!LaunchApp(package)) canvas->GameUnavailable();
  } else if (Network::Reach() == Reachability::None) {
    canvas->ConnectionError();
  } else {
    // The selection comes before the gate is shown, since it is what the gate leads to.
    canvas->SetSelectedItem(*this);
    canvas->ShowScreen(UIScreen::Type::ParentalControl);
  }
}

void UIIconCrossPromo::OpenStoreLink() {
  // The qualifier is needed, as the member of the same name hides the free function.
  Vessant::OpenStoreLink(DataRef().gamesIDData.storeURL, DataRef().gamesIDData.appID);
}

}
