/*
 * Leaves the game for another app or for a store page. A launch is prepared, then the game is
 * saved, then the app starts, and the first failure ends it. A store page opens by its id only
 * when the link is empty; a link that fails isn't tried again by id.
 */
#include "services/frame/leaving.h"

#include "core/reports/logging.h"
#include "core/start/game_manager.h"
#include "engine/services/device.h"
#include "engine/services/other_apps.h"
#include "save/sharing.h"
#include "services/frame/main_canvas.h"

namespace Tillory::Vessant {

std::string FindInstalledPackage(std::string_view bundle) {
  // An empty name is found at the start of any text, so the first package would match.
  if (bundle.empty()) return "";
  for (std::string& package : OtherApps::Installed()) {
    if (package.find(bundle) != package.npos) return package;
  }
  return "";
}

bool LaunchApp(std::string_view package) {
  if (!OtherApps::PrepareLaunch(package)) return false;
  // On a desk no pause comes with it.
  auto game = Core::TYGameManager::Instance();
  // A game that hasn't started or is still loading isn't saved, and the launch goes on without it.
  if (game && game->GameStarted() && !game->IsLoading() && !Core::TYSharing::Instance().Save()) return false;
  return OtherApps::Launch(package);
}

void OpenStoreLink(std::string link, std::string_view appID, std::string_view sourcePrefix) {
  TYCDebugLogDisplayer::OwnPrinter("storeURL: ", link);
  if (link.empty()) TYCDebugLogDisplayer::OwnPrinter("appID: ", appID);
  std::string attribution = Device::Setting("attribution");
  // An empty setting would be found in any link, so it is ruled out first.
  if (!attribution.empty() && link.find(attribution) != link.npos)
    link += Text("?pid=", sourcePrefix, Device::PackageName(), "&c=icon&af_sub1=");
  bool isOpen = link.empty() ? !appID.empty() && OtherApps::OpenStorePage(appID) : OtherApps::OpenLink(link);
  if (!isOpen && UICanvasMainScene::Instance()) UICanvasMainScene::Instance()->GameUnavailable();
}

}
