#pragma once
#include "core/start/manager.h"

namespace Tillory {

// The store's own window for ratings. This platform has none.
struct iOSNativeRating {
  static void RequestRatingWindow() {}
  static bool CanShowRatingWindow() { return false; }
};

// Asks the store for its rating window, at a moment of success.
class [[not_saved]] TYNativeInAppRating : public Core::SceneSingleton<TYNativeInAppRating> {
 public:
  bool CanShowWindow() const { return canShowWindow; }
  void SetCanShowWindow(bool can) { canShowWindow = can; }
  bool CanShow() const { return false; }
  void Request();

 private:
  Routine RequestWindow();

  bool canShowWindow = false;
};

}
