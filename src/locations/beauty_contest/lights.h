#pragma once
#include "core/interactive.h"

namespace Tillory::Custom::BeautyContest {

// A pattern of a chain of lamps, in seconds.
struct SequenceValues {
  bool isAlternated = false;       // every other lamp in turn, for delayBeforeReset; or else along the row
  float frequency = -1;            // from lamp to lamp as they go on; or else all do at once
  float resetFrequency = -1;       // as they go out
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
  std::vector<Ref<SceneObject>> lights;  // the lit ones: their sprite renderers go on and off
  std::vector<SequenceValues> sequences;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;  // of one that hangs
  void OnTapped(TYDraggableObject& sender) override;             // of one that can be carried

 private:
  void OnStarted();
  void NextSequence();
  void PlaySequence(int32_t index);

  int32_t currentSequence = 0;
};

}
