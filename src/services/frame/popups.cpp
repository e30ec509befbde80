#include "services/frame/popups.h"

#include "core/texts/translators.h"
#include "engine/interface/control.h"

namespace Tillory::Vessant {

static void SetCaption(const Button& button, const std::string& key) {
  if (auto caption = button.GetComponentBelow<UserInterfaceTranslator>(true)) caption->SetKey(key);
}

void UIPopUpPermission::ShowPopup(bool, const std::string& message, const std::string& okButtonText,
                                  bool showCancelButton, const std::string& exitButtonText, ClickHandler okCallback,
                                  std::optional<ClickHandler> cancelCallback, bool showWarning) {
  Show();
  Ok->OnClicked.Clear();
  Exit->OnClicked.Clear();
  Message->SetKey(message);
  SetCaption(*Ok, okButtonText);
  SetCaption(*Exit, exitButtonText);
  if (warningObject) warningObject->SetActive(showWarning);
  ok = okCallback;
  exit = cancelCallback;
  Ok->OnClicked.Add(*this, &UIPopUpPermission::HandleOk);
  Exit->transform.SetLocalScale(showCancelButton ? Vector3{1, 1, 1} : Vector3{});
  Exit->OnClicked.Add(*this, &UIPopUpPermission::HandleExit);
}

void UIPopUpPermission::HandleOk() {
  if (auto handler = ok) (*handler)();
}
void UIPopUpPermission::HandleExit() {
  if (auto handler = exit) (*handler)();
}

void UICanvasMainScene::OnCreated() {
  Instance = *this;
  Current = GetComponent<IOverlays>();
}

bool UICanvasMainScene::TakeBackKey() {
  if (screenCrossPromo && screenCrossPromo->Active()) {
    screenCrossPromo->Hide();
    return true;
  }
  auto ads = UICanvasMonetization::Instance;
  return ads && (ads->IsAnyPopupActive() || ads->IsAnyScreenActive());
}

}
