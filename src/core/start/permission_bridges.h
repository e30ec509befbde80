#pragma once
#include "core/start/permissions.h"

namespace Tillory::Services::Permissions {

// There, saves need no permission.
struct iOSPermissionHandler {
  static bool CheckPermission() { return true; }
};

// Asks the phone for any permission, and tells whoever asked.
class FrameworkAndroidPluginInterface : public Behaviour {
 public:
  using Answer = void (*)();

  void RequestPermission(Permission permission, Answer allow, Answer deny, Answer denyAndNeverAskAgain);
  static bool IsPermitted(Permission permission);
  static bool IsBlocked(Permission permission);
  static void OpenSettings();
  static int GetUsedMemoryInMB();  // 0 when it can't be found out

  // What the phone answered.
  void OnAllow() { Tell(onAllow); }
  void OnDeny() { Tell(onDeny); }
  void OnDenyAndNeverAskAgain() { Tell(onDenyAndNeverAskAgain); }

 private:
  void OnCreated();
  void OnAppFocus(bool focused);
  void Tell(Answer answer);

  static inline Ref<FrameworkAndroidPluginInterface> asking;
  static inline bool settingsOpened = false;
  Answer onAllow = nullptr, onDeny = nullptr, onDenyAndNeverAskAgain = nullptr;
};

}
