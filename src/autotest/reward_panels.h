#pragma once
#include "core/rewards/day_reward.h"

namespace Tillory {

// What is won is a thing like any other. Both resets know it by the list of what is won, or by a word in its name, and
// hide it again where it stands.

// Shows the day of the week of gifts, brings its window at once, and begins the week anew.
class [[not_saved]] AutoTest_Gifts : public Behaviour {
 public:
  std::string giftsNamePrefix;
  std::vector<Ref<Button>> buttons;  // today's gift, reset
  Ref<Image> progress;
  Ref<InterfaceText> gifts;
  Ref<Core::TYDayReward> dreward;

  void ButtonPressed(int32_t index);
  void Refresh();
  void Reset();
  void OnNewDay(int32_t) { Refresh(); }

 private:
  void OnEnabled();
  void OnStarted();
  void OnDisabled();
};

// Shows and changes the number of hearts, shows where hearts and gifts hide, and takes back the gifts that were won.
class [[not_saved]] AutoTest_Hearts : public Behaviour {
 public:
  std::string giftsNamePrefix;
  std::vector<Ref<Button>> buttons;  // one more, one less, none, seven more
  Ref<Button> showButton, hideButton, showGiftsButton, hideGiftsButton, resetGiftsButton;
  Ref<Image> progress;
  Ref<InterfaceText> hearts;

  void ButtonPressed(int32_t index);
  void Refresh();
  void OnHeartsChanged(int32_t) { Refresh(); }
  void ShowHeartsClickHandler() { SwitchHearts(true); }
  void HideHeartsClickHandler() { SwitchHearts(false); }
  void ShowGiftsClickHandler() { SwitchGifts(true); }
  void HideGiftsClickHandler() { SwitchGifts(false); }
  void ResetGifts();

 private:
  void OnEnabled();
  void OnStarted();
  void OnDisabled();
  static void SwitchHearts(bool isOn);
  static void SwitchGifts(bool isOn);
};

}
