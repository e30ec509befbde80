/*
 * Keeps a dial, the things of four seasons and a door in step with selectedSeason. A tap starts
 * one routine that shuts the door, turns the dial, shows the next season and opens the door again.
 */
#include "locations/daycare/seasons.h"

#include "core/motions.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

static constexpr int count = 4;

void TYCDaycareSeasonSelector::OnStarted() {
  if (auto leaf = door.Target()) clickAnimation = leaf->GetComponent<Extensions::TYEClickObjectAnimation>();
  // Show compares indices, so a number outside 0 to 3 would leave every season hidden.
  selectedSeason = std::clamp(selectedSeason, 0, count - 1);
  if (auto dial = wheel.Target()) dial->transform.SetLocalAngle(90.f * static_cast<float>(selectedSeason));
  Show();
}

void TYCDaycareSeasonSelector::Show() {
  for (auto* list : {&seasons, &lists}) {
    for (size_t i = 0; i < list->size(); ++i) {
      if (auto& season = (*list)[i]) season->SetActive(std::cmp_equal(i, selectedSeason));
    }
  }
}

void TYCDaycareSeasonSelector::OnPointerDown(Sender, Vector2) {
  // Taps during a turn are dropped; two turns at once would part the dial's angle from the season.
  if (!isTurning) StartRoutine(Change());
}

Routine TYCDaycareSeasonSelector::Change() {
  isTurning = true;
  bool needOpen = clickAnimation && clickAnimation->IsOpen();
  if (needOpen) clickAnimation->PlayAnimation();
  turning.Play();
  co_await TurnBy(wheel.Target(), 90, 1);
  turning.Stop();
  // After 3 comes 0.
  selectedSeason = (selectedSeason + 1) % count;
  Show();
  // Unless the child has done it.
  if (needOpen && clickAnimation && !clickAnimation->IsOpen()) clickAnimation->PlayAnimation();
  isTurning = false;
}

}
