/*
 * Drives lamps with routines that wait between steps, and colours the floor panels. PatternLights
 * gathers the lamps and counts the taps, and its subclasses turn the count into a pattern. The
 * ring has two routines, Light and Blink, which share the handle running: whichever is started
 * must be stored there, or a tap could not stop it.
 */
#include "locations/fashion_show/show_lights.h"

#include "core/optional_parts.h"
#include "core/pick.h"
#include "extensions/behaviours/pictures/light_patterns.h"

namespace Tillory::Custom {

// ---- Patterns

PatternLights::Row PatternLights::Lamps() const {
  Row lamps;
  for (Transform* child : transform.Children()) {
    if (auto lamp = child->GetComponent<SpriteRenderer>()) lamps.push_back(lamp);
  }
  return lamps;
}

void PatternLights::OnStarted() { Extensions::SwitchLights(Lamps(), false); }

void PatternLights::OnPointerDown(Sender, Vector2) {
  // The old pattern has to stop before the lamps go dark, or it would light them again.
  StopAllRoutines();
  Extensions::SwitchLights(Lamps(), false);
  // One more than the number of patterns, as 0 is darkness: with two patterns the taps give 1, 2,
  // 0, 1.
  clickCount = (clickCount + 1) % (Patterns() + 1);
  if (clickCount != 0) StartRoutine(Play(clickCount, Lamps()));
}

Routine TYCFashionShowLightsAnimEntrace::Play(int pattern, Row lamps) {
  constexpr float step = 0.5f;
  if (pattern == 1) return Extensions::FillAndEmptyLights(std::move(lamps), step, step, step, step);
  return Extensions::ChaseLights(std::move(lamps), step, 0);
}

Routine TYCFashionShowLogoLights::Play(int pattern, Row lamps) {
  constexpr float step = 0.1f;
  if (pattern == 1) return Extensions::FillAndEmptyLights(std::move(lamps), step, step, step, step);
  if (pattern == 2) return Extensions::ChaseLights(std::move(lamps), step, 0);
  return Extensions::AlternateLights(std::move(lamps), 0.2f);
}

// ---- The catwalk

void TYCFashionShowCatwalkColorChange::ChangeColor() {
  // A copy to draw from: each colour used is taken out, so entries repeat only after all have been
  // used. With three colours, five panels get three different entries and then two different ones
  // from a fresh copy.
  auto free = colorToChange;
  for (auto& panel : changeTargets) {
    if (free.empty()) free = colorToChange;
    // Without colours the panels keep their own, and a missing panel uses none up.
    if (free.empty() || !panel) continue;
    auto chosen = free.begin() + PickPlace(free);
    panel->color = *chosen;
    free.erase(chosen);
  }
}

Routine TYCFashionShowSideLightsAnimation::OnStarted() {
  auto group = [](const SceneObject& lamps) { return lamps.GetComponentsBelow<SpriteRenderer>(); };
  for (bool areThree = true;; areThree = !areThree) {
    // Tested on each round, so the routine ends as soon as one group is missing.
    if (!threelights || !fourlights) co_return;
    Extensions::SwitchLights(group(*threelights), areThree);
    Extensions::SwitchLights(group(*fourlights), !areThree);
    co_await Seconds(0.5f);
  }
}

// ---- The ring

void TYCFashionShowTurnOnRandomLights::Switch(bool areOn) {
  for (auto& light : lights) {
    ShowThing(light, areOn);
  }
}

Routine TYCFashionShowTurnOnRandomLights::Light() {
  // A ring with one lamp or none ends here at once.
  while (lights.size() > 1) {
    Switch(false);
    // Steps on from the last lamp instead of drawing a place afresh. With four lamps and x at 3, a
    // step of 2 gives 5 % 4 = 1.
    x = (x + static_cast<size_t>(Random::Range(1, static_cast<int>(lights.size())))) % lights.size();
    if (lights[x]) lights[x]->SetActive(true);
    co_await Seconds(0.5f);
  }
}

void TYCFashionShowTurnOnRandomLights::OnPointerDown(Sender, Vector2) {
  // Read before the routine is stopped. Blink counts as running too, so a tap during it also puts
  // the ring out.
  bool wasOn = running.IsRunning();
  StopRoutine(running);
  Switch(false);
  if (!wasOn) running = StartRoutine(Light());
}

void TYCFashionShowTurnOnRandomLights::Model() {
  StopRoutine(running);
  running = StartRoutine(Blink());
}

Routine TYCFashionShowTurnOnRandomLights::Blink() {
  Switch(true);
  co_await Seconds(2);
  // Six halves of a second after the first two seconds: five in all before Light takes over.
  for (bool areOn : {false, true, false, true, false, true}) {
    Switch(areOn);
    co_await Seconds(0.5f);
  }
  // The ring goes on afterwards even if it was out before Model.
  running = StartRoutine(Light());
}

}
