#include "engine/services/permission.h"

#include <thread>

#include "engine/services/device.h"

namespace Tillory {

bool AndroidPermissionsManager::IsPermissionGranted(std::string_view) {
  std::string setting = Device::Setting("permission");
  return setting.empty() || setting == "granted";
}

bool AndroidPermissionsManager::IsPermissionBlocked(std::string_view) {
  return Device::Setting("permission") == "blocked";
}

void AndroidPermissionsManager::RequestPermission(std::string permission, AndroidPermissionCallback callback) {
  std::string setting = Device::Setting("permission");
  if (setting == "ask") Device::Set("permission", "granted");
  static std::jthread answering;
  answering = std::jthread([=] {
    (setting == "denied"    ? callback.OnPermissionDenied
     : setting == "blocked" ? callback.OnPermissionDeniedAndDontAskAgain
                            : callback.OnPermissionGranted)(permission);
  });
}

}
