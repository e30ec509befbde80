#pragma once
#include "core/interactive.h"
#include "core/touch/tap_block.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::BeautyContest {

// The sign over the salon. It has three tricks, and each tap shows the next one: a head tries on hair, a pair of
// scissors snips, and it sparkles.
class TYCBeautyContestSalonLogo : public TYInteractive {
 public:
  struct SequenceOne {
    std::vector<Ref<SceneObject>> items;  // the first one shows at rest, the others follow one another
    int32_t totalIterations = 0;
    float timeBetweenStates = 0;
  };
  struct SequenceTwo {
    float rotationDurationNormalizerValue = 0;  // seconds for each degree
    float timeBetweenStates = 0;                // after each turn
    std::vector<Ref<SceneObject>> items;        // the blades. The second one turns the other way
    float defaultRotation = 0, closedRotation = 0, openRotation = 0;
    float totalIterations = 0;
  };
  struct SequenceThree {
    Ref<Extensions::TYEInstantiateParticleSystem> psInst;
    int32_t totalIterations = 0;
    float timeBetweenIterations = 0;
  };

  SequenceOne sequenceOne;
  SequenceTwo sequenceTwo;
  SequenceThree sequenceThree;

  void StartSequenceOne() { StartRoutine(YSequenceOne()); }
  void StartSequenceTwo() { StartRoutine(YSequenceTwo()); }
  void StartSequenceThree() { StartRoutine(YSequenceThree()); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnDisabled() { isPlaying = false; }
  Routine YSequenceOne();
  Routine YSequenceTwo();
  Routine YSequenceThree();
  void ShowItem(size_t shown);
  Routine RotateScissors(float rotation, float slowness = 1);

  bool isPlaying = false;
  int sequenceCounter = -1;
};

}
