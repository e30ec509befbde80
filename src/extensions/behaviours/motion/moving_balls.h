#pragma once
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// A row of hanging balls. A tap swings the outer one of that side, and then the two outer ones take turns until the
// next tap.
class TYEMovingBalls : public TYBehaviour {
 public:
  Ref<AudioClip> movingBallSound;  // as a ball comes back
  [[needed]] Ref<TYClickableObject> moveBalls;
  [[needed]] Ref<SpriteRenderer> firstBall, endBall;  // left and right; their pivots are where they hang
  [[not_saved]] int32_t cooldown = 1;                 // seconds after a tap in which no other counts

 private:
  void OnStarted();
  void OnDisabled() { Rest(); }
  void HandlePress();
  void ResetCooldown() { canBeClicked = true; }
  Routine YMoveBall(bool isFirst);
  void Rest();

  OwnSound movingBallSoundAc{*this, movingBallSound};
  bool firstBallMoving = false, endBallMoving = false;
  bool stopAnimation = true;
  bool canBeClicked = true;
};

}
