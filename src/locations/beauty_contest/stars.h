#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::BeautyContest {

// A star that climbs a scale, a note for each press, and twinkles. Each seventh press is for all of them.
class TYCBeautyContestClickableStar : public TYInteractive {
 public:
  Delegate OnCounterReached;
  std::vector<Ref<AudioClip>> sounds;  // seven

  void PlayParticleSystem();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { FillFromCildren(psInst); }
  void PlaySound();

  Ref<Extensions::TYEInstantiateParticleSystem> psInst;
  int clickCounter = 0;
};

// Above the stars. When one of them has been pressed seven times, they all shine, one after the other.
class TYCBeautyContestStageStarsManager : public TYBehaviour {
 private:
  void OnStarted();
  Routine PlayAllParticleSystems();

  std::vector<Ref<TYCBeautyContestClickableStar>> stars;
};

}
