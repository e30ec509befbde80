#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/curve.h"

namespace Tillory::Extensions {

// A bucket that is filled in steps, then turns over and leaves a sand cake. No save holds the cakes.
class TYEFillAndSpawn : public TYInteractive {
 public:
  enum class ReactionType { Tap = 0, Extarnal = 1 };

  std::string id;                           // only stored
  int32_t state = 0;                        // 0 is empty, the last one full
  std::vector<Ref<SpriteRenderer>> states;  // each on an object of its own
  ReactionType stateChangeBy = ReactionType::Tap;
  Ref<SceneObject> spawnObject;
  Vector2 offset;        // of the copy, from where the bucket is at half time
  float spawnPause = 0;  // seconds that it rests there
  ReactionType spawnBy = ReactionType::Tap;
  float animationLength = 1;
  float animationStrength = 1;
  AnimationCurve animationX, animationY;             // its way there and back, from 0 to 1
  std::vector<Ref<SpriteRenderer>> animationStates;  // from upright to upside down

  Delegate OnSpawned;  // it begins to turn over

  void AdvanceState();
  void Spawn();             // if it is full and stands on dry ground
  void SetState(int step);  // -1 only shows the present one
  void SetAnimationState(int frame);

 protected:
  void OnPointerDown(Sender, Vector2) override { BreakOff(); }
  void OnTapped(TYDraggableObject&) override { HandleTap(); }

 private:
  void OnStarted();
  void OnDisabled();
  void HandleTap();
  void HandleDestroy();
  void OnBeforeSave();
  bool IsFull() const { return state >= std::ssize(states) - 1; }
  Routine IE_Spawn();
  void Animate(float share);
  void SpawnObject();
  void EnableDisable(bool isSimulated);
  void BreakOff();

  RoutineHandle coSpawn;
  bool isTipping = false;
  Vector2 oPos;
};

}
