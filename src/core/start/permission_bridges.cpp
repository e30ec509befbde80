/*
 * Carries a permission request to Android and the answer back to the asker's functions, and also
 * opens the app's settings page and measures memory. RequestPermission stores the three functions
 * in this object and the object in a static; the phone's answer passes through EventProcessor's
 * queue and ends in Tell, which calls the matching one. A new request replaces what the last one
 * stored, so requests must follow one another.
 */
#include "core/start/permission_bridges.h"

#include <fstream>

#include "core/reports/event_processor.h"
#include "engine/content/scenes.h"
#include "engine/services/device.h"
#include "engine/services/permission.h"

namespace Tillory::Services::Permissions {

using Bridge = FrameworkAndroidPluginInterface;

void Bridge::OnCreated() { Scenes::Keep(object); }

void Bridge::RequestPermission(Permission permission, Answer allow, Answer deny, Answer denyAndNeverAskAgain) {
  // The functions given to the phone capture nothing, so they find this object through the static.
  asking = *this;
  onAllow = allow;
  onDeny = deny;
  onDenyAndNeverAskAgain = denyAndNeverAskAgain;
  AndroidPermissionsManager::RequestPermission(
      PermissionHandler::GetPermissionString(permission),
      {[](std::string_view) { EventProcessor::QueueEvent([] { asking->OnAllow(); }); },
       [](std::string_view) { EventProcessor::QueueEvent([] { asking->OnDeny(); }); },
       [](std::string_view) { EventProcessor::QueueEvent([] { asking->OnDenyAndNeverAskAgain(); }); }});
}

void Bridge::Tell(Answer answer) {
  if (answer) answer();
  onAllow = onDeny = onDenyAndNeverAskAgain = nullptr;
}

static bool LogAnswer(Permission permission, bool answer, std::string_view what) {
  std::string_view name = EnumTable<Permission>::info.NameOf(static_cast<int64_t>(permission));
  LogInfo("Permission ", name, " is ", answer ? "" : "not", " ", what);
  return answer;
}

bool Bridge::IsPermitted(Permission permission) {
  std::string name = PermissionHandler::GetPermissionString(permission);
  return LogAnswer(permission, AndroidPermissionsManager::IsPermissionGranted(name), "permitted");
}
bool Bridge::IsBlocked(Permission permission) {
  std::string name = PermissionHandler::GetPermissionString(permission);
  return LogAnswer(permission, AndroidPermissionsManager::IsPermissionBlocked(name), "blocked");
}

void Bridge::OpenSettings() { settingsOpened = Device::OpenAppSettings(); }

void Bridge::OnAppFocus(bool focused) {
  LogInfo("#####  Settings was opened ", settingsOpened ? "True" : "False");
  // Losing focus leaves the flag alone, as the exchange isn't reached. The first return clears it,
  // so one visit to the settings leads to one new check.
  if (focused && std::exchange(settingsOpened, false)) PermissionHandler::Instance()->CheckPermissionAgain();
}

int Bridge::GetUsedMemoryInMB() {
  std::ifstream file("/proc/self/smaps_rollup");
  int kilobytes = 0;
  for (std::string line; std::getline(file, line);) {
    // Sums the private memory, in kilobytes: lines of 2048 kB and 3500 kB make 5548, which the
    // division cuts down to 5 MB. The number parser skips the blanks after the colon and stops
    // before the unit.
    if (line.starts_with("Private_")) kilobytes += std::atoi(line.c_str() + line.find(':') + 1);
  }
  return kilobytes / 1024;
}

}
