/*
 * Plays one of three tricks on a sign for each accepted tap. OnPointerDown moves sequenceCounter
 * on and starts the matching routine, and isPlaying turns further taps away until that routine
 * clears it as its last step. A new way out of a routine must clear it too, or the sign stays deaf
 * until it is disabled.
 */
#include "locations/beauty_contest/salon_sign.h"

#include "core/motions.h"
#include "core/rest.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::BeautyContest {

void TYCBeautyContestSalonLogo::OnStarted() {
  ShowItem(0);  // a save may hold another one
  for (auto& blade : sequenceTwo.items) {
    if (blade) RestsHere(blade->transform);
  }
}

void TYCBeautyContestSalonLogo::OnPointerDown(Sender, Vector2) {
  if (isPlaying) return;
  isPlaying = true;
  // The counter begins at -1, so the first tap gives 0, and then 1, 2 and 0 follow.
  sequenceCounter = (sequenceCounter + 1) % 3;
  if (sequenceCounter == 0) StartSequenceOne();
  if (sequenceCounter == 1) StartSequenceTwo();
  if (sequenceCounter == 2) StartSequenceThree();
}

void TYCBeautyContestSalonLogo::ShowItem(size_t shown) {
  for (size_t i = 0; i < sequenceOne.items.size(); ++i) {
    if (sequenceOne.items[i]) sequenceOne.items[i]->SetActive(i == shown);
  }
}

Routine TYCBeautyContestSalonLogo::YSequenceOne() {
  for (int i = 0; i < sequenceOne.totalIterations; ++i) {
    // Item 0 is the look at rest, so with four items each round shows 1, 2 and 3.
    for (size_t shown = 1; shown < sequenceOne.items.size(); ++shown) {
      ShowItem(shown);
      co_await Seconds(sequenceOne.timeBetweenStates);
    }
  }
  ShowItem(0);
  isPlaying = false;
}

Routine TYCBeautyContestSalonLogo::YSequenceTwo() {
  // The count is a float, so 2.5 gives three rounds.
  for (int i = 0; static_cast<float>(i) < sequenceTwo.totalIterations; ++i) {
    co_await StartRoutine(RotateScissors(sequenceTwo.openRotation));
    co_await StartRoutine(RotateScissors(sequenceTwo.closedRotation));
  }
  co_await StartRoutine(RotateScissors(sequenceTwo.defaultRotation, 2));
  isPlaying = false;
}

Routine TYCBeautyContestSalonLogo::RotateScissors(float rotation, float slowness) {
  auto& blades = sequenceTwo.items;
  if (blades.size() < 2 || !Needs(blades[0] && blades[1], "both blades")) co_return;
  float angle = blades[0]->transform.LocalEulerAngles().z;
  // Angles above 180 are read as negative: 350 becomes -10, so a turn to 10 counts as 20 degrees
  // and not 340.
  if (angle > 180) angle -= 360;
  // At 0.01 seconds for each degree, 20 degrees take 0.2 seconds, or 0.4 with a slowness of 2.
  float seconds = slowness * std::abs(angle - rotation) * sequenceTwo.rotationDurationNormalizerValue;
  // Both blades get the same time, so this one runs alongside and only the other is awaited.
  StartRoutine(TurnTo(blades[1], -rotation, seconds, Ease::easeOutSine));
  co_await TurnTo(blades[0], rotation, seconds, Ease::easeOutSine);
  co_await Seconds(sequenceTwo.timeBetweenStates);
}

Routine TYCBeautyContestSalonLogo::YSequenceThree() {
  for (int i = 0; i < sequenceThree.totalIterations; ++i) {
    if (auto& effect = sequenceThree.psInst) {
      effect->Stop();
      effect->Play();
    }
    co_await Seconds(sequenceThree.timeBetweenIterations);
  }
  isPlaying = false;
}

}
