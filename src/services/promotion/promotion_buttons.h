#pragma once
#include "services/frame/popups.h"

namespace Tillory::Vessant {

// Opens the screen of the other apps.
class UIButtonCrossPromoInGame : public UIClickable {
 private:
  void OnStarted() { OnClick.Add(*this, &UIButtonCrossPromoInGame::HandleClick); }
  void HandleClick();
};

}

namespace Tillory {

// The same beside a plain button, which stays away until the main canvas calls for it.
class UIShowCrossPromoButton : public Behaviour {
 private:
  void OnStarted();
  void Show();
  void HandleClick();
};

// Offers one app in a balloon. Texts are keys of the translation; OK doesn't hide it.
class UIPopUpBalloonCrossPromo : public Vessant::UIPopup {
 public:
  [[needed]] Ref<UserInterfaceTranslator> Message;
  [[needed]] Ref<Button> Ok;  // with a translated text below it
  [[needed]] Ref<Image> icon;

  void ShowPopup(bool isBlocked, const std::string& message, bool showOkButton, const std::string& okButtonText,
                 const Ref<Sprite>& iconImage, Handler<void> okCallBack);

 private:
  void HandleOk();

  std::optional<Handler<void>> ok;
};

}

namespace Tillory::Core {

// Opens the drawer's group "crosspromo", and unfolds a list for as long as the drawer stays open.
class UIButtonMainMenuCrossPromo : public Behaviour {
 public:
  [[needed]] Ref<RectTransform> crosspromoUIList;
  float speed = 1;  // whole heights a second

  void OpenCrossPromoMenu();
  void Reset();

 private:
  void OnStarted();
  void OnPointerDown() { OpenCrossPromoMenu(); }
  void OnPointerClick() { OpenCrossPromoMenu(); }
  void OnHideMenu(bool instant);
  Routine Fold(float goal);
};

}
