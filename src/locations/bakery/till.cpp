/*
 * Adds a second sound to the opening drawer, and turns the pictures of a screen in a circle, one
 * step for three taps on the keyboard.
 */
#include "locations/bakery/till.h"

namespace Tillory::Custom::Bakery {

void TYCBakeryCashRegister::SetOpen(bool value) {
  TYCMallCashRegister::SetOpen(value);
  if (value && openSound) PlaySound(catchingSound);
}

void TYCBakeryChangeScreenKeyboard::OnStarted() {
  if (screenNumber > screenParent->ChildCount()) ComplainOnce("it has fewer screens than screenNumber");
  // Keeps later indices within the children: 5 with three children becomes 3.
  screenNumber = std::min(screenNumber, screenParent->ChildCount());
  Needs(screenNumber, "screenNumber");
  // Counting down lets the lowest active picture win: of 1 and 3 it is 1. If none is active, the
  // index stays 0.
  for (int32_t i = screenNumber - 1; i >= 0; --i) {
    if (screenParent->Child(i).object.IsActiveSelf()) activeIndex = i;
  }
}

void TYCBakeryChangeScreenKeyboard::OnPointerDown(Sender, Vector2) {
  constexpr int32_t clicksNeeded = 3;
  // Without screens it returns before counting, which also keeps the modulo below from dividing by
  // zero.
  if (screenNumber <= 0 || ++clickcc < clicksNeeded) return;
  clickcc = 0;
  screenParent->Child(activeIndex).object.SetActive(false);
  activeIndex = (activeIndex + 1) % screenNumber;
  screenParent->Child(activeIndex).object.SetActive(true);
}

}
