/*
 * A tap flips isOpen and has the curtains move to match, with their sound, and taps are ignored
 * until they stand still.
 */
#include "locations/cinema/curtains.h"

namespace Tillory::Custom::Cinema {

static constexpr std::string_view drawAside = "Close", drawTogether = "Open";

void TYCCinemaCinemaRoomCurtains::OnStarted() {
  auto animator = GetComponent<Animator>();
  if (!Needs(animator, "an Animator")) return;
  curtains.Use(animator, drawAside, drawTogether);
  curtains.Stand(isOpen);
}

void TYCCinemaCinemaRoomCurtains::OnPointerDown(Sender, Vector2) {
  constexpr float seconds = 1;
  if (curtains.IsMoving()) return;
  curtains.Move(isOpen = !isOpen, seconds);
  ac.Play();
  CallLater("HandleStill", seconds);
}

}

namespace Tillory::Extensions {

Routine TYCCinemaCurtainFixer::OnStarted() {
  using namespace Custom::Cinema;
  co_await EndOfStart();
  // The flag has to go with the animation below, or the next tap would draw aside curtains that
  // are already apart.
  if (auto curtains = GetComponent<TYCCinemaCinemaRoomCurtains>()) curtains->isOpen = true;
  if (auto animator = GetComponent<Animator>(); Needs(animator, "an Animator")) animator->Play(drawAside, 0);
}

}
