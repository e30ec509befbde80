#pragma once
#include "core/interface/overlays.h"

namespace Tillory {
class Button;
class UserInterfaceTranslator;
}

// The family's own popups and screens, which lie over the game.
namespace Tillory::Vessant {

class UIScreen : public Behaviour {
 public:
  bool Active() const { return object.IsActiveSelf(); }
  void Show() { object.SetActive(true); }
  void Hide() { object.SetActive(false); }
};

class UIPopup : public Behaviour {
 public:
  bool Active() const { return object.IsActiveSelf(); }
  void Show() { object.SetActive(true); }
  void Hide() { object.SetActive(false); }
};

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

// What lies over the main scene.
class UICanvasMainScene : public Behaviour, public IOverlays {
 public:
  Ref<UIScreen> screenCrossPromo;  // shows the other apps of the family

  static inline Ref<UICanvasMainScene> Instance;

  bool TakeBackKey() override;

 private:
  void OnCreated();
};

// The advertisements of a location.
class UICanvasMonetization : public Behaviour {
 public:
  static inline Ref<UICanvasMonetization> Instance;

  bool IsAnyPopupActive() const { return false; }
  bool IsAnyScreenActive() const { return false; }

 private:
  void OnCreated() { Instance = *this; }
};

}
