#include "services/frame/parental_gate.h"

#include "core/random_numbers.h"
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

  Randomizer addends(1, 8);
  int first = addends.getRandom(), second;
  do second = addends.getRandom();
  while (first + second > 9);
  txtQuestion->text = Text(first, "+", second, " = ?");

  std::vector answers{first + second};
  for (Randomizer others(1, 8); answers.size() < 3;) {
    if (int wrong = others.getRandom(); wrong != answers[0]) answers.push_back(wrong);
  }
  Randomizer places(0, 2);
  for (int answer : answers) {
    UITextButton& button = *txtBtnAnswers[static_cast<size_t>(places.getRandom())];
    button.CancelPunch();  // that was meant for the question before
    button.txt->text = Text(answer);
    button.isCorrect = answer == answers[0];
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
  OnParentalGateClosed(object.name);
  Hide();
}

}
