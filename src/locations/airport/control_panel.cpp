/*
 * Shows three screens out of a longer list, keeps two lamps changing, and ties a sound and a
 * particle effect to the finger. In the panel, shown holds an index into screens for each place.
 * Clicks change those indices through Shift or ChangeScreen, and PopulateScreens then moves the
 * objects to match.
 */
#include "locations/airport/control_panel.h"

#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportControlPanel

void TYCAirportControlPanel::OnStarted() {
  if (!Needs(screens.size() >= shown.size(), "three screens") ||
      !Needs(screenPoss->transform.ChildCount() >= static_cast<int>(shown.size()), "three places for them"))
    return;
  arrowLeft->OnPointerDown.Add(*this, &TYCAirportControlPanel::ClickedLeftArrow);
  arrowRight->OnPointerDown.Add(*this, &TYCAirportControlPanel::ClickedRightArrow);
  button1->OnPointerDown.Add(*this, &TYCAirportControlPanel::ClickedButton0);
  button2->OnPointerDown.Add(*this, &TYCAirportControlPanel::ClickedButton1);
  button3->OnPointerDown.Add(*this, &TYCAirportControlPanel::ClickedButton2);
  PopulateScreens();
}

// Wraps a single step past either end: with five screens, 5 becomes 0 and -1 becomes 4. A longer
// jump would not land where a true wrap does.
int TYCAirportControlPanel::SafeIndex(int index) const {
  int count = static_cast<int>(screens.size());
  return index < 0 ? count - 1 : index < count ? index : 0;
}

void TYCAirportControlPanel::Shift(int step) {
  // All three move by the same step, so they stay different from one another.
  for (int& screen : shown) screen = SafeIndex(screen + step);
  PopulateScreens();
}

void TYCAirportControlPanel::ChangeScreen(int place) {
  int& screen = shown[static_cast<size_t>(place)];
  // The count includes this place itself, so more than 1 means another place shows the same
  // screen. With five screens and 0, 1, 2 shown, the first button passes 1 and 2 and stops at 3.
  do screen = SafeIndex(screen + 1);
  while (std::ranges::count(shown, screen) > 1);
  PopulateScreens();
}

void TYCAirportControlPanel::PopulateScreens() {
  // Clearing comes first; done last, it would pull the shown screens off their places again.
  for (auto& screen : screens) {
    if (screen) screen->transform.SetLocalPosition({});
  }
  for (size_t i = 0; i < shown.size(); ++i) {
    if (auto& screen = screens[static_cast<size_t>(shown[i])])
      screen->transform.SetPosition(screenPoss->transform.Child(static_cast<int>(i)).Position());
  }
}

// ---- TYCAirportControlPanelLights

Routine TYCAirportControlPanelLights::OnStarted() {
  int count = static_cast<int>(lightPoses.size());
  if (!Needs(count >= 2, "two lightPoses") || !Needs(!teleport || (light1 && light2), "light1 and light2")) co_return;
  while (true) {
    int first = Random::Range(0, count);
    // An offset from 1 to count - 1 can't lead back to first: of four places, 3 plus 2 wraps to 1.
    int second = (first + Random::Range(1, count)) % count;
    for (int i = 0; i < count; ++i) {
      auto& place = lightPoses[static_cast<size_t>(i)];
      if (!place) continue;
      if (!teleport)
        place->SetActive(i == first || i == second);
      else if (i == first)
        light1->transform.SetPosition(place->transform.Position());
      else if (i == second)
        light2->transform.SetPosition(place->transform.Position());
    }
    co_await Seconds(0.5f);
  }
}

// ---- TYCAirportMicrophoneParticlePlayer

void TYCAirportMicrophoneParticlePlayer::OnPointerDown(Sender, Vector2) {
  if (auto waves = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>()) waves->Stop();
  sound.Stop();
}

void TYCAirportMicrophoneParticlePlayer::OnPointerUp(Sender, Vector2) {
  if (auto waves = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>()) waves->Play();
  sound.Play();
}

}
