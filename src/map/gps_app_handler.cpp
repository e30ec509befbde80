#include "map/gps_app_handler.h"

#include <algorithm>

#include "core/reports/logging.h"
#include "engine/services/other_apps.h"
#include "services/frame/leaving.h"

namespace Tillory::Custom {

void GPSAppHandler::GetInstalledApplications() {
  _installedApplications = OtherApps::Installed();
  std::erase_if(_installedApplications, [](auto& package) { return package.find("brightlane.") == package.npos; });
}

bool GPSAppHandler::CheckIfGameIsInstalled(std::string_view package) {
  if (std::ranges::find(_installedApplications, package) != _installedApplications.end()) return true;
  TYCDebugLogDisplayer::OwnPrinter("Application (", package, ") is not installed");
  return false;
}

bool GPSAppHandler::OpenApplication(std::string_view package) {
  if (Vessant::LaunchApp(package)) return true;
  TYCDebugLogDisplayer::OwnPrinter("Can't open application.\n", package);
  return false;
}

}
