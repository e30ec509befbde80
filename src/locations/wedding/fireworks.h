#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// A rack of rockets: its button sends all of them up, they burst side by side, and after a while new ones stand there.
// Places are local ones, and all objects lie side by side.
class TYCWeddingFireworks : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Transform>> fireworks;  // the rockets; one that leans to the left drifts there
  [[needed]] std::vector<Ref<Transform>> initPos;    // where each of them stands
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> explosionParticles;  // what becomes of each
  float topLimit = 0;                                                             // the height of that
  Ref<Transform> button;
  Ref<AudioClip> fuseLoop, explode;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnBeforeSave();
  Routine Show();
  void Launch(Transform& rocket);
  void Burst();
  void Reset();
  void MoveButton(float height);

  OwnSound fuse{*this, fuseLoop, {.loop = true}};
  OwnSound explosion{*this, explode};
  RoutineHandle show;
};

// A rocket for the hand: a tap sends it up, by the state "fly" of the animator beside it. That ends with KillMe, and
// after a while the rocket is back where it began.
class TYCWeddingDestroyFirework : public TYInteractive {
 public:
  void KillMe();

 protected:
  void OnTapped(TYDraggableObject& sender) override;

 private:
  void OnDisabled();
};

}
