#pragma once
#include "services/frame/popups.h"

namespace Tillory::Vessant {

// A sum and three answers. The right one lets pass to what the main canvas has behind it. What only a grown-up may do
// doesn't yield to guessing: five in a row have to be right, and a wrong one closes the board.
class UIMathBoard : public UIPopup {
 public:
  Ref<InterfaceText> txtQuestion;
  std::vector<Ref<UITextButton>> txtBtnAnswers;  // three, each with "answer" in its id
  Ref<InterfaceText> txtTryAgain;

  void Show();
  void Reset() { Hide(); }

 private:
  void OnStarted();
  void AskQuestion();
  void HandleAnswer(UIClickable& tapped);

  int rightInRow = 0;
};

// Stands before every store page and the reset, for a grown-up to pass.
class UIScreenParentalControl : public UIScreen {
 public:
  [[needed]] Ref<UIMathBoard> mathBoard;
  [[needed]] Ref<UIClickable> btnClose;
  Event<const std::string&> OnParentalGateClosed;  // by its button; with the name of its object

  void Show();
  void Reset() { Hide(); }

 private:
  void OnStarted();
  void HandleClose();
};

}
