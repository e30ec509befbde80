#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class Animator;
}

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Grandparents {

// Its red lever heats it and its blue one cools it, step by step. In the middle all is well; below that it freezes, and
// above it steams. How hot it is, its arrow says: that is what a save knows of it.
class TYCGrandparentsBoiler : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> sensorArrowRotateThis;  // the needle of the dial; at 0 degrees it is coldest
  [[needed]] Ref<SceneObject> tooHot;               // a sign
  [[needed]] Ref<Animator> frost;                   // with the states "Freeze" and "Defreeze"
  Ref<ParticleSystem> steam;                        // found below it at each start
  [[needed]] Ref<SpriteRenderer> indicator;
  [[needed]] Ref<TYClickableObject> redLever, blueLever;
  Color blue, red, green;                     // of the indicator
  [[needed]] Ref<Transform> min, max, arrow;  // side by side
  int32_t places = 0;                         // steps from min to max
  Ref<AudioClip> iceSound, steamSound;
  float maximumAngle = 0;  // degrees that the needle turns by on its whole way

 private:
  enum class Mood { Frozen, Normal, Steaming };

  void OnStarted();
  void HandleRed() { Step(1); }
  void HandleBlue() { Step(-1); }
  void Step(int by);
  void MoveHands(float seconds);
  void OnBeforeSave() { MoveHands(0); }
  void Effects(bool isStart);

  int curr = 0;
  Mood mood = Mood::Normal;
  OwnSound iceAc{*this, iceSound}, steamAc{*this, steamSound, {.loop = true}};
};

}
