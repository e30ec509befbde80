/*
 * Shows one view of one season in a window and changes it behind a shutter. Dial buttons call
 * SelectSeason and the control board calls StepSet; both take inProgress and start a routine that
 * shuts the shutter, calls Show, opens the shutter and gives inProgress back. While it is taken,
 * further choices are dropped, not queued. Show alone moves seasons and switches views, and it
 * keeps selectedSeason and selectedSet in step with them.
 */
#include "locations/preschool/season_window.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/behaviours/taps/paged_list.h"

namespace Tillory::Custom {

// ---- What the window shows

void TYCPreschoolSeasonSelector::OnStarted() {
  if (!Needs(!seasons.empty(), "seasons")) return;
  // Keeps the index inside the list: 7 with four seasons becomes 3. The lines below use it
  // unchecked.
  selectedSeason = Clamp(selectedSeason, 0, static_cast<int32_t>(seasons.size()) - 1);
  Show(selectedSeason, selectedSet);
  if (auto& season = seasons[selectedSeason])
    TYCDebugLogDisplayer::OwnPrinter("Selected season(", selectedSeason, "): ", season->object.name);
  for (auto& button : GetComponentsBelow<TYCPreschoolSeasonButton>()) {
    if (arrow && button->transform.SiblingIndex() == selectedSeason) arrow->SetLocalAngle(button->angleFromArrow);
  }
  if (inProgress) StartRoutine(FinishLastChange());
}

void TYCPreschoolSeasonSelector::Show(int season, int set) {
  constexpr float shownHeight = 3.583f, hiddenHeight = 15;
  selectedSeason = season;
  selectedSet = set;
  for (int i = 0; i < std::ssize(seasons); ++i) {
    if (!seasons[i]) continue;
    seasons[i]->SetLocalPosition({seasons[i]->LocalPosition().x, i == season ? shownHeight : hiddenHeight, 0});
    auto sets = Sets(i);
    // Hidden seasons go back to their first view.
    for (int view = 0; view < std::ssize(sets); ++view) sets[view]->SetActive(view == (i == season ? set : 0));
  }
}

// The index of a view counts only the children with a picture, so a list of visitors among them
// doesn't shift it. An empty season has no views.
std::vector<Ref<SceneObject>> TYCPreschoolSeasonSelector::Sets(int season) const {
  std::vector<Ref<SceneObject>> sets;
  if (!seasons[season]) return sets;
  for (Transform* child : seasons[season]->Children()) {
    if (child->GetComponent<SpriteRenderer>()) sets.push_back(child->object);
  }
  return sets;
}

// ---- Changing it

void TYCPreschoolSeasonSelector::SelectSeason(int index, float angle) {
  if (inProgress || index < 0 || index >= std::ssize(seasons)) return;
  if (index == selectedSeason) {
    // No routine runs here, so inProgress stays free; a tap while the shutter moves does nothing.
    if (auto shutter = Shutter(); shutter && !shutter->isPlaying) shutter->PlayAnimation();
    return;
  }
  inProgress = true;
  if (index < std::ssize(seasonSounds)) PlaySound(seasonSounds[index], 0.6f);
  StartRoutine(ChangeSeason(index, angle));
}

Routine TYCPreschoolSeasonSelector::ChangeSeason(int season, float angle) {
  co_await MoveShutter(false);
  co_await TurnTo(arrow, angle, 0.3f);
  co_await MoveShutter(false);  // a finger may have opened it meanwhile
  Show(season, 0);
  // The new season's visitors, if it has a list of them, start from their first page while the
  // shutter still hides them.
  if (auto visitors = seasons[season] ? seasons[season]->GetComponentBelow<TYEScrollableObjectList>() : nullptr) {
    visitors->ShowPage(0, 10);
  }
  co_await MoveShutter(true);
  inProgress = false;
}

void TYCPreschoolSeasonSelector::StepSet(int step) {
  if (inProgress || selectedSeason >= std::ssize(seasons)) return;
  inProgress = true;
  StartRoutine(ChangeSet(step));
}

Routine TYCPreschoolSeasonSelector::ChangeSet(int step) {
  co_await MoveShutter(false);
  if (int count = static_cast<int>(Sets(selectedSeason).size()); count > 0) {
    int set = selectedSet + step;
    TYCDebugLogDisplayer::OwnPrinter(set);
    // Goes round at both ends: with three views, a step on from 2 gives 3 and so 0, and a step
    // back from 0 gives -1 and so 2.
    if (set < 0 || set >= count) {
      set = set < 0 ? count - 1 : 0;
      TYCDebugLogDisplayer::OwnPrinter(step > 0 ? "Mod(next): " : "Mod(back): ", set);
    }
    Show(selectedSeason, set);
  }
  co_await Seconds(0.2f);
  co_await MoveShutter(true);
  inProgress = false;
}

// The game was left while the shutter was down.
Routine TYCPreschoolSeasonSelector::FinishLastChange() {
  // Until this is done, inProgress is still set from the last time and would block every choice.
  co_await MoveShutter(true);
  inProgress = false;
}

// ---- The shutter

Ref<Extensions::TYEClickObjectAnimation> TYCPreschoolSeasonSelector::Shutter() const {
  auto shutter = doorAnimScript.GetTarget<Extensions::TYEClickObjectAnimation>();
  // With fewer than two pictures it can't show both open and shut, so it counts as no shutter at
  // all.
  return shutter && shutter->objects.size() > 1 ? shutter : nullptr;
}

Routine TYCPreschoolSeasonSelector::MoveShutter(bool open) {
  // Looks again after each animation, so one that a finger started is waited out and, if it ended
  // the wrong way, played back. Without a shutter the loop ends at once and the change goes on
  // unhidden.
  while (auto shutter = Shutter()) {
    if (!shutter->isPlaying) {
      if (shutter->IsOpen() == open) co_return;
      shutter->PlayAnimation();
    }
    co_await NextFrame();
  }
}

// ---- Its buttons

void TYCPreschoolSeasonButton::OnPointerDown(Sender, Vector2) {
  auto selector = GetComponentAbove<TYCPreschoolSeasonSelector>();
  // The button's place among its siblings is the index of its season, so reordering them changes
  // what they choose.
  if (Needs(selector, "a dial above it")) selector->SelectSeason(transform.SiblingIndex(), angleFromArrow);
}

void TYCPreschoolControlBoard::OnPointerDown(Sender, Vector2) {
  if (seasonSelectorScript) seasonSelectorScript->StepSet(type == ArrowType::Next ? 1 : -1);
}

}
