#pragma once
#include "core/interactive.h"

namespace Tillory::Custom::BeautyContest {

// A pattern of a chain of lamps, in seconds. Below 0 there is no such wait.
struct SequenceValues {
  bool isAlternated = false;       // every other lamp in turn, for delayBeforeReset; or else along the row
  float frequency = -1;            // before each lamp goes on
  float resetFrequency = -1;       // before each one goes out
  float delayBeforeStart = 0.02f;  // while all are dark
  float delayBeforeReset = 0.02f;  // while all are lit; below 0 they stay so
};

// A chain of lamps. Each touch shows its next pattern; after the last one it is dark once.
class TYCBeautyContestLightSequence : public TYInteractive {
 public:
  bool toHaveOffState = true;  // it may begin dark: with an index behind the last pattern
  int32_t startSequenceIndex = 0;
  Ref<AudioClip> tapSound;
  float volume = 1;
  std::vector<Ref<SceneObject>> lights;
  std::vector<SequenceValues> sequences;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;  // of one that hangs
  void OnTapped(TYDraggableObject& sender) override;             // of one that can be carried

 private:
  void OnStarted();
  void NextSequence();
  void PlaySequence(int32_t index);
  Routine YLightSequence(SequenceValues values);
  void SetLight(size_t lamp, bool isOn);

  int32_t currentSequence = 0;
};

}
