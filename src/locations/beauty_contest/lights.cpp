#include "locations/beauty_contest/lights.h"

namespace Tillory::Custom::BeautyContest {

void TYCBeautyContestLightSequence::OnStarted() {
  int32_t last = static_cast<int32_t>(sequences.size()) - (toHaveOffState ? 0 : 1);
  PlaySequence(startSequenceIndex >= 0 && startSequenceIndex <= last ? startSequenceIndex : 0);
}

void TYCBeautyContestLightSequence::OnPointerDown(Sender, Vector2) {
  if (!Draggable()) NextSequence();
}

void TYCBeautyContestLightSequence::OnTapped(TYDraggableObject&) { NextSequence(); }

void TYCBeautyContestLightSequence::NextSequence() {
  Core::PlaySound(tapSound, volume);
  PlaySequence(currentSequence < std::ssize(sequences) ? currentSequence + 1 : 0);
}

void TYCBeautyContestLightSequence::PlaySequence(int32_t index) {
  StopAllRoutines();
  for (size_t i = 0; i < lights.size(); ++i) SetLight(i, false);
  currentSequence = index;
  if (index < std::ssize(sequences)) StartRoutine(YLightSequence(sequences[static_cast<size_t>(index)]));
}

Routine TYCBeautyContestLightSequence::YLightSequence(SequenceValues values) {
  for (bool isPair = false; values.isAlternated; isPair = !isPair) {
    for (size_t i = 0; i < lights.size(); ++i) SetLight(i, (i % 2 == 0) == isPair);
    co_await Seconds(values.delayBeforeReset);
  }
  while (true) {
    co_await Seconds(values.delayBeforeStart);
    for (size_t i = 0; i < lights.size(); ++i) {
      if (values.frequency >= 0) co_await Seconds(values.frequency);
      SetLight(i, true);
    }
    if (values.delayBeforeReset < 0) continue;
    co_await Seconds(values.delayBeforeReset);
    for (size_t i = 0; i < lights.size(); ++i) {
      if (values.resetFrequency > 0) co_await Seconds(values.resetFrequency);
      SetLight(i, false);
    }
  }
}

void TYCBeautyContestLightSequence::SetLight(size_t lamp, bool isOn) {
  if (lights[lamp]) lights[lamp]->SetActive(isOn);
}

}
