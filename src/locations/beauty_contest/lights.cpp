/*
 * Runs a row of lamps through a list of light patterns, one step for each touch. The start, a
 * press and a tap all end in PlaySequence, which stops the running pattern, darkens the row and
 * starts the chosen one. An index equal to the number of patterns is the dark step.
 */
#include "locations/beauty_contest/lights.h"

#include "extensions/behaviours/pictures/light_patterns.h"

namespace Tillory::Custom::BeautyContest {

void TYCBeautyContestLightSequence::OnStarted() {
  // With three patterns the highest start is 3, the dark step, if toHaveOffState is set, or else
  // 2. An index out of range starts at 0.
  int32_t last = static_cast<int32_t>(sequences.size()) - (toHaveOffState ? 0 : 1);
  PlaySequence(startSequenceIndex >= 0 && startSequenceIndex <= last ? startSequenceIndex : 0);
}

void TYCBeautyContestLightSequence::OnPointerDown(Sender, Vector2) {
  if (!Draggable()) NextSequence();
}

void TYCBeautyContestLightSequence::OnTapped(TYDraggableObject&) { NextSequence(); }

void TYCBeautyContestLightSequence::NextSequence() {
  Core::PlaySound(tapSound, volume);
  // With three patterns the index runs 0, 1, 2, 3, 0.
  PlaySequence(currentSequence < std::ssize(sequences) ? currentSequence + 1 : 0);
}

void TYCBeautyContestLightSequence::PlaySequence(int32_t index) {
  // An older pattern would go on switching the same lamps.
  StopAllRoutines();
  currentSequence = index;
  Extensions::LightRow row;
  for (auto& light : lights) row.push_back(light ? light->GetComponent<SpriteRenderer>() : nullptr);
  Extensions::SwitchLights(row, false);
  if (index >= std::ssize(sequences)) return;
  const SequenceValues& values = sequences[static_cast<size_t>(index)];
  StartRoutine(values.isAlternated ? Extensions::AlternateLights(row, values.delayBeforeReset)
                                   : Extensions::FillAndEmptyLights(row, values.frequency, values.delayBeforeReset,
                                                                    values.resetFrequency, values.delayBeforeStart));
}

}
