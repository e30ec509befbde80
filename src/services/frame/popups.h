#pragma once
#include "core/interface/overlays.h"
#include "services/frame/elements.h"

namespace Tillory {
class UserInterfaceTranslator;
}

// The family's own popups and screens, which lie over the game. A canvas shows and hides them by their types. Show and
// Hide are not virtual: who holds a plain popup or screen only switches it.
namespace Tillory::Vessant {

class UIScreen : public Behaviour {
 public:
  enum class Type : int32_t { CrossPromo, ParentalControl, FakeLoading, FakeAd };

  Type type = Type::CrossPromo;

  bool Active() const { return object.IsActiveSelf(); }
  void SetActive(bool active) { object.SetActive(active); }
  void Show() { SetActive(true); }
  void Hide() { SetActive(false); }
};

class UIPopup : public Behaviour {
 public:
  enum class Type : int32_t {
    Banner,
    Notification,
    Board,
    Message,
    Unavailable_Game,
    Rewarded_Video,
    IAPConfirmation = 8,
    NoSpace
  };

  Type type = Type::Banner;  // which is hidden by its size alone, and so goes on running

  bool Active() const;
  void SetActive(bool active);
  void Show() { SetActive(true); }
  void Hide() { SetActive(false); }
};

// Hides all screens and popups on an object and below it.
void HideScreensAndPopups(const SceneObject& canvas);

// Says something until OK is tapped.
class UIPopUpMessage : public UIPopup {
 public:
  [[needed]] Ref<UIClickable> btnOk;

 private:
  void OnStarted();
};

// The message that the device is full.
class UIPopUpMessageQuit : public UIPopUpMessage {};

// After a video that was watched to its end: OK hands out what it has earned.
class UIPopUpConfirmation : public UIPopup {
 public:
  [[needed]] Ref<UIClickable> btnOk;
  Ref<UserInterfaceTranslator> messageTextTranslator;
  Ref<Component> targetButton;  // has a method GetReward

 private:
  void OnEnabled();
  void OnStarted();
  void HandleOk();
};

// Puts a text of the translation on a button.
void SetCaption(const Button& button, const std::string& key);

// Asks whether the game may save. Texts are keys of the translation.
class UIPopUpPermission : public UIPopup, public IPermissionPopup {
 public:
  Ref<UserInterfaceTranslator> Message;
  Ref<Button> Ok, Exit;  // each with a translated text below it
  Ref<SceneObject> warningObject;

  void ShowPopup(bool isBlocked, const std::string& message, const std::string& okButtonText, bool showCancelButton,
                 const std::string& exitButtonText, ClickHandler okCallback, std::optional<ClickHandler> cancelCallback,
                 bool showWarning) override;
  void Hide() override { UIPopup::Hide(); }

 private:
  void HandleOk();
  void HandleExit();

  std::optional<ClickHandler> ok, exit;
};

}
