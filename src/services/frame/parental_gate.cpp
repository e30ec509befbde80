/*
 * Lets a player pass by solving sums, and hands the outcome to the main canvas. Showing the screen
 * shows its board, which deals a new question. A tap on an answer comes to one handler, which asks
 * again, turns the player away or closes the screen. The count of right answers starts over with
 * each showing of the board.
 */
#include "services/frame/parental_gate.h"

#include "core/pick.h"
#include "core/utilities.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "services/frame/main_canvas.h"

namespace Tillory::Vessant {

void UIMathBoard::OnStarted() {
  for (auto& button : txtBtnAnswers) {
    if (button) button->OnClickThis.Add(*this, &UIMathBoard::HandleAnswer);
  }
}

void UIMathBoard::Show() {
  UIPopup::Show();
  rightInRow = 0;
  AskQuestion();
  if (txtTryAgain) txtTryAgain->SetEnabled(false);
}

void UIMathBoard::AskQuestion() {
  auto isWhole = [](const Ref<UITextButton>& button) { return button && button->txt; };
  if (!txtQuestion || txtBtnAnswers.size() != 3 || !std::all_of(txtBtnAnswers.begin(), txtBtnAnswers.end(), isWhole))
    return ComplainOnce("it needs a question and three answers");

  // Three that could all be asked for: neither the place nor the size of the right one gives it away.
  std::vector sums{3, 4, 5, 6, 7, 8, 9};
  // Only the first three after the shuffle go on the buttons, and they all differ, so just one
  // answer is right.
  TYUtilities::Shuffle(sums);
  const auto right = static_cast<size_t>(PickPlace(txtBtnAnswers));
  int first;
  // Equal halves are drawn again: for 8 a first of 4 is refused, while 3 gives "3+5 = ?".
  do first = Random::Range(1, sums[right]);
  while (first * 2 == sums[right]);
  txtQuestion->text = Text(first, "+", sums[right] - first, " = ?");
  for (size_t i = 0; i < txtBtnAnswers.size(); ++i) {
    UITextButton& button = *txtBtnAnswers[i];
    button.CancelPunch();  // that was meant for the question before
    button.txt->text = Text(sums[i]);
    button.isCorrect = i == right;
  }
}

void UIMathBoard::HandleAnswer(UIClickable& tapped) {
  auto button = tapped.GetComponent<UITextButton>();
  if (!button || button->uniqueID.find("answer") == std::string::npos) return;
  auto canvas = UICanvasMainScene::Instance();
  bool isForGrownUps = canvas && canvas->AsksGrownUp();
  if (!button->isCorrect) {
    if (isForGrownUps) return canvas->TurnAway();
    if (txtTryAgain) txtTryAgain->SetEnabled(true);
    return AskQuestion();
  }
  if (!canvas) return;
  // Only a grown-up's question counts up, as && stops before the ++ for others. Four right answers
  // lead to another sum and the fifth goes on.
  if (constexpr int enough = 5; isForGrownUps && ++rightInRow < enough) return AskQuestion();
  if (Scenes::Index() >= 0 && Scenes::App()->scenes[static_cast<size_t>(Scenes::Index())] == "MAP") {
    LogInfo("PARENTAL FROM MAP");
  } else {
    canvas->PassGate();
  }
  canvas->HideScreen(UIScreen::Type::ParentalControl);
}

void UIScreenParentalControl::OnStarted() { btnClose->OnClick.Add(*this, &UIScreenParentalControl::HandleClose); }

void UIScreenParentalControl::Show() {
  UIScreen::Show();
  mathBoard->Show();
}

void UIScreenParentalControl::HandleClose() {
  // Listeners hear of it while the screen is still active.
  OnParentalGateClosed(object.name);
  Hide();
}

}
