#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Cinema {

// Stars of which now and then one twinkles, and all of them at a tap.
class TYCCinemaStartStartsRandomly : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> psInstList;  // the last one never does
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender, Vector2) override { HandlePointerDown(); }

 private:
  Routine OnStarted();
  void RandomFix();
  void HandlePointerDown();
  Routine Aniamtion(Ref<Extensions::TYEInstantiateParticleSystem> star);
  int Count() const { return static_cast<int>(psInstList.size()) - 1; }
};

// A star that shines and sings for as long as a finger lies on it.
class TYCCinemaStar : public TYInteractive {
 public:
  Ref<AudioClip> sound;
  Ref<Extensions::TYEInstantiateParticleSystem> psInst, psInst2;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender, Vector2) override { ac.KeepPlaying(); }
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  OwnSound ac{*this, sound, {.loop = true}};
};

// A star that answers a tap.
class TYCCinemaTapStars : public TYInteractive {
 public:
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  OwnSound ac{*this, sound};
};

}
