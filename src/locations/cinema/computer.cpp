/*
 * Taps change the state, and Show puts it on the screen and starts the wait until dark afresh.
 */
#include "locations/cinema/computer.h"

namespace Tillory::Custom::Cinema {

void TYCCinemaComputer::OnStarted() {
  counter = 0;
  FillFromCildren(sr);
  Show();
}

void TYCCinemaComputer::OnPointerDown(Sender, Vector2) {
  constexpr int tapsForAPicture = 3;
  if (!computerIsOn) {
    // This tap isn't counted. With the counter at 0, a dark screen needs four taps for the next
    // picture.
    computerIsOn = true;
  } else if (++counter >= tapsForAPicture) {
    counter = 0;
    ++nr;
  }
  Show();
}

void TYCCinemaComputer::Show() {
  constexpr float secondsUntilDark = 10;
  if (!Needs(sr, "a screen") || !Needs(!screen.empty(), "its pictures")) return;
  // After the last picture comes the first: with 3 of them, 3 becomes 0.
  if (nr < 0 || nr >= std::ssize(screen)) nr = 0;
  sr->sprite = screen[static_cast<size_t>(nr)];
  sr->SetEnabled(computerIsOn);
  CancelCalls("turnOffComputer");
  if (computerIsOn) CallLater("turnOffComputer", secondsUntilDark);
}

void TYCCinemaComputer::turnOffComputer() {
  computerIsOn = false;
  Show();
}

}
