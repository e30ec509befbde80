/*
 * Runs two tap-driven light effects as routines over lists of lamps or wall segments. One steps
 * through its patterns in a ring; the other lets the border between dark and lit wander in each
 * column until a timer ends it. Both end their old routines before they start new ones, so that
 * two never drive the same lights.
 */
#include "locations/mall/light_shows.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "extensions/behaviours/pictures/light_patterns.h"

namespace Tillory::Custom {

// ---- TYCMallLightAnimation

void TYCMallLightAnimation::OnStarted() {
  if (playRandomAtStart) SetStyle(Random::Range(0, StylesCount));
  if (playAtStart || isPlaying) Play();  // or else it would be frozen as it was saved
}

void TYCMallLightAnimation::OnPointerDown(Sender, Vector2) {
  // From SequenceFast, 4, the step gives 5, which is no style, and the ring begins again at
  // Sequence.
  style = static_cast<Style>(static_cast<int>(style) + 1);
  if (IsOutOfStyles()) style = Style::Sequence;
  Play();
}

void TYCMallLightAnimation::SetStyle(int value) {
  if (ContainsStyle(static_cast<Style>(value))) style = static_cast<Style>(value);
}

void TYCMallLightAnimation::Play() {
  Stop();
  isPlaying = true;
  bool fades = style == Style::Fade || style == Style::FadeEachSecond;
  // The fades change only the alpha, so their lamps start clear but switched on. The other
  // patterns work by switching, so theirs start opaque and off.
  SetAllAlpha(fades ? 0 : 1);
  SetAllEnable(fades);
  if (fades) StartRoutine(Fade(style == Style::FadeEachSecond));
  if (style == Style::Sequence) StartRoutine(Extensions::ChaseLights(items, switchDelay, 0));
  if (style == Style::SequenceFast) StartRoutine(Extensions::ChaseLights(items, switchDelay * 0.3f, 0, switchDelay));
  if (style == Style::EachSecond) StartRoutine(Extensions::AlternateLights(items, 2 * switchDelay));
}

void TYCMallLightAnimation::Stop() {
  StopAllRoutines();
  isPlaying = false;
  SetAllEnable(false);
}

Routine TYCMallLightAnimation::Fade(bool inTurns) {
  std::vector<RoutineHandle> fades(items.size());
  while (isPlaying) {
    // In turns, the even lamps rise while the odd ones fall, then the other way round; otherwise
    // all rise and then all fall.
    for (size_t turn : {0u, 1u}) {
      for (size_t i = 0; i < std::min(items.size(), fades.size()); ++i) {
        bool isLit = turn == (inTurns ? i % 2 : 0);
        // With a fade of 2 seconds begun every second, the last one is still running here and
        // would pull the lamp the other way.
        StopRoutine(fades[i]);
        fades[i] = StartRoutine(FadeTo(items[i], isLit ? 1 : 0, fadeDuration));
      }
      co_await Seconds(fadeSwitchDelay);
    }
  }
}

void TYCMallLightAnimation::SetAllEnable(bool value) { Extensions::SwitchLights(items, value); }

void TYCMallLightAnimation::SetAllAlpha(int value) {
  for (auto& lamp : items) {
    if (lamp) lamp->color.a = Clamp01(static_cast<float>(value));
  }
}

// ---- TYCMallWaveEffect

// It may have been saved in the middle of a dance.
void TYCMallWaveEffect::OnStarted() { Stop(); }

// Play does nothing while this is set, so leaving it set could make later taps dead.
void TYCMallWaveEffect::OnDisabled() { isPlaying = false; }

void TYCMallWaveEffect::OnPointerDown(Sender, Vector2) { Play(); }

void TYCMallWaveEffect::Play() {
  if (std::exchange(isPlaying, true)) return;
  StopAllRoutines();
  for (auto& column : columns) {
    if (column.rows.size() >= 2) StartRoutine(Walk(column.rows));
  }
  StartRoutine(StopLater());
}

Routine TYCMallWaveEffect::Walk(std::vector<Ref<SceneObject>> rows) {
  if (rows[0]) rows[0]->SetActive(true);
  // Starting at row 1 needs at least two rows, which Play checks. Going up darkens the row it
  // leaves and going down lights it: from row 1, two steps up darken 1 and 2, and a step down then
  // lights 3. It has no end of its own; Stop ends it.
  for (int row = 1;;) {
    co_await Seconds(delay);
    bool goesDown = Random::Range(0.f, 1.f) <= 0.5f;
    if (auto& segment = rows[static_cast<size_t>(row)]) segment->SetActive(goesDown);
    row = std::clamp(row + (goesDown ? -1 : 1), 0, static_cast<int>(rows.size()) - 1);
  }
}

Routine TYCMallWaveEffect::StopLater() {
  co_await Seconds(duration);
  Stop();
}

void TYCMallWaveEffect::Stop() {
  StopAllRoutines();
  isPlaying = false;
  for (auto& column : columns) {
    for (auto& segment : column.rows) {
      ShowThing(segment, true);
    }
  }
}

}
