/*
 * Ties the app's promotion buttons to the screens, balloons and lists they open. Buttons attach
 * their handlers in OnStarted; the in-game one also takes its visibility from a flag on the main
 * canvas. The balloon keeps the latest callback and runs it when OK is pressed. The main menu
 * entry unfolds its list when pressed and folds it again when the drawer says it is hiding.
 */
#include "services/promotion/promotion_buttons.h"

#include "core/drawer/bottom_menu.h"
#include "core/reports/analytics.h"
#include "core/texts/translators.h"
#include "engine/time/tween.h"
#include "services/frame/main_canvas.h"
#include "services/promotion/icons.h"

namespace Tillory {

static void ShowOtherApps() {
  if (auto canvas = Vessant::UICanvasMainScene::Instance()) canvas->ShowScreen(Vessant::UIScreen::Type::CrossPromo);
}

void Vessant::UIButtonCrossPromoInGame::HandleClick() { ShowOtherApps(); }

void UIShowCrossPromoButton::OnStarted() {
  auto canvas = Vessant::UICanvasMainScene::Instance();
  auto button = GetComponent<Button>();
  if (!canvas || !Needs(button, "Button")) return;
  canvas->OnShowInGameBtn.Add(*this, &UIShowCrossPromoButton::Show);
  button->OnClicked.Add(*this, &UIShowCrossPromoButton::HandleClick);
  // The flag sits on the canvas and Show sets it there, so a button that starts later is visible
  // at once instead of waiting for a signal that has already passed.
  object.SetActive(canvas->doNotDisableCrossPromoInGameButton);
}

void UIShowCrossPromoButton::Show() {
  Vessant::UICanvasMainScene::Instance()->doNotDisableCrossPromoInGameButton = true;
  object.SetActive(true);
}

void UIShowCrossPromoButton::HandleClick() {
  Vessant::ReportPromotionTap(FBAnalytics::CP_IN_GAME);
  ShowOtherApps();
}

void UIPopUpBalloonCrossPromo::ShowPopup(bool, const std::string& message, bool showOkButton,
                                         const std::string& okButtonText, const Ref<Sprite>& iconImage,
                                         Handler<void> okCallBack) {
  Show();
  // Showing the balloon again would otherwise leave the previous listener on the button beside the
  // new one.
  Ok->OnClicked.Clear();
  Message->SetKey(message);
  Tween::ScaleTo(object, {.x = 0.5f, .y = 0.5f, .time = 0.5f, .easetype = Ease::easeOutElastic});
  Vessant::SetCaption(*Ok, okButtonText);
  icon->sprite = iconImage;
  ok = okCallBack;
  Ok->OnClicked.Add(*this, &UIPopUpBalloonCrossPromo::HandleOk);
  Ok->object.SetActive(showOkButton);
}

void UIPopUpBalloonCrossPromo::HandleOk() {
  // Works on a copy: the callback may call ShowPopup, which replaces ok while the old handler is
  // still running.
  if (auto handler = ok; handler && handler->IsAlive()) (*handler)();
}

}

namespace Tillory::Core {

void UIButtonMainMenuCrossPromo::OnStarted() {
  Reset();
  if (auto drawer = BottomMenu::Instance()) drawer->hideMenu.Add(*this, &UIButtonMainMenuCrossPromo::OnHideMenu);
}

void UIButtonMainMenuCrossPromo::OpenCrossPromoMenu() {
  if (auto drawer = BottomMenu::Instance()) {
    drawer->SetActiveMenuGroup("crosspromo");
    drawer->ShowMenu();
  }
  // Pointer down and click both come here, and a fold to 0 may still be running; two routines
  // would pull the scale in opposite directions.
  StopAllRoutines();
  StartRoutine(Fold(1));
}

void UIButtonMainMenuCrossPromo::Reset() { crosspromoUIList->SetLocalScale({1, 0, 1}); }

void UIButtonMainMenuCrossPromo::OnHideMenu(bool instant) {
  StopAllRoutines();
  if (instant || !object.IsActive()) return Reset();
  StartRoutine(Fold(0));
}

Routine UIButtonMainMenuCrossPromo::Fold(float goal) {
  if (!Needs(speed > 0, "speed")) co_return;
  for (;;) {
    co_await EndOfFrame();
    // The list can be destroyed during the wait, so it is looked at again in each round.
    if (!crosspromoUIList) co_return;
    Vector3 scale = crosspromoUIList->LocalScale();
    float step = speed * Clock::FrameSeconds();
    // Moves towards the goal by one step at most and lands on it exactly, which the comparison
    // below relies on. With goal 1, height 0.99 and step 0.02 the range is 0.97 to 1.01, so the
    // result is 1.
    scale.y = std::clamp(goal, scale.y - step, scale.y + step);
    crosspromoUIList->SetLocalScale(scale);
    if (scale.y == goal) co_return;
  }
}

}
