#pragma once
#include <functional>
#include <optional>

#include "engine/engine.h"

// What the core asks of the popups and screens that lie over the game.
namespace Tillory::Core {

// All that lies over the main scene. Without it the back key does nothing.
class IOverlays {
 public:
  virtual ~IOverlays() = default;
  // Whether one of them has closed on the back key, or stays open and keeps it from the rooms.
  virtual bool TakeBackKey() = 0;
  // Does it once a grown-up has answered a sum, and never when none does.
  virtual void AskGrownUp(std::function<void()> action) = 0;

  static inline Ref<IOverlays> Current;
};

// Asks whether the game may save. Texts are keys of the translation.
class IPermissionPopup {
 public:
  using ClickHandler = Handler<void>;

  virtual ~IPermissionPopup() = default;
  virtual void ShowPopup(bool isBlocked, const std::string& message, const std::string& okButtonText,
                         bool showCancelButton, const std::string& exitButtonText, ClickHandler okCallback,
                         std::optional<ClickHandler> cancelCallback, bool showWarning) = 0;
  virtual void Hide() = 0;
};

}
