/*
 * Fills the permission popup with a text and two handlers, and runs the matching handler on a
 * click.
 */
#include "services/frame.h"

namespace Tillory::Vessant {

void UIPopUpPermission::ShowPopup(bool, std::string_view message, std::string_view, bool, std::string_view,
                                  ClickHandler okCallback, std::optional<ClickHandler> cancelCallback, bool) {
  Show();
  this->message = message;
  ok = okCallback;
  exit = cancelCallback;
}

void UIPopUpPermission::ClickOk() {
  // Runs a copy, so a handler that calls ShowPopup again can replace the member meanwhile.
  if (auto handler = ok) (*handler)();
}
void UIPopUpPermission::ClickExit() {
  if (auto handler = exit) (*handler)();
}

}
