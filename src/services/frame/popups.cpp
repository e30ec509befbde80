/*
 * Switches popups on and off and carries their taps to whoever asked. The banner is switched by
 * its scale, the others by their object. The permission popup keeps the handlers it was last
 * given, and its buttons reach them through its own methods.
 */
#include "services/frame/popups.h"

#include "core/optional_parts.h"
#include "core/texts/translators.h"

namespace Tillory::Vessant {

bool UIPopup::Active() const {
  // Only the exact full size counts: at a size in between, the banner is not active.
  return type == Type::Banner ? transform.LocalScale() == Vector3{1, 1, 1} : object.IsActiveSelf();
}

void UIPopup::SetActive(bool active) {
  if (type != Type::Banner) return object.SetActive(active);
  transform.SetLocalScale(active ? Vector3{1, 1, 1} : Vector3{});
}

void HideScreensAndPopups(const SceneObject& canvas) {
  for (auto& screen : canvas.GetComponentsBelow<UIScreen>(true)) screen->Hide();
  for (auto& popup : canvas.GetComponentsBelow<UIPopup>(true)) popup->Hide();
}

void UIPopUpMessage::OnStarted() { btnOk->OnClick.Add(*this, &UIPopup::Hide); }

void UIPopUpConfirmation::OnEnabled() {
  if (messageTextTranslator) messageTextTranslator->SetKey("rewarded_video_confirmation");
}

void UIPopUpConfirmation::OnStarted() { btnOk->OnClick.Add(*this, &UIPopUpConfirmation::HandleOk); }

void UIPopUpConfirmation::HandleOk() {
  if (targetButton) Call(*targetButton, "GetReward");
  Hide();
}

void SetCaption(const Button& button, const std::string& key) {
  if (auto caption = button.GetComponentBelow<UserInterfaceTranslator>(true)) caption->SetKey(key);
}

void UIPopUpPermission::ShowPopup(bool, const std::string& message, const std::string& okButtonText,
                                  bool showCancelButton, const std::string& exitButtonText, ClickHandler okCallback,
                                  std::optional<ClickHandler> cancelCallback, bool showWarning) {
  Show();
  // The popup's own methods are added again at each showing. Without clearing, one tap after the
  // second showing would be answered twice.
  Ok->OnClicked.Clear();
  Exit->OnClicked.Clear();
  Message->SetKey(message);
  SetCaption(*Ok, okButtonText);
  SetCaption(*Exit, exitButtonText);
  ShowThing(warningObject, showWarning);
  ok = okCallback;
  exit = cancelCallback;
  Ok->OnClicked.Add(*this, &UIPopUpPermission::HandleOk);
  Exit->transform.SetLocalScale(showCancelButton ? Vector3{1, 1, 1} : Vector3{});
  Exit->OnClicked.Add(*this, &UIPopUpPermission::HandleExit);
}

void UIPopUpPermission::HandleOk() {
  // The copy outlives a handler that shows the popup anew and so replaces this one. Closing the
  // popup is left to the handler.
  if (auto handler = ok) (*handler)();
}
void UIPopUpPermission::HandleExit() {
  if (auto handler = exit) (*handler)();
}

}
